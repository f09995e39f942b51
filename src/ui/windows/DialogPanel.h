#pragma once

#include "ui/windows/ButtonList.h"

namespace tolvaren {

class EntityUserInterfaceWorldComponent;
struct EntityInteractDialog;

// One answer of the player.
class EntityInteractButtonUI : public ButtonUI {
public:
	static constexpr const char *templatePath = "UI/Entity/Prefabs/go_entity_interact_button_ui";
	static constexpr Vector2 size{144, 16};

	TextRendererUI *answerText = nullptr;
};

// What a creature says, and below it the answers.
class DialogPanel {
public:
	DialogPanel(engine::SceneObject &window, EntityUserInterfaceWorldComponent &interfaces);

	void Show(const EntityInteractDialog &dialog);
	void Hide() const { _panel.SetActive(false); }

private:
	engine::SceneObject &_panel;
	engine::ScrollView *_speech = nullptr;
	TextRendererUI *_text = nullptr;
	ButtonList<EntityInteractButtonUI> _answers;
};

} // namespace tolvaren
