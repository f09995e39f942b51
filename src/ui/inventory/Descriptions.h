#pragma once

#include "engine/base/Handle.h"
#include "foundation/Types.h"

#include <functional>
#include <string>

namespace engine {
class CanvasGroup;
class SceneObject;
} // namespace engine

namespace tolvaren {

class AssetDescriptionUI;
class ButtonUI;
class IRecipePart;
struct HudFrame;
struct ItemInfo;

// The two panels that explain what was pointed at: one to the left of the bag, and one at the finger.
class Descriptions {
public:
	explicit Descriptions(const HudFrame &hud);

	bool avoidsChoosers = false; // set while the buttons that choose a panel are shown

	// Shows a description beside the open bag. An empty stack changes nothing, and neither does a closed bag.
	void SetAssetDescription(const ItemInfo &stack);
	void SetAssetDescription(const IRecipePart &part);
	void SetAssetDescription(std::string name, std::string description);
	// Shows a description at a point of the screen, in pixels.
	void SetFloatingAssetDescription(const std::string &name, const std::string &description, Vector2 point);
	// Shows what a button does: beside the open bag or, while the bag is closed, above the button.
	void SetButtonDescription(const ButtonUI &button, const std::string &name, const std::string &description);
	// Hides the button's description, unless another has taken its place.
	void HideButtonDescription(const ButtonUI &button);
	// Calls `describe` when a mouse moves onto the widget, and several times a second while it rests there, so that the
	// text stays and follows what changes. For touch screens, the caller has to handle presses.
	static void OnHover(engine::SceneObject &widget, std::function<void()> describe);

	// Whether the description beside the bag is visible and overlaps the widget.
	bool IsOver(const engine::SceneObject &widget) const;

	void SetBagOpen(bool isOpen);
	void Update();

private:
	struct Fading {
		engine::CanvasGroup *group;
		AssetDescriptionUI *panel;
		float delay = 0;                  // until it fades
		const ButtonUI *button = nullptr; // the described one, after SetButtonDescription

		void Show();
	};

	static Fading Add(const HudFrame &hud, const char *groupName, const char *name);
	void FollowMouse();

	const HudFrame &_hud;
	Fading _beside;
	Fading _floating;
	engine::Handle<engine::SceneObject> _pointedAt; // the widget that the mouse is on, if OnHover was called for it
};

} // namespace tolvaren
