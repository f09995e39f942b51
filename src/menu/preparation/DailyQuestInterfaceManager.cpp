/*
 * Lists the daily quests, with one fixed row per slot, and lets the player throw one away after a
 * question. UpdateGraphics reads the quests afresh and is run when the list is enabled, when a
 * quest or the network time changes, and after an answer of yes. The rows and the empty notice
 * must exist before it first runs.
 */
#include "menu/preparation/DailyQuestInterfaceManager.h"

#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"
#include "menu/PopupManager.h"
#include "menu/preparation/QuestItemUI.h"
#include "model/TranslationContainer.h"
#include "model/device/DailyQuests.h"
#include "model/device/NetworkTime.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

DailyQuestInterfaceManager &DailyQuestInterfaceManager::Build(engine::SceneObject &panel) {
	engine::SceneObject &object = AddGroup(panel, "quests", belowTitle);
	auto &quests = object.Add<DailyQuestInterfaceManager>();
	for (std::size_t slot = 0; slot < DailyQuests::slotCount; slot++) {
		auto &row = AddTemplate<QuestItemUI>(object, "UI/Menu/Prefabs/go_quest_item_ui");
		row.trashButton->onPointerClickAction.Add([&quests, slot](auto &...) { quests.AskToTrash(slot); });
		quests._rows.push_back(&row);
	}

	engine::SceneObject &empty = AddImage(object, "no quests", board, {}).Object();
	AddImage(empty, "rune", runePicture, {{32, 32}, {0, 24}}).color.a = 0.4f;
	AddText(empty, "text", "tolvaren:ui.quest.empty", {{150, 30}, {0, -16}}).size = captionSize;
	quests._emptyQuestObject = &empty;
	return quests;
}

void DailyQuestInterfaceManager::OnCreate() {
	_questUpdated = DailyQuests::onDailyQuestUpdated.Listen([this] { UpdateGraphics(); });
	// Whether a quest can be thrown away depends on the time.
	_timeReceived = NetworkTime::onReceivedCurrentUTC.Listen([this](DateTime) { UpdateGraphics(); });
}

void DailyQuestInterfaceManager::OnWorldSceneMenuChangeToThis(std::string &title) {
	// The in-game menu passes its title's own text here. The preparation page uses titleKey
	// instead and does not call this.
	title = TranslationContainer::GetTranslation(titleKey);
}

void DailyQuestInterfaceManager::UpdateGraphics() {
	constexpr float betweenRows = 3;
	float top = 0;
	for (std::size_t slot = 0; slot < _rows.size(); slot++) {
		const std::optional<QuestItem> &quest = DailyQuests::dailyQuestItems[slot];
		QuestItemUI &row = *_rows[slot];
		row.Object().SetActive(quest.has_value());
		if (!quest)
			continue;
		row.Show(*quest);
		engine::UiRect &rect = row.Object().Require<engine::UiRect>();
		rect.HangFromTop(top);
		// Empty slots take no room. With quests in slots 0 and 2 and rows 46 high, the rows hang
		// at 0 and 46 + 3 = 49.
		top += rect.Height() + betweenRows;
	}
	// A visible row adds at least the gap of 3, so 0 means that no slot holds a quest.
	_emptyQuestObject->SetActive(top == 0);
}

void DailyQuestInterfaceManager::AskToTrash(std::size_t slot) {
	// A second tap must not queue another question behind the first. Either answer lifts this
	// block.
	if (_isAsking)
		return;
	_isAsking = true;
	PopupManager::CallPopupChoosing(
		[this, slot](bool isYes) {
			_isAsking = false;
			if (isYes)
				Trash(slot);
		},
		TranslationContainer::GetTranslationFormat("tolvaren:quest.confirm_trash", _rows[slot]->titleText->text));
}

void DailyQuestInterfaceManager::Trash(std::size_t slot) {
	// While the question was open, a new quest may have taken the slot.
	if (const std::optional<QuestItem> &quest = DailyQuests::dailyQuestItems[slot]; quest && quest->CanTrash())
		DailyQuests::RefreshQuest(slot);
	// Redraws even when nothing was thrown away, since the slot may have changed while the
	// question was open.
	UpdateGraphics();
}

} // namespace tolvaren
