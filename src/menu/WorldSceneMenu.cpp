/*
 * Builds and runs the menu laid over a world: a corner button opens it, and a row of tab buttons
 * switches between pages that share one panel and one title. Build creates the widgets and
 * registers the tabs, OnStart lets the pages set themselves up and then hides the menu, and from
 * then on ActivateMenu and CloseMenu work through Show. The index of the last tab outlives
 * closing, so the menu can reopen where it was left.
 */
#include "menu/WorldSceneMenu.h"

#include "app/Main.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"
#include "menu/preparation/DailyQuestInterfaceManager.h"
#include "menu/settings/SettingsInterfaceManager.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

WorldSceneMenu &WorldSceneMenu::Build(engine::SceneObject &root) {
	engine::SceneObject &area = AddCanvas(root, "game menu", 2);
	WorldSceneMenu &menu = area.Add<WorldSceneMenu>();
	menu._settingsButtonGameplay = &AddIconButton(
		AddCorners(area).topRight->Object(), "open menu", "UI/Menu/s_settings", {{18, 18}, {-4, -4}, atTopRight});
	AddReach(menu._settingsButtonGameplay->Object(), {{22, 22}, {}, atBottomLeft}); // up to the window's corner
	menu._settingsButtonGameplay->onPointerClickAction.Add([&menu](auto &...) { menu.ActivateMenu(0); });

	menu._menuParent = &AddDimming(*area.Parent(), "menu");
	engine::SceneObject &page = AddGroup(*menu._menuParent, "page", {{384, 216}});
	// The page hangs under the dimming, outside this menu's own canvas, so it copies the canvas's
	// scale to keep its units the same size.
	page.SetLocalScale(area.LocalScale());
	engine::SceneObject &panel = AddPanel(page, "panel", {{260, 178}, {0, 6}, atBottom});
	menu._title = &AddTitle(panel, "");

	// On a tablet this row ends beside the menu button in the corner, so that a second tap there does not leave the
	// world.
	menu._buttonRow = &AddGroup(page, "buttons", {{242, 20}, {0, -8}, atTop});
	AddPageButton(*menu._buttonRow, "leave", "tolvaren:ui.game_menu.quit", {{73, 20}, {}, atRight}, redButton)
		.onPointerClickAction.Add([](auto &...) { Main::QuitWorld(); });
	AddPageButton(*menu._buttonRow, "resume", "tolvaren:ui.game_menu.back", {{77, 20}, {}, atLeft}, greenButton)
		.onPointerClickAction.Add([&menu](auto &...) { menu.CloseMenu(); });

	SettingsInterfaceManager &settings = SettingsInterfaceManager::Build(panel, belowTitle);
	menu.AddTab("tolvaren:ui.game_menu.settings", settings.Object(), settings);
	DailyQuestInterfaceManager &quests = DailyQuestInterfaceManager::Build(panel);
	menu.AddTab("tolvaren:ui.game_menu.quests", quests.Object(), quests);
	return menu;
}

void WorldSceneMenu::AddTab(
	const std::string &caption, engine::SceneObject &page, IWorldSceneMenuInterfaceListener &listener) {
	// The tabs lie at 80 to 121 and 124 to 165 in a row of 242, and the leave button starts at 242
	// - 73 = 169, so a third tab would not fit without a new layout.
	constexpr float firstTab = 80, pitch = 44; // to the right of the button that closes the menu
	const std::size_t index = _tabs.size();
	ButtonUI &button = AddPageButton(
		*_buttonRow, caption, caption, {{41, 20}, {firstTab + pitch * static_cast<float>(index), 0}, atLeft});
	button.onPointerClickAction.Add([this, index](auto &...) { ActivateMenu(index); });
	_tabs.push_back({&button, &page, &listener});
}

void WorldSceneMenu::OnStart() {
	for (const Tab &tab : _tabs)
		tab.listener->OnWorldSceneSetup();
	Show(false);
}

bool WorldSceneMenu::IsMenuActive() const {
	return _menuParent->ActiveSelf();
}

void WorldSceneMenu::ActivateMenu(std::size_t index) {
	// Choosing the open tab again changes nothing. After a close the same index must still go
	// through, because the menu is hidden by then.
	if (IsMenuActive() && index == _activeMenuInterface)
		return;
	Show(true);
	_activeMenuInterface = index;
	for (std::size_t i = 0; i < _tabs.size(); i++) {
		SetChosen(*_tabs[i].buttonChooser, i == index);
		_tabs[i].parentObject->SetActive(i == index);
	}
	// The page writes its heading straight into the title's text. at() throws for an index that
	// has no tab.
	_tabs.at(index).listener->OnWorldSceneMenuChangeToThis(_title->text);
}

void WorldSceneMenu::CloseMenu() {
	Show(false);
}

void WorldSceneMenu::Show(bool isActive) {
	_menuParent->SetActive(isActive);
	_settingsButtonGameplay->Object().SetActive(!isActive);
}

} // namespace tolvaren
