#pragma once

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <vector>

namespace engine {

class RenderTexture;

// An orthographic view along +z.
class Camera : public Component {
public:
	Camera();
	~Camera() override;

	// The first active camera that draws to the screen in every frame, or none.
	static Camera *Main();
	// In order of creation.
	static std::vector<Camera *> Active();

	float orthographicSize = 6.75f; // half the height of the view
	std::uint32_t cullingMask = 0xffffffff;
	Color background = black;
	RenderTexture *target = nullptr; // none: the screen
	bool onDemand = false;           // renders only when RenderNow is called

	int PixelWidth() const;
	int PixelHeight() const;
	// Pixels count from the lower left.
	Vector2 ScreenToWorld(Vector2 pixel) const;
	Vector2 WorldToScreen(Vector2 position) const;
	bool Sees(int layer) const { return cullingMask >> layer & 1; }

	// Draws what the camera sees of the WorldGraphics, and of the meshes submitted to it since the last call.
	void RenderNow();
};

} // namespace engine
