/*
 * Builds and runs the page that collects a port and a player count before a world is hosted. A
 * click on the main button parses the port, and only a valid one is stored and leads on to the
 * list of worlds. The player count is not copied: MaxClient reads the switcher whenever it is
 * asked.
 */
#include "menu/worlds/HostMenuGroup.h"

#include "app/Main.h"
#include "foundation/Format.h"
#include "menu/MenuManager.h"
#include "menu/MenuParts.h"
#include "menu/worlds/MultiplayerMenuGroup.h"
#include "menu/worlds/WorldMenuGroup.h"
#include "ui/SwitcherUI.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

void HostMenuGroup::Build(engine::SceneObject &area) {
	engine::SceneObject &panel = AddFormPanel(area, "host page", "tolvaren:ui.host.title", 2);
	HostMenuGroup &page = panel.Add<HostMenuGroup>();
	page._portInput = &AddFormField(panel, 0, "host port", "tolvaren:ui.host.port");
	page._portInput->text = ToText(Main::defaultPort);

	engine::SceneObject &playersRow = AddFormRow(panel, 1, "tolvaren:ui.host.players");
	TextRendererUI &hint = AddText(playersRow, "hint", "tolvaren:ui.host.players_hint", {{102, 0}, {78, 0}, atLeft});
	hint.size = captionSize;
	hint.color.a = 0.6f;
	SwitcherUI &players = AddSwitcher(playersRow, "players", {}, {{70, 0}, {}, atLeft});
	players.textRenderer->size = captionSize;
	// The switcher gets no list of texts, so it shows the number itself, from 2 to 6 with the host
	// included.
	players.showValueDirectly = true;
	players.minValue = 2;
	players.maxValue = 6;
	players.SetValue(players.minValue);
	page._maxClient = &players;

	AddMainButton(panel, "choose world", "tolvaren:ui.host.choose_world").onPointerClickAction.Add([&page](auto &...) {
		page.ChooseWorldClick();
	});
}

int HostMenuGroup::MaxClient() const {
	return _maxClient->Value();
}

void HostMenuGroup::OnCreate() {
	instance = this;
	Object().SetActive(false);
}

void HostMenuGroup::BackButtonAction() {
	MenuManager::ChangeGroup(*MultiplayerMenuGroup::instance);
}

void HostMenuGroup::ChooseWorldClick() {
	const std::optional<int> port = MultiplayerMenuGroup::ParsePort(_portInput->text);
	// The page stays open on a bad port, and _port keeps its earlier value, which is 0 if none was
	// valid yet.
	if (!port)
		return MenuManager::PopupDescription("Port is not valid!");
	_port = *port;
	MenuManager::ChangeGroup(*WorldMenuGroup::instance);
}

} // namespace tolvaren
