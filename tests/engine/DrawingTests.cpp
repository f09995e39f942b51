/*
 * Draws small coloured squares into an offscreen picture and reads single pixels back to test
 * depth, blending, textures, cameras and shaders. A helper starts the app, owns the meshes and
 * turns world places into pixels. Tests submit meshes, step one frame and then read, since a
 * submission lasts for one frame. One test also runs without drawing and looks at the list of
 * submissions instead.
 */
#include "engine/App.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Material.h"
#include "engine/Mesh.h"
#include "engine/Renderer.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/Shader.h"
#include "engine/Texture.h"
#include "engine/Window.h"

#include <doctest/doctest.h>

#include <memory>

using namespace engine;

namespace {

constexpr Color32 red{255, 0, 0, 255};
constexpr Color32 green{0, 255, 0, 255};
constexpr Color32 blue{0, 0, 255, 255};
// Alpha 102 of 255 is 0.4, so 0.6 of what lies behind remains: red 255 becomes 153.
constexpr Color32 shadow{0, 0, 0, 102};

// A program that draws without a display: 40 x 20 pixels that show 4 x 2 units around the origin.
struct Canvas {
	// Members are initialised before this body runs, so the shader for the plain material is
	// looked up before the app starts.
	explicit Canvas(AppMode mode = AppMode::Offscreen) {
		App::Start(mode);
		Screen::SetSize(40, 20);
		camera = &AddCamera();
	}
	~Canvas() {
		CHECK(App::CaughtErrors().size() == expectedErrors);
		// Members would otherwise outlive this body, and the meshes would be freed only after the
		// app has ended.
		meshes.clear();
		App::End();
	}

	Camera &AddCamera() {
		Camera &added = Scenes::Instantiate({"", [](SceneObject &root) { root.Add<Camera>(); }}).Require<Camera>();
		// This is half the visible height: 2 units on 20 pixels, thus 10 pixels a unit and 4 units
		// across.
		added.orthographicSize = 1;
		return added;
	}

	// Corners run from bottom left by top left and top right to bottom right, and both triangles
	// share the diagonal from 0 to 2. The canvas keeps each mesh until it ends, because a
	// submitted mesh is still needed when the frame is drawn. References stay valid while the list
	// grows, as it holds pointers.
	Mesh &MakeSquare(Vector3 middle, float size, Color32 color) {
		const float half = size / 2;
		const Vertex corners[] = {{middle + Vector3{-half, -half}, color, {0, 0}},
			{middle + Vector3{-half, half}, color, {0, 1}}, {middle + Vector3{half, half}, color, {1, 1}},
			{middle + Vector3{half, -half}, color, {1, 0}}};
		const std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
		meshes.push_back(std::make_unique<Mesh>());
		meshes.back()->SetVertices(corners, 4);
		meshes.back()->SetIndices(triangles, 6);
		return *meshes.back();
	}

	void DrawSquare(Vector3 middle, Color32 color, int order = 0) {
		Renderer::DrawMesh(MakeSquare(middle, 1, color), plain, 0, *camera, order);
	}

	// Shows what the last frame left, so step a frame first. The place must lie within the main
	// camera's view.
	Color32 PixelAt(Vector2 place) {
		const Vector2 pixel = camera->WorldToScreen(place);
		int width = 0, height = 0;
		const std::vector<Color32> pixels = Window::ReadPixels(width, height);
		// Screen places count from the bottom, rows of the picture from the top. With the camera
		// over the origin, (0, 0) is pixel (20, 10), thus row 20 - 1 - 10 = 9 and index 9 * 40 +
		// 20 = 380.
		return pixels.at((height - 1 - static_cast<int>(pixel.y)) * width + static_cast<int>(pixel.x));
	}

	Camera *camera;
	Material plain{Shader::Find("Interface/image"), nullptr};
	std::vector<std::unique_ptr<Mesh>> meshes;
	std::size_t expectedErrors = 0;
};

} // namespace

TEST_CASE("Drawing: depth decides among opaque pictures, then translucent ones are blended by order") {
	Canvas canvas;
	struct Square {
		// The smaller depth is the nearer one.
		float depth;
		Color32 color;
		int order = 0;
	};
	// At equal depth a later opaque square wins, but a translucent one loses to an opaque one. In
	// the case by order, green at 0.2 turns red into (204, 51, 0), then blue at 0.2 gives (163,
	// 41, 51), although green is nearer.
	const struct {
		const char *what;
		std::vector<Square> squares;
		Color32 seen;
	} cases[] = {
		{"the nearer one hides the farther one", {{5, red}, {6, green}}, red},
		{"floors a ten-thousandth apart", {{20.0001f, red}, {20, green}, {20.0002f, blue}}, green},
		{"at one depth the later one wins", {{20, red}, {20, green}}, green},
		{"a shadow that was handed over first darkens the floor", {{15, shadow, 1}, {20, red}}, {153, 0, 0, 255}},
		{"a shadow does not lie on a block front of its depth", {{19, shadow}, {19, red}}, red},
		{"a shadow behind a thing is hidden", {{10.001f, shadow}, {10, red}}, red},
		{"translucent ones go by order, not by depth", {{5, {0, 0, 255, 51}, 1}, {4, {0, 255, 0, 51}}, {20, red}},
			{163, 41, 51, 255}},
		{"what is too near is not seen", {{-9.95f, red}, {39, green}}, green},
	};
	for (const auto &entry : cases) {
		CAPTURE(entry.what);
		for (const Square &square : entry.squares)
			canvas.DrawSquare({0, 0, square.depth}, square.color, square.order);
		App::StepFrame(0.01f);
		const Color32 seen = canvas.PixelAt({0, 0});
		// One step either way is left for rounding in the blend.
		CHECK(std::abs(seen.r - entry.seen.r) <= 1);
		CHECK(std::abs(seen.g - entry.seen.g) <= 1);
		CHECK(std::abs(seen.b - entry.seen.b) <= 1);
	}
	App::StepFrame(0.01f);
	CHECK(canvas.PixelAt({0, 0}) == Color32(black)); // each was for one frame only
}

TEST_CASE("Drawing: a picture stands upright and its places are those of the world") {
	// The canvas comes first in each test, so that textures and targets declared after it are
	// destroyed before it ends the app.
	Canvas canvas;
	// The first row of pixels is the upper one: red and green above, blue and a clear pixel below.
	Texture texture("upright", 2, 2, {red, green, blue, {255, 255, 255, 0}}, Filter::Point);
	Material material(canvas.plain.shader, &texture);
	// A background that is itself translucent must still be read back as plain black.
	canvas.camera->background = Color(shadow);
	canvas.camera->Object().SetPosition({10, 5, -10});
	// One unit right of the camera, the square covers x from 10.5 to 11.5, so 10.25 shows
	// background.
	Renderer::DrawMesh(canvas.MakeSquare({11, 5, 0}, 1, {255, 255, 255, 255}), material, 0, *canvas.camera);
	App::StepFrame(0.01f);
	CHECK(canvas.PixelAt({10.75f, 5.25f}) == red);
	CHECK(canvas.PixelAt({11.25f, 5.25f}) == green);
	CHECK(canvas.PixelAt({10.75f, 4.75f}) == blue);
	CHECK(canvas.PixelAt({11.25f, 4.75f}) == Color32(black));
	CHECK(canvas.PixelAt({10.25f, 5.25f}) == Color32(black));

	// The view reaches 2 units sideways and 1 up from the camera at (10, 5), hence (12, 6).
	CHECK(canvas.camera->ScreenToWorld({40, 20}) == Vector2{12, 6});
	CHECK(canvas.camera->WorldToScreen({8, 4}) == Vector2{0, 0});

	// New pixels show in the next frame.
	const Color32 pixels[] = {blue, blue, blue, blue};
	texture.SetPixels(pixels);
	Renderer::DrawMesh(*canvas.meshes.back(), material, 0, *canvas.camera);
	App::StepFrame(0.01f);
	CHECK(canvas.PixelAt({11.25f, 4.75f}) == blue);
}

TEST_CASE("Drawing: a camera on demand renders what it got, once, and shaders read its picture") {
	Canvas canvas;
	Camera &light = canvas.AddCamera();
	light.onDemand = true;
	// Only layer 17 passes this mask.
	light.cullingMask = 1 << 17;
	Material lit(Shader::Find("Tolvaren/lit_cutout"), nullptr);
	// 2 and 1 are half the 4 x 2 units in view, so the light picture and the world match place for
	// place.
	Renderer::SetGlobal("_WorldLightBoundingX", 2.f);
	Renderer::SetGlobal("_WorldLightBoundingY", 1.f);
	// The white square fills the view, so the pixel read is the light at that place. Each call
	// steps a frame with this one submission.
	const auto litColor = [&canvas, &lit](Vector2 place) {
		Renderer::DrawMesh(canvas.MakeSquare({0, 0, 1}, 4, {255, 255, 255, 255}), lit, 0, *canvas.camera);
		App::StepFrame(0.01f);
		return canvas.PixelAt(place);
	};
	CHECK(litColor({0, 0}) == Color32(white)); // bright as long as there is no light texture

	for (const int samples : {1, 2}) {
		CAPTURE(samples);
		RenderTexture target(40, 20, samples);
		light.target = &target;
		light.background = Color(blue);
		Mesh &mesh = canvas.MakeSquare({1, 0, 0}, 1, red);
		Renderer::DrawMesh(mesh, canvas.plain, 17, light);
		Renderer::DrawMesh(canvas.MakeSquare({-1, 0, 0}, 1, red), canvas.plain, 16, light); // a layer it does not see
		light.RenderNow();
		// The picture is already rendered, so emptying the mesh must not change it.
		mesh.Clear();
		Renderer::SetGlobal("_WorldLightingTex", &target);
		CHECK(litColor({1, 0}) == red);
		CHECK(litColor({-1, 0}) == blue);
		light.RenderNow(); // nothing was submitted since
		CHECK(litColor({1, 0}) == blue);
		// The last frame holds just the white square, as the second RenderNow had nothing to add.
		CHECK(Renderer::Submitted().size() == 1);
	}
	// Its owner has replaced the texture: the old picture stays until the next one is there.
	CHECK(litColor({1, 0}) == blue);
	Renderer::SetGlobal("_WorldLightingTex", nullptr);
	CHECK(litColor({1, 0}) == Color32(white));
}

TEST_CASE("Drawing: what was submitted can be read, with and without drawing") {
	for (const AppMode mode : {AppMode::Headless, AppMode::Offscreen}) {
		Canvas canvas(mode);
		Camera &light = canvas.AddCamera();
		light.onDemand = true;
		RenderTexture target(8, 8);
		light.target = &target;
		for (const Color32 color : {red, green}) {
			Mesh &mesh = canvas.MakeSquare({3, 0, 0}, 2, color);
			Renderer::DrawMesh(mesh, canvas.plain, 17, light);
			light.RenderNow();
			// The list must still show the old colours afterwards, so it cannot rely on this mesh
			// for them.
			mesh.Clear(); // as the owner of a light does
		}
		canvas.DrawSquare({0, 0, 0}, blue);
		auto gone = std::make_unique<Mesh>();
		Renderer::DrawMesh(*gone, canvas.plain, 0, *canvas.camera);
		// Destroyed before the frame, this mesh must leave no entry: three are expected, not four.
		gone.reset();
		App::StepFrame(0.01f);

		const std::vector<Drawn> &drawn = Renderer::Submitted();
		REQUIRE(drawn.size() == 3);
		CHECK(drawn[0].camera == &light);
		CHECK(drawn[0].layer == 17);
		CHECK(drawn[0].mesh->Colors().at(0) == red);
		CHECK(drawn[1].mesh->Colors().at(0) == green);
		// Corner 2 is the top right one: half of size 2 added to (3, 0) gives (4, 1).
		CHECK(drawn[1].mesh->Positions().at(2) == Vector3{4, 1, 0});
		CHECK(drawn[2].mesh == canvas.meshes.back().get());
		App::StepFrame(0.01f);
		CHECK(Renderer::Submitted().empty());
	}
}

TEST_CASE("Drawing: every shader works in every pass") {
	Canvas canvas;
	RenderTexture target(8, 8);
	Camera &other = canvas.AddCamera();
	other.target = &target;
	for (const char *name : {"Interface/image", "Interface/straight_fill", "Interface/radial_fill", "Interface/flicker",
			 "Tolvaren/lit_cutout", "Tolvaren/lit_cutout_low", "Tolvaren/unlit_cutout", "Tolvaren/water_lit_cutout",
			 "Tolvaren/light_obstacle", "Tolvaren/light_sprite"}) {
		CAPTURE(name);
		Shader *shader = Shader::Find(name);
		REQUIRE(shader);
		Material material(shader, nullptr);
		// One camera draws to the screen and one to a texture. Only errors are checked here, not
		// the colours.
		for (Camera *camera : {canvas.camera, &other})
			Renderer::DrawMesh(canvas.MakeSquare({0, 0, 1}, 1, {255, 0, 0, 200}), material, 0, *camera);
		App::StepFrame(0.01f);
		CHECK(App::CaughtErrors().empty());
	}
}
