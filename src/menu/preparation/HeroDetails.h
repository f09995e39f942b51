#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace tolvaren {

class ExpandedButtonUI;
class ImageUI;
class PlayerCharacterType;
class TextRendererUI;

// A hero's skills, and what the hero gains with each level.
class HeroDetails : public engine::Component {
public:
	// Needs an object of 133 x 111 units.
	static HeroDetails &Build(engine::SceneObject &object);

	void Show(const PlayerCharacterType &hero);

private:
	void AddSkillBoard();
	void AddGrowthBoard();
	void ShowSkill(std::size_t index);
	void ShowGrowth(int level); // wraps round at both ends

	const PlayerCharacterType *_hero = nullptr;
	std::vector<ExpandedButtonUI *> _skillButtons; // enough for any hero
	TextRendererUI *_skillTitle = nullptr;
	TextRendererUI *_skillDescription = nullptr;
	int _level = 0;
	ImageUI *_levelEmblem = nullptr;
	TextRendererUI *_growthTitle = nullptr;
	TextRendererUI *_growthDescription = nullptr;
};

} // namespace tolvaren
