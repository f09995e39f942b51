#pragma once

#include "engine/Component.h"
#include "engine/Vector2.h"

namespace engine {

// Fades and switches all that hangs below it; groups inside groups multiply.
class CanvasGroup : public Component {
public:
	float alpha = 1;
	bool interactable = true;
	bool blocksHits = true;
};

// Arranges the visible children in rows, from the top left, in the layout phase of the frame.
class GridLayout : public Component {
public:
	Vector2 cell{18, 18};
	Vector2 spacing;
	int columns = 8;
};

// Arranges the visible children in a column from the top, or a row from the left.
class LineLayout : public Component {
public:
	bool vertical = true;
	float spacing = 1;
};

} // namespace engine
