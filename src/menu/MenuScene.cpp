#include "menu/MenuScene.h"

#include "engine/Camera.h"
#include "engine/Layout.h"
#include "engine/UiRect.h"
#include "menu/DefaultMenuGroup.h"
#include "menu/InfoMenuGroup.h"
#include "menu/MenuManager.h"
#include "menu/MenuParts.h"
#include "menu/SettingsInterfaceManager.h"
#include "menu/SettingsMenuGroup.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

namespace {

constexpr Color titleColor{1, 0.83f, 0.42f};

// Wider and higher than the window, so that they can drift.
void AddLandscapes(engine::SceneObject &area, MenuManager &menu) {
	engine::SceneObject &landscapes = AddGroup(area, "landscapes", {});
	const Vector2 start{menu.scrollBackgroundXMul * -0.5f, menu.scrollBackgroundYMul * -0.5f};
	for (const char *picture :
		{"UI/Menu/s_menu_background_2", "UI/Menu/s_menu_background_1", "UI/Menu/s_menu_background_0"})
		menu.backgroundImage.insert(
			menu.backgroundImage.begin(), &AddImage(landscapes, picture, {picture}, {{512, 240}, start}));
}

void AddLogo(engine::SceneObject &page) {
	AddImage(page, "logo", {"UI/Menu/s_logo"}, {{160, 64}, {0, -4}, atTop});
}

ButtonUI *AddMenuButton(
	engine::SceneObject &page, const std::string &caption, const Place &place, const Plate &plate = plainButton) {
	ButtonUI &button = AddButton(page, caption, caption, place, plate);
	CaptionOf(button).size = 8;
	return &button;
}

DefaultMenuGroup &AddFirstPage(engine::SceneObject &area) {
	engine::SceneObject &object = AddGroup(area, "first page", {});
	DefaultMenuGroup &page = object.Add<DefaultMenuGroup>();
	AddLogo(object);
	page.singlePlayerButton =
		AddMenuButton(object, "tolvaren:ui.menu.single_player", {{120, 24}, {0, -77}, atTop}, greenButton);
	CaptionOf(*page.singlePlayerButton).size = 9.6f;
	page.multiplayerButton = AddMenuButton(object, "tolvaren:ui.menu.multiplayer", {{120, 20}, {0, -105}, atTop});
	page.preparationButton = AddMenuButton(object, "tolvaren:ui.menu.preparation", {{120, 20}, {0, -129}, atTop});
	page.settingsButton = AddMenuButton(object, "tolvaren:ui.menu.settings", {{58, 20}, {-31, -153}, atTop});
	page.quitButton = AddMenuButton(object, "tolvaren:ui.menu.quit", {{58, 20}, {31, -153}, atTop}, redButton);
	return page;
}

void AddTitle(engine::SceneObject &panel, const std::string &caption) {
	TextRendererUI &title = AddText(panel, "title", caption, {{-20, 10}, {0, -8}, atTop});
	title.size = 9.6f;
	title.color = titleColor;
}

void AddInfoPage(engine::SceneObject &area, engine::SceneObject &corner) {
	InfoMenuGroup &page = AddGroup(area, "info page", {}).Add<InfoMenuGroup>();
	page.openInfoButton =
		&AddIconButton(corner, "open info", "UI/Tutorial/s_tutorial_button", {{20, 20}, {-6, 6}, atBottomRight});
	page.parentObject = &AddGroup(page.Object(), "info", {});
	AddLogo(*page.parentObject);
	engine::SceneObject &panel = AddPanel(*page.parentObject, "panel", {{220, 84}, {0, -80}, atTop});
	AddTitle(panel, "tolvaren:ui.info.title");
	AddText(panel, "text", "tolvaren:ui.info.text", {{-28, -28}, {0, -7}}).size = 8;
}

void AddSettingsPage(engine::SceneObject &area) {
	SettingsMenuGroup &page = AddGroup(area, "settings page", {}).Add<SettingsMenuGroup>();
	// The back button has its place above the panel, also in a narrow window.
	engine::SceneObject &panel = AddPanel(page.Object(), "panel", {{260, 178}, {0, 6}, atBottom});
	AddTitle(panel, "tolvaren:ui.settings.title");
	page.settingsGroup = &panel;
	page.interfaceManager = &AddSettings(panel, {{240, 144}, {0, 10}, atBottom});
}

} // namespace

void BuildMenuScene(engine::SceneObject &root) {
	engine::SceneObject &camera = root.AddChild("camera");
	camera.SetPosition({0, 0, -10});
	camera.Add<engine::Camera>();

	engine::SceneObject &area = AddCanvas(root, "menu");
	MenuManager &menu = area.Add<MenuManager>();
	AddLandscapes(area, menu);

	DefaultMenuGroup &firstPage = AddFirstPage(area);
	menu.defaultMenuGroup = &firstPage;
	const ScreenPivotListenerUI &corners = AddCorners(firstPage.Object());
	menu.versionText = &AddText(corners.bottomLeft->Object(), "version", "", {{80, 8}, {6, 5}, atBottomLeft});
	AddInfoPage(area, corners.bottomRight->Object());
	AddSettingsPage(area);
	menu.backButton =
		&AddIconButton(AddCorners(area).topLeft->Object(), "back", "UI/s_arrow_left", {{24, 20}, {6, -6}, atTopLeft});

	engine::SceneObject &notice = AddPanel(area, "notice", {{220, 22}, {0, 8}, atBottom});
	menu.descriptionPopupGroup = &notice.Add<engine::CanvasGroup>();
	menu.descriptionPopupGroup->blocksHits = false;
	menu.descriptionPopupText = &AddText(notice, "text", "", {{-12, 0}});
	menu.popupManager = &AddPopups(root);
}

} // namespace tolvaren
