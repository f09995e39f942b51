#pragma once

#include "engine/base/Handle.h"
#include "engine/draw/Material.h"
#include "foundation/Types.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class CanvasGroup;
class Graphic;
class SceneObject;
} // namespace engine

namespace tolvaren {

class ExpandedButtonUI;
class SpriteBatch;
class TextRendererUI;
struct HudFrame;

// What the tutorial shows: a text with a button that hides it, widgets that flicker, and a circle on the tile to work
// on.
class TutorialView {
public:
	TutorialView(const HudFrame &hud, bool isRunning);
	~TutorialView();

	void SetText(const std::string &text);
	void OnStepCompleted(bool wasLast);

	// Makes a widget flicker, until ClearHighlights sets the widget's material to null.
	void Highlight(engine::Graphic &graphic);
	void ClearHighlights();

	// Without a target, the circle shrinks away.
	void DrawCircle(SpriteBatch &batch, std::optional<Vector2> target);
	void Update(bool isBagOpen);

private:
	void ShowPanel(bool isShown) const;

	const HudFrame &_hud;
	engine::CanvasGroup &_group;
	ExpandedButtonUI &_button;
	engine::SceneObject &_panel;
	TextRendererUI &_text;
	bool _isRunning;

	engine::Material _flicker;
	std::vector<engine::Handle<engine::Graphic>> _highlighted;

	Vector2 _circleTarget;
	Vector2 _circlePosition;
	float _circleSize = 0;
};

} // namespace tolvaren
