#pragma once

#include "ui/ButtonUI.h"

#include <functional>

namespace tolvaren {

class TextRendererUI;

// A host that was heard on the local network. A click chooses it.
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
