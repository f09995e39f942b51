#pragma once

#include "foundation/Types.h"

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ImageUI;
class PropertyBarUI;
class TextRendererUI;
struct HudFrame;

// The bars of food, water, mana and experience, the thermometer, and a haze in cold or heat.
class WorldSurvivalUI {
public:
	explicit WorldSurvivalUI(const HudFrame &hud);

	void Update(bool isBagOpen);

private:
	void ShowNeeds() const;
	void ShowExperience();
	void ShowThermometer();
	void ShowHaze();

	const HudFrame &_hud;
	ImageUI &_haze;
	engine::SceneObject &_parent;
	PropertyBarUI &_food;
	PropertyBarUI &_thirst;
	PropertyBarUI &_mana;
	PropertyBarUI &_experience;
	TextRendererUI &_levelText;
	ImageUI &_thermometer;

	// What was shown last, and for how long a change still flashes.
	int _level = -1;
	float _levelFlash = 0;
	int _temperatureIndex = -1;
	float _temperatureFlash = 0;
};

} // namespace tolvaren
