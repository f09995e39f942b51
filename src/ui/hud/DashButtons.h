#pragma once

#include "foundation/Types.h"

namespace engine {
class SceneObject;
}

namespace tolvaren {

class Descriptions;
class ExpandedButtonUI;
struct HudFrame;

// The dash button of a player who can dash, and a larger one if the settings ask for it.
class DashButtons {
public:
	explicit DashButtons(const HudFrame &hud);

	void ListenKeys() const;
	void Update(const Descriptions &descriptions) const;

private:
	ExpandedButtonUI &Add(const char *name, const char *icon, int size) const;
	bool IsBehindPanel(const engine::SceneObject &button) const;
	void Place(ExpandedButtonUI &button, Vector2 fromCorner, float scale) const;
	void Show(ExpandedButtonUI &button, bool isShown) const;

	const HudFrame &_hud;
	ExpandedButtonUI &_small;
	ExpandedButtonUI &_large;
};

} // namespace tolvaren
