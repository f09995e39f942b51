#pragma once

#include "engine/base/Handle.h"
#include "menu/MenuGroup.h"

#include <optional>
#include <string_view>

namespace tolvaren {

// The choice between hosting a world and joining one.
class MultiplayerMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<MultiplayerMenuGroup> instance;

	static void Build(engine::SceneObject &area);
	// None unless the port is from 1024 to 65535.
	static std::optional<int> ParsePort(std::string_view text);

	engine::SceneObject *GetGroup() override { return &Object(); }
	void OnChangeToThis(bool &activateBackButton) override { activateBackButton = true; }
	void BackButtonAction() override;

	void OnCreate() override;
};

} // namespace tolvaren
