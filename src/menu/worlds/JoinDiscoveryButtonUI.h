#pragma once

#include "ui/ButtonUI.h"

#include <functional>

namespace tolvaren {

class TextRendererUI;

// A host that was found on the local network.
class JoinDiscoveryButtonUI : public ButtonUI {
public:
	TextRendererUI *ipAdressDisplay = nullptr;
	TextRendererUI *portDisplay = nullptr;
	std::string ipAddress;
	int port = 0;
	std::function<void(const std::string &ipAddress, int port)> onChosen;

	void Set(const std::string &hostAddress, int hostPort);

	void OnPointerClick(engine::PointerData &pointer) override;
};

} // namespace tolvaren
