/*
 * Loads developer scenes without a window and judges them by the meshes submitted in the last
 * frame. One test counts quads per mesh; the other moves the pointer and reads a path of cells
 * from a mesh's second set of texture coordinates.
 */
#include "dev/DeveloperScenes.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/system/Input.h"
#include "tests/engine/Headless.h"

using engine::Scenes;

namespace {

// For each mesh of the last frame.
std::vector<int> CountQuads() {
	std::vector<int> counts;
	// A quad is two triangles, thus six indices: 960 indices count as 160.
	for (const engine::Drawn &drawn : engine::Renderer::Submitted())
		counts.push_back(static_cast<int>(drawn.mesh->Indices().size() / 6));
	return counts;
}

} // namespace

TEST_CASE("developer scenes: each draws what it promises") {
	Headless engine;
	tolvaren::RegisterDeveloperScenes();
	const std::pair<std::string, std::vector<int>> scenes[] = {{"BatcherTest", {160, 160}}, {"DrawTesttttr", {200}},
		{"NoiseTesting", {1}}, {"UnsafeMeshTesting", {2}}, {"UnsafeSpriteBatchTesting", {1000, 1000, 500}}};
	for (const auto &scene : scenes) {
		CAPTURE(scene.first);
		Scenes::Load(scene.first);
		engine.Frames(3);
		CHECK(CountQuads() == scene.second);
	}
}

TEST_CASE("developer scenes: cells lead from the camera to the pointer, wherever that is") {
	Headless engine;
	tolvaren::RegisterDeveloperScenes();
	Scenes::Load("DDATest");
	engine.Frames(1);
	for (const engine::Vector2 place : {engine::Vector2{5.2f, 2.9f}, {5, 0}, {0, -5}, {-4, 4}, {0.5f, 0.5f}, {0, 0}}) {
		CAPTURE(place.x);
		CAPTURE(place.y);
		engine::Input::Feed(
			{.kind = engine::InputEvent::Kind::PointerMove, .position = engine::Camera::Main()->WorldToScreen(place)});
		engine.Frames(1);
		// Every vertex of a cell carries the cell's middle, so the last entry belongs to the cell
		// at the pointer.
		const std::vector<engine::Vector2> middles = engine::Renderer::Submitted().at(0).mesh->Uv(1);
		const engine::Vector2 end = middles.back();
		CHECK(std::abs(end.x - place.x) <= 0.5f);
		CHECK(std::abs(end.y - place.y) <= 0.5f);
		// The path goes sideways or up and down, not diagonally: an end at (5, 3) takes 1 + 5 + 3
		// = 9 cells.
		CHECK(middles.size() / 4 == 1 + std::abs(end.x) + std::abs(end.y));
	}
}
