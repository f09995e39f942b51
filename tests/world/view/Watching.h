#pragma once

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/system/Screen.h"
#include "engine/system/Window.h"
#include "tests/Play.h"
#include "world/view/WorldCamera.h"

namespace tolvaren {

// Options for a play that submits its frames without rendering them. DrawnQuads reads what was submitted.
inline PlayOptions Watched(PlayOptions options = {}) {
	options.buildScene = [](Play &play, engine::SceneObject &root) {
		WorldCamera &camera = WorldCamera::Build(root);
		play.GetWorld().camera = &camera;
		play.onFrame.Clear();
		play.onFrame.Add([&play, &camera] { camera.Follow(play.GetWorld()); });
	};
	return options;
}

struct DrawnQuad {
	Vector2 center;
	Vector2 size;
	Vector2 cell; // lower left corner of the texture cell, from 0 to 1
	float depth;
	Color32 color;
};

// The quads of the last frame whose texture has `picture` in its path.
inline std::vector<DrawnQuad> DrawnQuads(std::string_view picture, int layer = 0) {
	std::vector<DrawnQuad> quads;
	for (const engine::Drawn &drawn : engine::Renderer::Submitted()) {
		const engine::Texture *texture = drawn.material->mainTexture;
		if (drawn.layer != layer || !texture || texture->path.find(picture) == std::string::npos)
			continue;
		const std::vector<Vector3> &corners = drawn.mesh->Positions();
		for (std::size_t i = 0; i < corners.size(); i += 4) {
			const Vector2 size{Distance(corners[i].Plane(), corners[i + 3].Plane()),
				Distance(corners[i].Plane(), corners[i + 1].Plane())};
			quads.push_back({drawn.mesh->Uv(1)[i], size, drawn.mesh->Uv(0)[i], corners[i].z, drawn.mesh->Colors()[i]});
		}
	}
	return quads;
}

// The last frame of a play that is offscreen.
struct Painted {
	int width = 0;
	int height = 0;
	std::vector<Color32> pixels = engine::Window::ReadPixels(width, height);

	Color32 At(Vector2 place) const {
		const Vector2 pixel = engine::Camera::Main()->WorldToScreen(place);
		return pixels.at((height - 1 - static_cast<int>(pixel.y)) * width + static_cast<int>(pixel.x));
	}
};

} // namespace tolvaren
