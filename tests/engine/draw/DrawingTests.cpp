/*
 * Draws small scenes without a visible window and compares single pixels, or the list of submitted
 * meshes, with what is expected. A Stage starts the engine with one camera, keeps the meshes
 * alive, and at its end checks how many errors the engine caught. Tests hand meshes to the
 * Renderer, let App::StepFrame draw them and then read a pixel by its place in the world. In
 * headless mode nothing can be read from the window, so those tests look at Renderer::Submitted
 * and at the camera's arithmetic instead.
 */
#include "engine/App.h"
#include "engine/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/TextMesh.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Files.h"
#include "engine/system/Screen.h"
#include "engine/system/Window.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/UiRect.h"

#include <doctest/doctest.h>

#include <cstdlib>
#include <memory>
#include <string>
#include <unistd.h>

using namespace engine;

// Lets doctest print a colour as "r g b a" when a check fails. The String copies the characters,
// so the temporary std::string may end with the return statement.
template<> struct doctest::StringMaker<Color32> {
	static String convert(Color32 color) {
		return (std::to_string(color.r) + " " + std::to_string(color.g) + " " + std::to_string(color.b) + " " +
			std::to_string(color.a))
			.c_str();
	}
};

namespace {

constexpr Color32 red{255, 0, 0, 255};
constexpr Color32 green{0, 255, 0, 255};
constexpr Color32 blue{0, 0, 255, 255};
constexpr Color32 shadow{0, 0, 0, 102};

// 40 x 20 pixels that show 4 x 2 units around the origin.
struct Stage {
	// Members are built before this body runs, so `plain` looks up its shader before App::Start.
	// An orthographicSize of 1 is half the height of the view: 20 pixels show 2 units, 10 pixels
	// for each.
	explicit Stage(AppMode mode = AppMode::Offscreen) {
		App::Start(mode);
		Screen::SetSize(40, 20);
		camera = &AddCamera();
	}
	// The errors are counted while the engine still runs. The meshes are freed by hand before
	// App::End, because members would otherwise be destroyed only after this body, when the engine
	// has already ended.
	~Stage() {
		CHECK(App::CaughtErrors().size() == expectedErrors);
		meshes.clear();
		App::End();
	}

	// Makes an object with a camera that shows two units from top to bottom. The width follows
	// from the shape of what it draws to.
	Camera &AddCamera() {
		Camera &added = Scenes::Instantiate({"", [](SceneObject &root) { root.Add<Camera>(); }}).Require<Camera>();
		added.orthographicSize = 1;
		return added;
	}

	// Makes a square of two triangles that share the corners 0 and 2. The corners go from the
	// lower left clockwise, and v grows upwards. The Stage owns the mesh, since the renderer may
	// read it as late as in StepFrame; the reference stays valid when the vector grows, because it
	// holds pointers.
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

	// Reads the pixel that shows a place of the world. Screen places count from the bottom but the
	// rows of pixels from the top, so y is turned over: in a window of 40 x 20, {0, 0} is the
	// pixel {20, 10}, which lies in row 9 at index 9 * 40 + 20 = 380. A place outside the picture
	// can make at() throw.
	Color32 PixelAt(Vector2 place) {
		const Vector2 pixel = camera->WorldToScreen(place);
		int width = 0, height = 0;
		const std::vector<Color32> pixels = Window::ReadPixels(width, height);
		return pixels.at((height - 1 - static_cast<int>(pixel.y)) * width + static_cast<int>(pixel.x));
	}

	Camera *camera;
	Material plain{Shader::Find("Interface/image"), nullptr};
	std::vector<std::unique_ptr<Mesh>> meshes;
	// A test that provokes errors sets this, or the destructor's check fails.
	std::size_t expectedErrors = 0;
};

} // namespace

TEST_CASE("Drawing: depth decides among opaque pictures, then translucent ones are blended by order") {
	Stage stage;
	struct Square {
		float depth;
		Color32 color;
		int order = 0;
	};
	// The blended values can be worked out by hand. The shadow has an alpha of 102 / 255 = 0.4 and
	// leaves 255 * 0.6 = 153 of the red. With two pictures of alpha 0.2, the green of order 0
	// comes first and gives {204, 51, 0}; the blue of order 1 then gives {163, 41, 51}. Going by
	// depth would swap the last two numbers.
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
			stage.DrawSquare({0, 0, square.depth}, square.color, square.order);
		App::StepFrame(0.01f);
		const Color32 seen = stage.PixelAt({0, 0});
		// Blending may round either way, so one step of difference is allowed. Alpha is not
		// compared.
		CHECK(std::abs(seen.r - entry.seen.r) <= 1);
		CHECK(std::abs(seen.g - entry.seen.g) <= 1);
		CHECK(std::abs(seen.b - entry.seen.b) <= 1);
	}
	App::StepFrame(0.01f);
	CHECK(stage.PixelAt({0, 0}) == Color32(black)); // what is submitted is drawn in one frame only
}

TEST_CASE("Drawing: a picture stands upright and its places are those of the world") {
	Stage stage;
	// The first two pixels are the upper row: red and green are expected above blue and the empty
	// one.
	Texture texture("upright", 2, 2, {red, green, blue, {255, 255, 255, 0}}, Filter::Point);
	Material material(stage.plain.shader, &texture);
	stage.camera->background = Color(shadow);
	// The view now spans x from 8 to 12 and y from 4 to 6. The square covers x from 10.5 to 11.5,
	// so the places below are the middles of its quarters, and 10.25 lies beside it.
	stage.camera->Object().SetPosition({10, 5, -10});
	Renderer::DrawMesh(stage.MakeSquare({11, 5, 0}, 1, {255, 255, 255, 255}), material, 0, *stage.camera);
	App::StepFrame(0.01f);
	CHECK(stage.PixelAt({10.75f, 5.25f}) == red);
	CHECK(stage.PixelAt({11.25f, 5.25f}) == green);
	CHECK(stage.PixelAt({10.75f, 4.75f}) == blue);
	CHECK(stage.PixelAt({11.25f, 4.75f}) == Color32(black));
	CHECK(stage.PixelAt({10.25f, 5.25f}) == Color32(black));

	// The upper right corner of the screen is the middle of the view plus half its size: 10 + 2
	// and 5 + 1.
	CHECK(stage.camera->ScreenToWorld({40, 20}) == Vector2{12, 6});
	CHECK(stage.camera->WorldToScreen({8, 4}) == Vector2{0, 0});
}

TEST_CASE("Drawing: a camera on demand renders what it got, once, and shaders read its picture") {
	Stage stage;
	Camera &light = stage.AddCamera();
	// Such a camera draws in RenderNow and not with each frame, so its target keeps the picture
	// while litColor steps frames.
	light.onDemand = true;
	light.cullingMask = 1 << 17;
	Material lit(Shader::Find("Tolvaren/lit_cutout"), nullptr);
	// Half of the 4 x 2 units that the light camera shows, so a place in the world and its place
	// in the light texture agree.
	Renderer::SetGlobal("_WorldLightBoundingX", 2.f);
	Renderer::SetGlobal("_WorldLightBoundingY", 1.f);
	// Draws a white square over the whole view with the lit shader and tells which channels arrive
	// at full strength. A red light gives exactly red this way, although the other channels are
	// not quite zero.
	const auto litColor = [&stage, &lit](Vector2 place) {
		Renderer::DrawMesh(stage.MakeSquare({0, 0, 1}, 4, {255, 255, 255, 255}), lit, 0, *stage.camera);
		App::StepFrame(0.01f);
		// Only full channels count, because the shader never darkens a colour completely.
		const Color32 pixel = stage.PixelAt(place);
		return Color32(Color(pixel.r == 255, pixel.g == 255, pixel.b == 255));
	};
	CHECK(litColor({0, 0}) == Color32(white)); // bright without a light texture

	// One round with a single sample per pixel and one with two, since both kinds of target must
	// be readable by a shader.
	for (const int samples : {1, 2}) {
		CAPTURE(samples);
		RenderTexture target(40, 20, samples);
		light.target = &target;
		light.background = Color(blue);
		Mesh &mesh = stage.MakeSquare({1, 0, 0}, 1, red);
		Renderer::DrawMesh(mesh, stage.plain, 17, light);
		Renderer::DrawMesh(stage.MakeSquare({-1, 0, 0}, 1, red), stage.plain, 16, light); // not in the camera's layers
		light.RenderNow();
		// Emptying the mesh right away shows that RenderNow has drawn it already and does not wait
		// for the frame.
		mesh.Clear();
		Renderer::SetGlobal("_WorldLightingTex", &target);
		CHECK(litColor({1, 0}) == red);
		CHECK(litColor({-1, 0}) == blue);
		light.RenderNow(); // only the background, as this camera got no new mesh
		CHECK(litColor({1, 0}) == blue);
		// The one mesh is the white square of litColor. The second RenderNow submitted nothing,
		// and the meshes of the first belonged to the frame before.
		CHECK(Renderer::Submitted().size() == 1);
	}
	// The render texture is gone, but its last picture stays until the global texture is set again.
	CHECK(litColor({1, 0}) == blue);
	Renderer::SetGlobal("_WorldLightingTex", nullptr);
	CHECK(litColor({1, 0}) == Color32(white));
}

// Runs the same steps with and without drawing, so that headless tests can rely on the list.
// Meshes of an on-demand camera come first, in the order of the RenderNow calls, and those of the
// frame follow.
TEST_CASE("Drawing: what was submitted can be read, with and without drawing") {
	for (const AppMode mode : {AppMode::Headless, AppMode::Offscreen}) {
		Stage stage(mode);
		Camera &light = stage.AddCamera();
		light.onDemand = true;
		RenderTexture target(8, 8);
		light.target = &target;
		for (const Color32 color : {red, green}) {
			Mesh &mesh = stage.MakeSquare({3, 0, 0}, 2, color);
			Renderer::DrawMesh(mesh, stage.plain, 17, light);
			light.RenderNow();
			mesh.Clear(); // what was submitted must stay readable
		}
		stage.DrawSquare({0, 0, 0}, blue);
		// A mesh that is destroyed before the frame must drop out of the list, which leaves three
		// entries of four submitted meshes.
		auto gone = std::make_unique<Mesh>();
		Renderer::DrawMesh(*gone, stage.plain, 0, *stage.camera);
		gone.reset();
		App::StepFrame(0.01f);

		const std::vector<Drawn> &drawn = Renderer::Submitted();
		REQUIRE(drawn.size() == 3);
		CHECK(drawn[0].camera == &light);
		CHECK(drawn[0].layer == 17);
		CHECK(drawn[0].mesh->Colors().at(0) == red);
		CHECK(drawn[1].mesh->Colors().at(0) == green);
		// Corner 2 is the upper right one: 3 + 1 and 0 + 1 for a square of size 2 around {3, 0}.
		// It is still known although the mesh was cleared.
		CHECK(drawn[1].mesh->Positions().at(2) == Vector3{4, 1, 0});
		// For a camera that draws with the frame, the list points to the submitted mesh itself.
		CHECK(drawn[2].mesh == stage.meshes.back().get());
		App::StepFrame(0.01f);
		CHECK(Renderer::Submitted().empty());
	}
}

TEST_CASE("Drawing: every shader works in every pass") {
	Stage stage;
	RenderTexture target(8, 8);
	Camera &other = stage.AddCamera();
	other.target = &target;
	for (const char *name : {"Interface/image", "Interface/straight_fill", "Interface/radial_fill", "Interface/flicker",
			 "Tolvaren/lit_cutout", "Tolvaren/lit_cutout_low", "Tolvaren/lit_tile", "Tolvaren/unlit_cutout",
			 "Tolvaren/water_lit_cutout", "Tolvaren/light_obstacle", "Tolvaren/light_sprite"}) {
		CAPTURE(name);
		Shader *shader = Shader::Find(name);
		REQUIRE(shader);
		Material material(shader, nullptr);
		// Each shader has to draw both to the window and into a texture.
		for (Camera *camera : {stage.camera, &other})
			Renderer::DrawMesh(stage.MakeSquare({0, 0, 1}, 1, {255, 0, 0, 200}), material, 0, *camera);
		App::StepFrame(0.01f);
		// Errors of a shader are collected by StepFrame and not thrown, so they have to be looked
		// for after it. Checking in each round ties an error to the captured name.
		CHECK(App::CaughtErrors().empty());
	}
}

TEST_CASE("Drawing: no wave jumps when the time of shaders starts again, even after a hundred hours") {
	Stage stage;
	// Brings the clock to 360000 seconds, where a float is too coarse for smooth waves: its
	// neighbours are 1/32 of a second apart.
	for (int hour = 0; hour < 100; hour++)
		App::StepFrame(3600);
	Texture texture("blue", 1, 1, {blue}, Filter::Point);
	for (const char *name : {"Interface/flicker", "Tolvaren/water_lit_cutout"}) {
		CAPTURE(name);
		Material material(Shader::Find(name), &texture);
		const auto pictureAfter = [&stage, &material](float seconds) {
			Renderer::DrawMesh(stage.MakeSquare({0, 0, 1}, 4, {255, 255, 255, 255}), material, 0, *stage.camera);
			App::StepFrame(seconds);
			int width = 0, height = 0;
			return Window::ReadPixels(width, height);
		};
		// The three are initialised from left to right, so the frames run in this order. From
		// `first` to `again` pass 0.1 + 62.731853 = 62.831853 seconds, which is 20 pi. Waves that
		// fit a whole number of times into 20 pi look the same again, while `later` shows that the
		// picture moves at all.
		const std::vector<Color32> first = pictureAfter(0.09f), later = pictureAfter(0.1f),
								   again = pictureAfter(62.731853f);
		int moved = 0, jumped = 0;
		for (std::size_t i = 0; i < first.size(); i++) {
			// Only blue is compared, because the texture has no other colour.
			moved = std::max(moved, std::abs(later[i].b - first[i].b));
			jumped = std::max(jumped, std::abs(again[i].b - first[i].b));
		}
		CHECK(moved > 1);
		CHECK(jumped <= 1);
	}
}

TEST_CASE("Drawing: filled pictures of the interface show their share") {
	Stage stage;
	// One widget over the whole screen.
	SceneObject &object = Scenes::Instantiate({"", [](SceneObject &root) {
												   root.Add<Canvas>();
												   SceneObject &widget = root.AddChild("widget");
												   widget.Add<UiRect>().Stretch();
												   widget.Add<Image>();
											   }});
	Texture texture("blue", 1, 1, {blue}, Filter::Point);
	Image &image = object.Child(0).Require<Image>();
	image.texture = &texture;

	// The interface must reach the screen even after a camera has drawn into a texture.
	RenderTexture target(8, 8);
	// This second camera draws into the texture in each frame of the test.
	stage.AddCamera().target = &target;

	const Color32 gone{0, 0, 0, 255}, dimmed{0, 0, 89, 255};
	// The straight fill grows from the left, the radial one clockwise from the top: at 0.75 only
	// the upper left quarter is still dimmed. What a straight fill leaves out is not drawn,
	// whereas the radial fill darkens it to about 0.35 of its blue, 89 of 255. Shares below 0 or
	// above 1 count as 0 and 1.
	const struct {
		const char *shader;
		float fill;
		Color32 topLeft, topRight, bottomLeft, bottomRight;
	} cases[] = {
		{"Interface/straight_fill", 0.5f, blue, gone, blue, gone},
		{"Interface/straight_fill", -3, gone, gone, gone, gone},
		{"Interface/straight_fill", 7, blue, blue, blue, blue},
		{"Interface/radial_fill", 0.5f, dimmed, blue, dimmed, blue},
		{"Interface/radial_fill", 0.75f, dimmed, blue, blue, blue},
		{"Interface/radial_fill", 0, dimmed, dimmed, dimmed, dimmed},
	};
	for (const auto &entry : cases) {
		CAPTURE(entry.shader);
		CAPTURE(entry.fill);
		// It has no texture of its own; the blue comes from the image.
		Material material(Shader::Find(entry.shader), nullptr);
		material.SetFloat("_Fill", entry.fill);
		image.material = &material;
		App::StepFrame(0.01f);
		// The four places are the middles of the quarters of the 4 x 2 view, well away from the
		// edges of a fill.
		CHECK(stage.PixelAt({-1, 0.5f}) == entry.topLeft);
		CHECK(stage.PixelAt({1, 0.5f}) == entry.topRight);
		CHECK(stage.PixelAt({-1, -0.5f}) == entry.bottomLeft);
		CHECK(stage.PixelAt({1, -0.5f}) == entry.bottomRight);
	}
	// The last material ended with its round of the loop, so the image must not keep pointing to
	// it.
	image.material = nullptr;
}

TEST_CASE("Drawing: world texts are centred, and a line is one unit high") {
	Stage stage(AppMode::Headless);
	TextMesh &text = Scenes::Instantiate({"", [](SceneObject &root) { root.Add<TextMesh>(); }}, nullptr, {3, 2, 0})
						 .Require<TextMesh>();
	text.font = Resources::LoadFont("Fonts/f_interface");
	text.text = "HH\nHH";
	text.Object().SetLocalScale({2, 2, 1});
	App::StepFrame(0.01f);
	REQUIRE(Renderer::Submitted().size() == 1);
	const std::vector<Vector3> &places = Renderer::Submitted()[0].mesh->Positions();
	// Four letters of four corners each; the line break makes none. Corner 8 is therefore the
	// first one of the second line, and corner 6 belongs to the second letter.
	REQUIRE(places.size() == 16);
	// One unit per line, doubled by the object's scale.
	CHECK(places[0].y - places[8].y == doctest::Approx(2)); // the distance between two lines
	// The middle between the outer edges of the first line must be the x of the object. Approx
	// multiplies epsilon by 1 plus the larger value, so about 0.2 is allowed, enough for the gap
	// beside a letter.
	CHECK((places[0].x + places[6].x) / 2 == doctest::Approx(3).epsilon(0.05));
	text.Object().SetActive(false);
	App::StepFrame(0.01f);
	CHECK(Renderer::Submitted().empty());
}

TEST_CASE("Drawing: a letter that joins a texture already in use is seen") {
	Stage stage;
	TextMesh &text = Scenes::Instantiate({"", [](SceneObject &root) { root.Add<TextMesh>(); }}).Require<TextMesh>();
	text.font = Resources::LoadFont("Fonts/f_interface");
	for (const char *letter : {"\u2580", "\u2588"}) { // the upper half of a block, then all of it
		text.text = letter;
		App::StepFrame(0.01f);
	}
	// This place is in the lower half, which only the second letter fills. It stays dark if the
	// texture is not updated after the first frame has used it.
	CHECK(stage.PixelAt({0, -0.25f}) == Color32(white));
}

TEST_CASE("Drawing: a broken shader is named once and draws nothing") {
	// The process number keeps test runs at the same time from sharing a file.
	const std::string name = "Tests/broken" + std::to_string(getpid());
	const std::string file = Resources::Folder() + name + ".glsl";
	const std::string source = "#ifdef VERTEX\nvoid main() { gl_Position = vec4(position, 1.0); }\n#else\n"
							   "void main() { Emit(nothing); }\n#endif\n";
	Files::MakeFolder(Resources::Folder() + "Tests");
	// The fragment stage uses the undeclared name `nothing`, so it cannot be compiled, while the
	// vertex stage is in order.
	Files::Replace(file, {source.begin(), source.end()});
	Shader *shader = Shader::Find(name);
	// Find has read the source by now, so the file can go before the first frame compiles it.
	Files::Delete(file);
	CHECK(Shader::Find("Tests/no_shader") == nullptr);

	Stage stage;
	stage.expectedErrors = 1;
	Material broken(shader, nullptr), without(nullptr, nullptr);
	for (int frame = 0; frame < 2; frame++) {
		// Lies behind the two green squares. It stays visible only if neither the broken material
		// nor the one without a shader draws.
		stage.DrawSquare({0, 0, 2}, red);
		for (Material *material : {&broken, &without})
			Renderer::DrawMesh(stage.MakeSquare({0, 0, 1}, 1, green), *material, 0, *stage.camera);
		App::StepFrame(0.01f);
		CHECK(stage.PixelAt({0, 0}) == red);
	}
	// Only the opaque pass had to compile the shader, so there is one error.
	REQUIRE(App::CaughtErrors().size() == 1);
	CHECK(App::CaughtErrors()[0].find("the shader " + name + " has an error in its fragment stage: ") == 0);
}

TEST_CASE("Drawing: the screen takes another size") {
	for (const AppMode mode : {AppMode::Headless, AppMode::Offscreen}) {
		Stage stage(mode);
		int raised = 0;
		Screen::onResized.Add([&raised] { raised++; });
		Screen::SetSize(40, 20);
		// The Stage has set this size already, and setting it again must not raise the event.
		CHECK(raised == 0);
		Screen::SetSize(30, 60);
		CHECK(raised == 1);
		// The view stays 2 units high and becomes 2 * 30 / 60 = 1 wide, so its upper right corner
		// is {0.5, 1}.
		CHECK(stage.camera->ScreenToWorld({30, 60}) == Vector2{0.5f, 1});
		CHECK_THROWS(Screen::SetSize(0, 60));
		if (mode == AppMode::Headless)
			continue;
		stage.DrawSquare({0, 0.5f, 0}, red);
		App::StepFrame(0.01f);
		CHECK(stage.PixelAt({0.4f, 0.9f}) == red);
		// The square reaches from y = 0 to 1, so a place just below it must be empty. A picture
		// drawn with the old size would miss one of the two places.
		CHECK(stage.PixelAt({0.4f, -0.1f}) == Color32(black));
	}
}

TEST_CASE("Drawing: a mesh refuses what it cannot hold, and never reads beyond its data") {
	Stage stage;
	Mesh &mesh = stage.MakeSquare({0, 0, 0}, 1, red);
	// Indices have 16 bits and reach 65536 vertices, so one more is refused. The cast chooses
	// between the overloads, which a bare nullptr cannot do.
	CHECK_THROWS(mesh.SetVertices(static_cast<const Vector3 *>(nullptr), 65537));
	CHECK_THROWS(mesh.SetUv(Mesh::uvChannels, nullptr, 0));
	// Layers are bits of a mask with 32 places, so 31 is the last one.
	CHECK_THROWS(Renderer::DrawMesh(mesh, stage.plain, 32, *stage.camera));
	// The square has the corners 0 to 3. An index of 4 must lead to no picture at all instead of a
	// read past the end.
	const std::uint16_t triangle[] = {0, 1, 4};
	mesh.SetIndices(triangle, 3);
	Renderer::DrawMesh(mesh, stage.plain, 0, *stage.camera);
	App::StepFrame(0.01f);
	CHECK(stage.PixelAt({0, 0}) == Color32(black));
}

TEST_CASE("Drawing: without a display a window says in one sentence what it needs") {
	std::vector<std::pair<std::string, std::string>> removed;
	for (const char *variable : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER"})
		if (const char *value = std::getenv(variable)) {
			// The value is copied into a string, because unsetenv may free what getenv points to.
			removed.emplace_back(variable, value);
			unsetenv(variable);
		}
	std::string text;
	try {
		App::Start(AppMode::Window);
	} catch (const std::exception &error) {
		text = error.what();
	}
	// Restored before the checks, so that later tests find the environment as it was.
	for (const auto &[variable, value] : removed)
		setenv(variable.c_str(), value.c_str(), 1);
	CHECK(text.find(App::Info().name + " needs a display (X11 or Wayland) to open its window") == 0);
	// The failed start must not leave a half-open window behind.
	CHECK(!Window::HasGl());
}
