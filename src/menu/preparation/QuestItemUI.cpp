/*
 * Shows one quest as a row with its title, reward, progress and state. The template at the end
 * builds the row and fills in the widget pointers that Show and SetCompleted rely on; after that,
 * Show can be called again for another quest in the same row.
 */
#include "menu/preparation/QuestItemUI.h"

#include "engine/Resources.h"
#include "engine/widgets/UiRect.h"
#include "model/device/QuestItem.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/ScrollRectListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

void QuestItemUI::Show(const QuestItem &quest) {
	titleText->text = quest.Title();
	rewardText->text = std::to_string(quest.elementalRuneReward);
	sliderBar->SetMaxValue(quest.amount);
	sliderBar->SetValue(quest.currentAmount);
	// The button depends on the moment of this call, so the row has to be shown again when the
	// answer of CanTrash may have changed.
	trashButton->Object().SetActive(quest.CanTrash());
	SetCompleted(quest.completed);
}

void QuestItemUI::SetCompleted(bool isCompleted) {
	backgroundImage->Set(isCompleted ? completedTexture : nonCompleteTexture);
	completedMark->Object().SetActive(isCompleted);
}

namespace {

// The path is the key by which the quest list asks for this row, so both places must use the same
// string.
const SceneTemplate questItem("UI/Menu/Prefabs/go_quest_item_ui", [](engine::SceneObject &root) {
	// The quest list stacks its rows by this height. Across the width, the title ends at 46 + 164
	// = 210 and the trash button begins at 240 - 7 - 22 = 211.
	root.Add<engine::UiRect>().SetSize({240, 46});
	QuestItemUI &quest = root.Add<QuestItemUI>();
	quest.nonCompleteTexture = engine::Resources::LoadTexture("UI/Menu/s_quest_not_completed", engine::Filter::Point);
	quest.completedTexture = engine::Resources::LoadTexture("UI/Menu/s_quest_completed", engine::Filter::Point);
	quest.backgroundImage = &AddImage(root, "background", {"", 4}, {});
	quest.backgroundImage->takesHits = true;
	AddImage(root, "rune", {"UI/Menu/s_elemental_rune"}, {{16, 16}, {16, -7}, atTopLeft});
	// The tick overlaps the lower right part of the rune.
	quest.completedMark =
		&AddImage(root, "tick", {"UI/Tutorial/s_tutorial_completed_button_item"}, {{18, 18}, {22, -9}, atTopLeft});
	quest.rewardText = &AddText(root, "reward", "", {{32, 12}, {8, 8}, atBottomLeft});
	quest.rewardText->alignX = 0;
	quest.rewardText->size = 10;
	quest.rewardText->color = {1, 0.83f, 0.42f};
	quest.titleText = &AddText(root, "title", "", {{164, 16}, {46, -7}, atTopLeft});
	quest.titleText->size = 8;
	quest.sliderBar = &AddPropertyBar(root, "progress", "", barGreen, {{162, 8}, {46, 10}, atBottomLeft});
	quest.sliderBar->propertyText->size = 8;
	// Gives the background its picture and hides the tick. It has to follow the lines that set
	// both textures, the background and the tick, since it uses them.
	quest.SetCompleted(false);
	quest.trashButton = &AddIconButton(root, "trash", "UI/Menu/s_trash", {{22, 22}, {-7, 0}, atRight});
	quest.trashButton->Object().Add<ScrollRectListenerUI>();
});

} // namespace

} // namespace tolvaren
