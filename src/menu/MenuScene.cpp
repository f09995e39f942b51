/*
 * Builds the objects of the main menu and hands MenuManager the widgets it controls. Landscapes
 * come first and pages after them, because later siblings are drawn over earlier ones. Each page
 * gets its component and its widgets here or in its own Build, and the pages find each other
 * through their static instances. The popups get a canvas of their own beside the menu's.
 */
#include "menu/MenuScene.h"

#include "engine/draw/Camera.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "menu/DefaultMenuGroup.h"
#include "menu/InfoMenuGroup.h"
#include "menu/MenuManager.h"
#include "menu/MenuParts.h"
#include "menu/PopupManager.h"
#include "menu/preparation/PreparationMenuGroup.h"
#include "menu/settings/SettingsInterfaceManager.h"
#include "menu/settings/SettingsMenuGroup.h"
#include "menu/worlds/HostMenuGroup.h"
#include "menu/worlds/JoinMenuGroup.h"
#include "menu/worlds/MultiplayerMenuGroup.h"
#include "menu/worlds/WorldMenuGroup.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

namespace {

// The pictures are larger than the window, so that they can drift.
void AddLandscapes(engine::SceneObject &area, MenuManager &menu) {
	engine::SceneObject &landscapes = AddGroup(area, "landscapes", {});
	// Half the drift to the left and down. As the drift adds 0 to 10 and 0 to 6 units, the
	// pictures move evenly around the centre, from -5 to 5 and from -3 to 3.
	const Vector2 start{menu.scrollBackgroundXMul * -0.5f, menu.scrollBackgroundYMul * -0.5f};
	// The last picture added lies on top, and each goes to the front of the list, so that index 0
	// is the top one. MenuManager relies on this: it fades from index 0 and uncovers the next
	// picture.
	for (const char *picture :
		{"UI/Menu/s_menu_background_2", "UI/Menu/s_menu_background_1", "UI/Menu/s_menu_background_0"})
		menu.backgroundImage.insert(
			menu.backgroundImage.begin(), &AddImage(landscapes, picture, {picture}, {{512, 240}, start}));
}

void AddLogo(engine::SceneObject &page) {
	AddImage(page, "logo", {"UI/Menu/s_logo"}, {{160, 64}, {0, -4}, atTop});
}

DefaultMenuGroup &AddFirstPage(engine::SceneObject &area) {
	engine::SceneObject &object = AddGroup(area, "first page", {});
	DefaultMenuGroup &page = object.Add<DefaultMenuGroup>();
	AddLogo(object);
	// The translation key serves as both the object's name and its caption.
	const auto add = [&object](const std::string &key, const Place &place, const Plate &plate = plainButton) {
		return &AddPageButton(object, key, key, place, plate);
	};
	page.singlePlayerButton = add("tolvaren:ui.menu.single_player", {{120, 24}, {0, -77}, atTop}, greenButton);
	CaptionOf(*page.singlePlayerButton).size = titleSize;
	page.multiplayerButton = add("tolvaren:ui.menu.multiplayer", {{120, 20}, {0, -105}, atTop});
	page.preparationButton = add("tolvaren:ui.menu.preparation", {{120, 20}, {0, -129}, atTop});
	// Settings and quit share a row: two buttons of 58 units with a gap of 4 are as wide as the
	// buttons of 120 above them.
	page.settingsButton = add("tolvaren:ui.menu.settings", {{58, 20}, {-31, -153}, atTop});
	page.quitButton = add("tolvaren:ui.menu.quit", {{58, 20}, {31, -153}, atTop}, redButton);
	return page;
}

// The button that opens the page goes into a corner given by the caller, so it shows and hides
// with that corner's page and not with this one.
void AddInfoPage(engine::SceneObject &area, engine::SceneObject &corner) {
	InfoMenuGroup &page = AddGroup(area, "info page", {}).Add<InfoMenuGroup>();
	page.openInfoButton =
		&AddIconButton(corner, "open info", "UI/Tutorial/s_tutorial_button", {{20, 20}, {-6, 6}, atBottomRight});
	// A child holds the content, so that hiding the page leaves the object with the component
	// active.
	page.parentObject = &AddGroup(page.Object(), "info", {});
	AddLogo(*page.parentObject);
	engine::SceneObject &panel = AddPanel(*page.parentObject, "panel", {{220, 84}, {0, -80}, atTop});
	AddTitle(panel, "tolvaren:ui.info.title");
	AddText(panel, "text", "tolvaren:ui.info.text", {{-28, -28}, {0, -7}}).size = captionSize;
}

void AddSettingsPage(engine::SceneObject &area) {
	SettingsMenuGroup &page = AddGroup(area, "settings page", {}).Add<SettingsMenuGroup>();
	engine::SceneObject &panel = AddPagePanel(page.Object(), "panel", "tolvaren:ui.settings.title");
	page.settingsGroup = &panel;
	page.interfaceManager = &SettingsInterfaceManager::Build(panel, belowTitle);
}

} // namespace

// MenuManager's OnCreate uses the landscapes, version text, notice, back button and popups, so it
// must not run before this function has set them all.
void BuildMenuScene(engine::SceneObject &root) {
	engine::SceneObject &camera = root.AddChild("camera");
	camera.SetPosition({0, 0, -10});
	camera.Add<engine::Camera>();

	engine::SceneObject &area = AddCanvas(root, "menu");
	MenuManager &menu = area.Add<MenuManager>();
	AddLandscapes(area, menu);

	DefaultMenuGroup &firstPage = AddFirstPage(area);
	menu.defaultMenuGroup = &firstPage;
	// These corners belong to the first page, so the version and the info button disappear when
	// another page opens.
	const ScreenPivotListenerUI &corners = AddCorners(firstPage.Object());
	menu.versionText = &AddText(corners.bottomLeft->Object(), "version", "", {{80, 8}, {6, 5}, atBottomLeft});
	AddInfoPage(area, corners.bottomRight->Object());
	AddSettingsPage(area);
	PreparationMenuGroup::Build(area);
	WorldMenuGroup::Build(area);
	MultiplayerMenuGroup::Build(area);
	HostMenuGroup::Build(area);
	JoinMenuGroup::Build(area);
	// Uses corners of the whole menu instead of a page's, so one button serves all pages. It is
	// added after them and so lies above their panels.
	menu.backButton =
		&AddIconButton(AddCorners(area).topLeft->Object(), "back", "UI/Menu/s_back", {{24, 20}, {6, -6}, atTopLeft});

	// Higher up than the pages' panels, so that the notice hides none of the panels' buttons.
	engine::SceneObject &notice = AddPanel(area, "notice", {{220, 26}, {0, -3}, atTop});
	menu.descriptionPopupGroup = &notice.Add<engine::CanvasGroup>();
	// Lets presses through to what lies beneath, which matters because the notice stays in place,
	// merely transparent, when it has faded.
	menu.descriptionPopupGroup->blocksHits = false;
	menu.descriptionPopupText = &AddText(notice, "text", "", {{-24, 0}});
	menu.descriptionPopupText->size = captionSize;
	menu.popupManager = &PopupManager::Build(root);
}

} // namespace tolvaren
