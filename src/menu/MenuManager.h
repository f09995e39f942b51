#pragma once

#include "engine/base/Handle.h"
#include "engine/scene/Component.h"
#include "foundation/Types.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class CanvasGroup;
} // namespace engine

namespace tolvaren {

class ButtonUI;
class ImageUI;
class MenuGroup;
class PopupManager;
class TextRendererUI;

enum class WorldSceneType { Singleplayer, Host };

// Shows one page of the menu at a time, and what all pages share: the back button, landscapes, popups and short
// notices.
class MenuManager : public engine::Component {
public:
	static inline engine::Handle<MenuManager> instance;
	static inline WorldSceneType SceneType = WorldSceneType::Singleplayer;

	MenuGroup *defaultMenuGroup = nullptr;
	ButtonUI *backButton = nullptr;
	TextRendererUI *versionText = nullptr;
	PopupManager *popupManager = nullptr;

	// The landscapes in the background, the first on top, and how many units they drift.
	std::vector<ImageUI *> backgroundImage;
	float scrollBackgroundXMul = 10;
	float scrollBackgroundYMul = 6;
	float scrollSpeed = 0.2f; // round an ellipse, in radians a second

	engine::CanvasGroup *descriptionPopupGroup = nullptr;
	TextRendererUI *descriptionPopupText = nullptr;
	static constexpr float descriptionPopupFade = 1.5f; // seconds until a notice fades

	static void ChangeGroup(MenuGroup &group);

	// Shows a short notice, which fades by itself.
	static void PopupDescription(const std::string &text);

	// Closes the open popup or, without one, calls the page's BackButtonAction.
	void OnBackClick();

	void OnCreate() override;
	void OnStart() override;
	void OnFrame() override;

private:
	void UpdateBackground();
	void UpdateDescriptionPopup();

	MenuGroup *_activeGroup = nullptr;
	engine::SceneObject *_activeGameobjectGroup = nullptr;

	std::vector<Vector2> _startBackgroundPosition;
	std::size_t _currentBackgroundIndex = 0; // backgrounds with a lower index fade out, but never the last
	float _runtimeChangeBackgroundDelay = 5;
	float _runtimeDescriptionPopup = 0;
};

} // namespace tolvaren
