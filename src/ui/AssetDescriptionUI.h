#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

#include <string>

namespace engine {
class UiRect;
}

namespace tolvaren {

class AssetContent;
class ImageUI;
class TextRendererUI;
struct CallerWorld;
struct ItemInfo;

// A panel with a name and a description, as large as its texts need.
class AssetDescriptionUI : public engine::Component {
public:
	ImageUI *backgroundImage = nullptr;
	TextRendererUI *displayName = nullptr;
	TextRendererUI *displayDescription = nullptr;

	// The width reckoned for a letter of each, and the widest panel for the sake of a description: longer
	// lines wrap. A name always fits.
	float displayNameHorizontalScaleMultiplier = 4.2f;
	float displayDescriptionHorizontalScaleMultiplier = 3.75f;
	float widthOverflowMax = 140;

	void Set(const AssetContent &content);
	void Set(const ItemInfo &info, const CallerWorld &caller); // the item as that player has it
	void Set(const std::string &name, const std::string &description);

	engine::UiRect &Rect() const;
	// Moves its middle to a point of the screen, and from there on by that many of its own sizes: (0.5, -0.5)
	// hangs its upper left corner on the point. All of it stays in the window.
	void MoveTo(Vector2 screen, Vector2 ownSizes);

private:
	void UpdateBorders();
};

} // namespace tolvaren
