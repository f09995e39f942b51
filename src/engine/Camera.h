#pragma once

#include "engine/Color.h"
#include "engine/Component.h"
#include "engine/Vector2.h"

#include <cstdint>

namespace engine {

class RenderTexture;

// An orthographic view along +z into the screen or a render texture.
class Camera : public Component {
public:
	// The first active one that draws to the screen, or none.
	static Camera *Main();

	float orthographicSize = 6.75f; // half the height, in units of the world
	std::uint32_t cullingMask = 0xffffffff;
	Color background = black;
	RenderTexture *target = nullptr; // none: the screen
	bool onDemand = false;           // renders only by RenderNow

	int PixelWidth() const;
	int PixelHeight() const;
	Vector2 ScreenToWorld(Vector2 pixel) const;
	Vector2 WorldToScreen(Vector2 position) const;

	// Draws what was submitted to it since the last call, then forgets it.
	void RenderNow();
};

} // namespace engine
