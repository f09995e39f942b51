/*
 * Builds a quest's row from a template and switches its background when the quest is completed.
 * The template loads both textures and adds the background before it calls SetCompleted, which
 * uses them. The texts, bar and button are laid out in a row of 144 by 24 units.
 */
#include "ui/QuestItemUI.h"

#include "engine/Resources.h"
#include "engine/widgets/UiRect.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/ScrollRectListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

void QuestItemUI::SetCompleted(bool isCompleted) {
	backgroundImage->Set(isCompleted ? completedTexture : nonCompleteTexture);
}

namespace {

const SceneTemplate questItem("UI/Menu/Prefabs/go_quest_item_ui", [](engine::SceneObject &root) {
	root.Add<engine::UiRect>().SetSize({144, 24});
	QuestItemUI &quest = root.Add<QuestItemUI>();
	quest.nonCompleteTexture = engine::Resources::LoadTexture("UI/Menu/s_quest_not_completed", engine::Filter::Point);
	quest.completedTexture = engine::Resources::LoadTexture("UI/Menu/s_quest_completed", engine::Filter::Point);
	quest.backgroundImage = &AddImage(root, "background", {"", 4}, {});
	quest.backgroundImage->takesHits = true; // a finger on it scrolls the list
	quest.SetCompleted(false);
	quest.titleText = &AddText(root, "title", "", {{90, 8}, {5, -3}, atTopLeft});
	// Ends 24 units from the right edge, which leaves room for the trash button: that one takes 18
	// units and a margin of 3.
	quest.rewardText = &AddText(root, "reward", "", {{28, 8}, {-24, -3}, atTopRight});
	quest.sliderBar = &AddPropertyBar(root, "progress", "", barGreen, {{112, 8}, {4, 3}, atBottomLeft});
	quest.trashButton = &AddIconButton(root, "trash", "UI/Menu/s_trash", {{18, 18}, {-3, 0}, atRight});
	quest.trashButton->Object().Add<ScrollRectListenerUI>(); // a finger that scrolls throws nothing away
});

} // namespace

} // namespace tolvaren
