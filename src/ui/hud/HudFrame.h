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

// What the parts of the HUD share: the world, and the parents of their widgets. Lengths are in units, as in Place.
//
//     bars, effects          boss          tutorial  menu      With the bag open:       death
//                                                              description  choosers | window | tutorial
//                                                                                    |        | craft buttons
//     dash                   death                   skills                          |  bag   |
//     stick         option   hand   bag              stick                           |  hand  |
struct HudFrame {
	static constexpr float margin = 4; // to the edges of the window, and round the slots of a panel
	static constexpr float slotSize = 18;
	static constexpr float bagWidth = 152; // with its rim

	HudFrame(World &world, engine::SceneObject &canvasArea, engine::SceneObject &area);

	World &world;
	engine::SceneObject &area;  // has, from back to front: corners, middle, front
	engine::SceneObject &hazes; // as large as the window, and behind the sticks too
	ScreenPivotListenerUI &corners;
	engine::SceneObject &middle;
	engine::SceneObject &front; // for descriptions and the dragged stack

	// Throws if there is no local player. The HUD is hidden then.
	PlayerCharacter &Player() const;
	// The seconds by which this frame moves animations; 0 in a pause.
	float EffectDelta() const;
	// The room between the bag and a corner: 68 in a window of 4:3, 116 at 16:9.
	float SideWidth() const;
	// Whether a description and the column of buttons that choose a panel fit beside the bag, next to each other.
	bool HasWideSides() const { return SideWidth() >= 113; }
	// The width of the tutorial's panel beside the open bag.
	float BesideBagWidth() const;
	// The scale of the hand slots, most buttons and the tutorial's text: larger on a phone.
	float PhoneScale() const;
	// How high the buttons of the lower corners begin: above the sticks, if there are any.
	float ButtonsBottom() const;

	void SetShown(bool isShown) const;
	void FitToWindow() const;
};

inline constexpr Color captionGold{1, 0.85f, 0.45f};
// Colours a part of a text in captionGold.
inline std::string InGold(const std::string &text) {
	return "<color=#ffd973>" + text + "</color>";
}

// Adds a grid at its parent's lower edge, without gaps: a stack released in a gap would be thrown into the world.
engine::SceneObject &AddSlotGrid(engine::SceneObject &parent, const std::string &name, Vector2 slots, Vector2 offset);
// Fills the grid with faint slots.
void AddEmptySlots(engine::SceneObject &grid, int count);
PropertyBarUI &AddNumberedBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, const Place &place);
// One of the five bars in the upper left corner, where the parent must be; row 0 is the top one.
PropertyBarUI &AddStatusBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, int row);
// Sets the maximum first, because the old one would clamp the value.
void ShowOnBar(PropertyBarUI &bar, int value, int maximum);
// Draws the picture white until `secondsLeft` has run down to 0. Call it once per frame.
void Flash(ImageUI &image, float &secondsLeft, float deltaTime);
// Hides a haze that is too faint to see, because drawing it takes time.
void SetHazeAlpha(ImageUI &haze, float alpha);
// Shows which key presses the button, while the player uses the mouse. An engine::Key is shown as its printed letter.
void AddKeyHint(ButtonUI &button, const std::string &key);
void AddKeyHint(ButtonUI &button, engine::Key letter);

} // namespace tolvaren
