#pragma once

#include "player/Controls.h"

#include <vector>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ExpandedButtonUI;
class PlayerCharacterType;
class SkillButtonUI;
struct HudFrame;

// The skills of the player's hero, in a strip that a button opens and closes. Their keys also work while the strip is
// closed.
class SkillButtons {
public:
	explicit SkillButtons(const HudFrame &hud);

	void ListenKeys();
	// The skills that are held, or were pressed since the last call.
	HeldSkills TakeHeld();
	void ResetPlayerSkillsPress();

	void Update();

private:
	void AddButton();
	void Show(std::size_t index) const;

	const HudFrame &_hud;
	ExpandedButtonUI &_toggle;
	engine::SceneObject &_strip;
	std::vector<SkillButtonUI *> _buttons;
	const PlayerCharacterType *_hero = nullptr;
	HeldSkills _held;    // by a finger
	HeldSkills _pressed; // since the last TakeHeld, by a finger or a key
	HeldSkills _shown;   // what TakeHeld gave last
};

} // namespace tolvaren
