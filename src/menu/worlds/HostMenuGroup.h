#pragma once

#include "engine/base/Handle.h"
#include "menu/MenuGroup.h"

namespace tolvaren {

class SwitcherUI;
class TextInputField;

// Asks for the port and the number of players of a hosted world. The list of worlds comes next.
class HostMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<HostMenuGroup> instance;

	static void Build(engine::SceneObject &area);

	int Port() const { return _port; }
	int MaxClient() const; // including the host

	engine::SceneObject *GetGroup() override { return &Object(); }
	void OnChangeToThis(bool &activateBackButton) override { activateBackButton = true; }
	void BackButtonAction() override;

	void OnCreate() override;

private:
	void ChooseWorldClick();

	TextInputField *_portInput = nullptr;
	SwitcherUI *_maxClient = nullptr;
	int _port = 0; // the last valid one
};

} // namespace tolvaren
