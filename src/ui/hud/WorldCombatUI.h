#pragma once

#include "foundation/Types.h"

#include <vector>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class Descriptions;
class EffectDisplayUI;
class ImageUI;
class PropertyBarUI;
class TextRendererUI;
struct HudFrame;

// The player's health and effects, a red haze at each hit, and after death the countdown with a tip.
class WorldCombatUI {
public:
	WorldCombatUI(const HudFrame &hud, Descriptions &descriptions);

	void OnLocalPlayerSpawn();
	void Update(bool isBagOpen);

private:
	void AddDeathMessage();
	void OnDamaged(float shareOfHealth);
	void OnKilled();
	void ShowHit();
	void ShowEffects();
	void ShowDeath(bool isBagOpen) const;

	const HudFrame &_hud;
	Descriptions &_descriptions;
	ImageUI &_haze;
	engine::SceneObject &_parent;
	PropertyBarUI &_healthBar;
	engine::SceneObject &_effectGroup;
	std::vector<EffectDisplayUI *> _effectDisplays;
	engine::SceneObject *_death = nullptr;
	TextRendererUI *_deathTitle = nullptr;
	TextRendererUI *_deathMessage = nullptr;
	TextRendererUI *_deathTip = nullptr;

	float _hazeStrength = 0;
	float _heartFlash = 0;
	int _killedCount = 0; // death messages since the world was opened
	Subscription _damaged;
	Subscription _killed;
};

} // namespace tolvaren
