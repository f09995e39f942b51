#pragma once

#include "engine/base/Handle.h"
#include "foundation/Types.h"
#include "menu/MenuGroup.h"

#include <string>
#include <vector>

namespace tolvaren {

class ButtonUI;
class ImageUI;
class TextRendererUI;

// The page "Heroes & Quests": what the player keeps from world to world. A tab brings itself up to date whenever it
// becomes visible.
class PreparationMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<PreparationMenuGroup> instance;

	static void Build(engine::SceneObject &area);

	engine::SceneObject *GetGroup() override { return &Object(); }
	void OnChangeToThis(bool &activateBackButton) override;
	void BackButtonAction() override;

	void OnCreate() override;

private:
	struct Tab {
		ButtonUI *button;
		engine::SceneObject *content;
		std::string titleKey;
	};

	ButtonUI &AddTab(engine::SceneObject &row, const std::string &caption, engine::SceneObject &content,
		const std::string &titleKey);
	void ChangePreparationGroup(std::size_t index);
	void ShowHero(std::uint16_t id);
	void ShowRunes(std::int32_t count);

	std::vector<Tab> _tabs;
	TextRendererUI *_title = nullptr;
	TextRendererUI *_runeCount = nullptr;
	ImageUI *_heroPortrait = nullptr; // on the first tab's button
	Subscription _runesChanged, _heroChosen;
};

} // namespace tolvaren
