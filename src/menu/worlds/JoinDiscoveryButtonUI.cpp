/*
 * Builds and fills a list row that stands for one host. The template creates the row with its two
 * texts, Set stores and displays an address and a port, and a click passes the stored pair to
 * onChosen.
 */
#include "menu/worlds/JoinDiscoveryButtonUI.h"

#include "foundation/Format.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

void JoinDiscoveryButtonUI::Set(const std::string &hostAddress, int hostPort) {
	ipAddress = hostAddress;
	port = hostPort;
	ipAdressDisplay->text = ipAddress;
	portDisplay->text = ToText(port);
}

void JoinDiscoveryButtonUI::OnPointerClick(engine::PointerData &pointer) {
	ButtonUI::OnPointerClick(pointer);
	// Calling an empty std::function throws, so a row without a listener is skipped.
	if (isInteractable && onChosen)
		onChosen(ipAddress, port);
}

namespace {

// JoinMenuGroup::AddHostRow asks for this template by the same name, so the two strings must
// match.
const SceneTemplate joinDiscoveryButton("UI/Menu/Prefabs/go_join_discovery_button_ui", [](engine::SceneObject &root) {
	JoinDiscoveryButtonUI &row = MakeListRow<JoinDiscoveryButtonUI>(root, {150, 20});
	engine::SceneObject &plate = row.buttonImage->Object();
	row.ipAdressDisplay = &AddText(plate, "address", "", {{100, 8}, {6, 0}, atLeft});
	row.portDisplay = &AddText(plate, "port", "", {{30, 8}, {-6, 0}, atRight});
});

} // namespace

} // namespace tolvaren
