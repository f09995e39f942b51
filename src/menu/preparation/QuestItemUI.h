/*
 * Declares a component that displays one quest through widgets it reaches by raw pointers. They
 * all start as null, so the code that assembles the row has to fill them in.
 */
#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Texture;
}

namespace tolvaren {

class ButtonUI;
class ImageUI;
class PropertyBarUI;
class TextRendererUI;
struct QuestItem;

// A row in the list of daily quests.
class QuestItemUI : public engine::Component {
public:
	ButtonUI *trashButton = nullptr;
	TextRendererUI *titleText = nullptr;
	TextRendererUI *rewardText = nullptr;
	PropertyBarUI *sliderBar = nullptr;
	ImageUI *backgroundImage = nullptr;
	ImageUI *completedMark = nullptr;
	engine::Texture *nonCompleteTexture = nullptr;
	engine::Texture *completedTexture = nullptr;

	void Show(const QuestItem &quest);
	void SetCompleted(bool isCompleted);
};

} // namespace tolvaren
