#pragma once

#include "ui/ButtonUI.h"

#include <functional>

namespace tolvaren {

class TextRendererUI;

// Shows a host that was found on the local network. A click chooses the host.
class JoinDiscoveryButtonUI : public ButtonUI {
public:
	TextRendererUI *ipAdressDisplay = nullptr;
	TextRendererUI *portDisplay = nullptr;
	std::string ipAddress;
	int port = 0;
	std::function<void(const std::string &ipAddress, int port)> onChosen; // fills the fields of the join page

	void Set(const std::string &hostAddress, int hostPort);

	void OnPointerClick(engine::PointerData &pointer) override;
};

} // namespace tolvaren
