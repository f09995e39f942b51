#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"
#include "menu/IWorldSceneMenuInterfaceListener.h"

#include <vector>

namespace tolvaren {

class QuestItemUI;

// The list of daily quests in the main menu and in the in-game menu.
class DailyQuestInterfaceManager : public engine::Component, public IWorldSceneMenuInterfaceListener {
public:
	static constexpr const char *titleKey = "tolvaren:daily_quest_interface#title";

	static DailyQuestInterfaceManager &Build(engine::SceneObject &panel);

	void OnWorldSceneSetup() override {}
	void OnWorldSceneMenuChangeToThis(std::string &title) override;

	void OnCreate() override;
	void OnEnable() override { UpdateGraphics(); }

private:
	void UpdateGraphics();
	void AskToTrash(std::size_t slot);
	void Trash(std::size_t slot);

	std::vector<QuestItemUI *> _rows; // by slot
	engine::SceneObject *_emptyQuestObject = nullptr;
	bool _isAsking = false;
	Subscription _questUpdated, _timeReceived;
};

} // namespace tolvaren
