#pragma once

#include "engine/system/Key.h"
#include "foundation/Types.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ButtonUI;
class ImageUI;
class PlayerCharacter;
class PropertyBarUI;
class ScreenPivotListenerUI;
class World;
struct Place;

// What the parts of the HUD share: the world, and the places on which they hang.
//
//     bars, effects          boss          tutorial  menu      With the bag open:  death
//                                                                      choosers | window | tutorial
//                                                                   description |        | craft buttons
//     dash                   death                   skills                     |  bag   |
//     stick         option   hand   bag              stick                      |  hand  |
struct HudFrame {
	static constexpr float margin = 4; // to the edges of the window, and round the slots of a panel
	static constexpr float slotSize = 18;
	static constexpr float bagWidth = 152; // with its rim

	HudFrame(World &world, engine::SceneObject &canvasArea, engine::SceneObject &area);

	World &world;
	engine::SceneObject &area;  // from back to front: corners, the middle, descriptions
	engine::SceneObject &hazes; // as large as the window, and behind the sticks too
	ScreenPivotListenerUI &corners;
	engine::SceneObject &middle;
	engine::SceneObject &front;

	// The HUD is only shown while there is one.
	PlayerCharacter &Player() const;
	// Of this frame; 0 in a pause.
	float EffectDelta() const;
	// The room between the bag and a corner: 68 in a window of 4:3, 116 at 16:9.
	float SideWidth() const;
	// Whether the choosers and a description fit there side by side.
	bool HasWideSides() const { return SideWidth() >= 113; }
	// Of a panel that stands there.
	float BesideBagWidth() const;
	// Of what a thumb hits in a fight, and of the tutorial's text: larger on the wide, small screen of a phone.
	float PhoneScale() const;
	// How high the buttons of the lower corners begin: above the sticks, if there are any.
	float ButtonsBottom() const;

	void SetShown(bool isShown) const;
	void FitToWindow() const;
};

inline constexpr Color captionGold{1, 0.85f, 0.45f};
// The same for a part of a text.
inline std::string InGold(const std::string &text) {
	return "<color=#ffd973>" + text + "</color>";
}

// Slots edge to edge, since a stack that is let go in a gap would be thrown. It stands on its parent's lower edge.
engine::SceneObject &AddSlotGrid(engine::SceneObject &parent, const std::string &name, Vector2 slots, Vector2 offset);
// Faint ones, that show where more will come.
void AddEmptySlots(engine::SceneObject &grid, int count);
// With its numbers on it.
PropertyBarUI &AddNumberedBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, const Place &place);
// One of the five in the upper left corner, on which the parent hangs.
PropertyBarUI &AddStatusBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, int row);
// The maximum first, or the value would be cut to the old one.
void ShowOnBar(PropertyBarUI &bar, int value, int maximum);
// The picture is white while the time runs down.
void Flash(ImageUI &image, float &secondsLeft, float deltaTime);
// One that cannot be seen is not drawn either: it covers the whole window.
void SetHazeAlpha(ImageUI &haze, float alpha);
// Tells those without a touch screen which key presses it.
void AddKeyHint(ButtonUI &button, const std::string &key);
void AddKeyHint(ButtonUI &button, engine::Key letter);

} // namespace tolvaren
