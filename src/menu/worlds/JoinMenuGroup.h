#pragma once

#include "engine/base/Handle.h"
#include "foundation/Reference.h"
#include "foundation/Types.h"
#include "menu/MenuGroup.h"
#include "net/Discovery.h"

namespace engine {
class ScrollView;
}

namespace tolvaren {

class JoinDiscoveryButtonUI;
class TextInputField;
class TextRendererUI;

// Asks for the address of a world to join, and lists the hosts on the local network.
class JoinMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<JoinMenuGroup> instance;

	static void Build(engine::SceneObject &area);

	engine::SceneObject *GetGroup() override { return &Object(); }
	void OnChangeToThis(bool &activateBackButton) override;
	void OnChangeToElse() override { _discoveryListener.reset(); }
	// Also cancels a join that is under way.
	void BackButtonAction() override;

	void OnCreate() override;
	void OnFrame() override;

private:
	void JoinClick();
	void SetLoading(bool isLoading);
	void ShowHosts(const std::vector<DiscoveryListener::Host> &hosts);
	void AddHostRow();

	engine::SceneObject *_joinObj = nullptr;
	TextInputField *_ipAdressInput = nullptr;
	TextInputField *_portInput = nullptr;

	std::optional<DiscoveryListener> _discoveryListener;
	engine::ScrollView *_hostList = nullptr;
	std::vector<JoinDiscoveryButtonUI *> _joinDiscoveryButtons; // those beyond the last host are hidden
	TextRendererUI *_noHostsText = nullptr;

	TextRendererUI *_loadingJoinText = nullptr;
	SharedReference<std::string> _stringObj = std::make_shared<Reference<std::string>>();
	Subscription _worldQuit;
};

} // namespace tolvaren
