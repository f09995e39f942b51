/*
 * Offers the choice between hosting and joining, and holds the port rule that both of those pages
 * use. The buttons look up the other pages' instances at the click, so those pages need not exist
 * yet when this one is built.
 */
#include "menu/worlds/MultiplayerMenuGroup.h"

#include "foundation/Format.h"
#include "menu/DefaultMenuGroup.h"
#include "menu/MenuManager.h"
#include "menu/MenuParts.h"
#include "menu/worlds/HostMenuGroup.h"
#include "menu/worlds/JoinMenuGroup.h"

namespace tolvaren {

void MultiplayerMenuGroup::Build(engine::SceneObject &area) {
	engine::SceneObject &panel = AddPanel(area, "multiplayer page", {{160, 88}});
	panel.Add<MultiplayerMenuGroup>();
	AddTitle(panel, "tolvaren:ui.multiplayer.title");
	AddPageButton(panel, "host", "tolvaren:ui.multiplayer.host", {{136, 24}, {0, 39}, atBottom})
		.onPointerClickAction.Add([](auto &...) { MenuManager::ChangeGroup(*HostMenuGroup::instance); });
	AddPageButton(panel, "join", "tolvaren:ui.multiplayer.join", {{136, 24}, {0, 11}, atBottom})
		.onPointerClickAction.Add([](auto &...) { MenuManager::ChangeGroup(*JoinMenuGroup::instance); });
}

std::optional<int> MultiplayerMenuGroup::ParsePort(std::string_view text) {
	// The 16-bit type caps the result at 65535 and the test below sets the lower end: 1023 gives
	// nothing, 1024 is accepted. Text that fails to parse gives nothing too, so callers must check
	// the result before using it.
	std::uint16_t port = 0;
	return TryParse(text, port) && port >= 1024 ? std::optional<int>(port) : std::nullopt;
}

void MultiplayerMenuGroup::OnCreate() {
	instance = this;
	Object().SetActive(false);
}

void MultiplayerMenuGroup::BackButtonAction() {
	MenuManager::ChangeGroup(*DefaultMenuGroup::instance);
}

} // namespace tolvaren
