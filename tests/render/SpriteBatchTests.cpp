/*
 * Tests SpriteBatch from the quads put in to what comes out. Most cases run headless and read the
 * meshes handed to the renderer; the last two draw offscreen and read pixels. The path is the same
 * throughout: quads are added with CenterSet or AtomicCenterSet, UpdateMeshes and Render pass them
 * on, and a frame is stepped before the result is read. Colour and user data set on the batch
 * apply to the quads added afterwards, until they are changed or cleared.
 */
#include "render/SpriteBatch.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/system/Screen.h"
#include "engine/system/Window.h"
#include "foundation/Errors.h"
#include "foundation/threads/FixedThreadRunner.h"
#include "render/BatchRectangle.h"
#include "render/BatchTextureAtlas.h"
#include "tests/engine/Headless.h"

#include <algorithm>
#include <optional>

using namespace tolvaren;

namespace {

// A batch with two atlases of 4 x 2 cells.
struct BatchTest : Headless {
	// Builds the batch in place and destroys any earlier one. If the constructor throws, the
	// optional stays empty, so a test has to call Make again before it uses the batch.
	SpriteBatch &Make(int initialMeshCount, int maxQuadCount, int userDataCount) {
		return batch.emplace(initialMeshCount, maxQuadCount, userDataCount, 5, camera, 3);
	}
	const std::vector<engine::Drawn> &Draw() {
		batch->UpdateMeshes();
		batch->Render();
		Frames(1);
		return engine::Renderer::Submitted();
	}

	// The order of these members matters: the materials point to the texture, the atlases are cut
	// from the materials, and the batch comes last so that it is destroyed before what it draws
	// with.
	engine::Texture texture{"", 64, 32, std::vector<Color32>(64 * 32), engine::Filter::Point};
	engine::Material firstMaterial{nullptr, &texture}, secondMaterial{nullptr, &texture};
	BatchTextureAtlas first{firstMaterial, 16}, second{secondMaterial, 16};
	engine::Camera &camera = Object("camera").Add<engine::Camera>();
	std::optional<SpriteBatch> batch;
};

} // namespace

TEST_CASE_FIXTURE(BatchTest, "SpriteBatch: a quad reaches the shaders with all that belongs to its corners") {
	Make(1, 100, 2);
	batch->SetColor32(255, 0, 0, 100);
	// Two numbers give all four corners the same pair; the eight of the next call give each corner
	// a pair of its own.
	batch->SetUserData(0, 5, 6);
	batch->SetUserData(1, {1, 2, 3, 4, 5, 6, 7, 8});
	batch->CenterSet(&first, 3, 10, 20, 7, 2, 4);
	BatchRectangle turned(0, 0, 2, 4);
	turned.Rotate(90, 0, 0);
	// Affects only the quad that follows: vertex 3 of the first quad is still red below, vertex 4
	// is white.
	batch->ClearColor();
	batch->CenterSet(&first, 4, turned, 8);

	const std::vector<engine::Drawn> &drawn = Draw();
	REQUIRE(drawn.size() == 1);
	CHECK(drawn[0].material == &firstMaterial);
	CHECK(drawn[0].camera == &camera);
	CHECK(drawn[0].layer == 3);
	const engine::Mesh &mesh = *drawn[0].mesh;
	REQUIRE(mesh.Positions().size() == 8);
	// The corners, clockwise from the bottom left.
	CHECK(std::vector(&mesh.Positions()[0], &mesh.Positions()[4]) ==
		std::vector<Vector3>{{9, 18, 7}, {9, 22, 7}, {11, 22, 7}, {11, 18, 7}});
	// The texture coordinates lie slightly inside the atlas cell.
	const Vector2 cell[] = {{0.75f, 0.5f}, {0.75f, 1}, {1, 1}, {1, 0.5f}}, middle{0.875f, 0.75f};
	for (int corner = 0; corner < 4; corner++) {
		CHECK(Distance(mesh.Uv(0)[corner], cell[corner]) < 0.001f);
		CHECK(Distance(mesh.Uv(0)[corner], middle) < Distance(cell[corner], middle));
	}
	// Channel 1 carries the centre of the quad, and channels 2 and 3 carry user data 0 and 1.
	CHECK(std::vector(&mesh.Uv(1)[0], &mesh.Uv(1)[4]) == std::vector<Vector2>(4, {10, 20}));
	CHECK(std::vector(&mesh.Uv(2)[0], &mesh.Uv(2)[4]) == std::vector<Vector2>(4, {5, 6}));
	CHECK(std::vector(&mesh.Uv(3)[0], &mesh.Uv(3)[4]) == std::vector<Vector2>{{1, 2}, {3, 4}, {5, 6}, {7, 8}});
	CHECK(mesh.Colors()[3] == Color32{255, 0, 0, 100});
	CHECK(mesh.Colors()[4] == Color32{255, 255, 255, 255});
	// Two triangles for each quad, with the second quad's indices shifted by its four vertices.
	CHECK(mesh.Indices() == std::vector<std::uint16_t>{0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7});
	// The turn to the left has moved the bottom left corner to the bottom right.
	CHECK(mesh.Positions()[4].x == doctest::Approx(2));
	CHECK(mesh.Positions()[4].y == doctest::Approx(-1));
	// Cell 4 begins the lower row, so the coordinates of its bottom left corner are (0, 0), and
	// that corner keeps them after the turn.
	CHECK(mesh.Uv(0)[4].Length() < 0.001f);

	// User data 1 is still set at this point, so the zeros below show that Clear resets it along
	// with the quads.
	batch->Clear();
	batch->CenterSet(&first, 0, 0, 0, 0, 1, 1);
	const engine::Mesh &fresh = *Draw().at(0).mesh;
	CHECK(fresh.Positions().size() == 4);
	CHECK(fresh.Colors()[0] == Color32{255, 255, 255, 255});
	CHECK(fresh.Uv(3)[2] == Vector2{0, 0});
}

TEST_CASE_FIXTURE(BatchTest, "SpriteBatch: quads of one material share meshes, in the order of their first use") {
	struct Case {
		const char *quads;                        // a letter for each quad: its atlas
		std::vector<std::pair<char, int>> meshes; // the atlas and the number of quads of each mesh
	};
	// A mesh holds three quads here. In "baaabab" the atlas b comes first and its three quads fill
	// one mesh; the four of a need two, with 3 and 1. A full mesh is followed directly by the next
	// one of the same atlas, as "bbabba" shows.
	for (const Case &entry : {Case{"", {}}, {"aba", {{'a', 2}, {'b', 1}}}, {"aaaa", {{'a', 3}, {'a', 1}}},
			 {"baaabab", {{'b', 3}, {'a', 3}, {'a', 1}}}, {"bbabba", {{'b', 3}, {'b', 1}, {'a', 2}}}}) {
		CAPTURE(entry.quads);
		// Made once and then reused, so the later cases also run on meshes left over from earlier
		// ones.
		if (!batch)
			Make(1, 3, 0);
		batch->Clear();
		for (const char *quad = entry.quads; *quad; quad++)
			batch->CenterSet(*quad == 'a' ? &first : &second, 0, 0, 0, 0, 1, 1);
		CHECK(batch->DrawCall() == static_cast<int>(entry.meshes.size()));
		// At least one mesh stays in reserve, even when nothing is drawn.
		CHECK(batch->MeshCount() > batch->DrawCall());
		std::vector<std::pair<char, int>> meshes;
		for (const engine::Drawn &drawn : Draw())
			meshes.emplace_back(
				drawn.material == &firstMaterial ? 'a' : 'b', static_cast<int>(drawn.mesh->Positions().size() / 4));
		CHECK(meshes == entry.meshes);
	}
}

TEST_CASE_FIXTURE(BatchTest, "SpriteBatch: what it cannot draw is refused and leaves no trace") {
	Make(1, 100, 1);
	// The atlas has 4 x 2 cells, so 7 is the last valid one.
	CHECK_THROWS_AS(batch->CenterSet(&first, 8, 0, 0, 0, 1, 1), OutOfRangeError);
	CHECK_THROWS_AS(batch->CenterSet(&first, -1, BatchRectangle(), 0), OutOfRangeError);
	CHECK_THROWS_AS(batch->AtomicCenterSet(&first, 8, 0, 0, 0, 1, 1, {}, {}), OutOfRangeError);
	CHECK_THROWS_AS(batch->CenterSet(nullptr, 0, 0, 0, 0, 1, 1), Error);
	// With room for one user data, index 0 is the only valid one.
	CHECK_THROWS_AS(batch->SetUserData(1, 0, 0), OutOfRangeError);
	// 16385 quads have 65540 vertices, more than the 65536 that 16-bit indices can tell apart;
	// 16384 would just fit.
	CHECK_THROWS_AS(Make(1, 16385, 0), OutOfRangeError);
	// The failed Make has destroyed the old batch. The new one gets nothing but a refused quad, so
	// an empty result shows that the refusal left no mesh behind.
	Make(1, 100, 1);
	CHECK_THROWS(batch->CenterSet(&first, 8, 0, 0, 0, 1, 1));
	CHECK(Draw().empty());
}

TEST_CASE_FIXTURE(BatchTest, "SpriteBatch: several threads add to it at once, each with its own colour and data") {
	Make(1, 16, 2);
	// 4000 quads at 16 to a mesh need at least 250 meshes, while the batch starts with one. It
	// therefore has to grow again and again while both threads add to it.
	constexpr int count = 2000;
	const auto add = [this](int thread) {
		const auto number = static_cast<float>(thread);
		// The thread's number goes into the centre's y, the red channel and user data 0, so each
		// vertex can be checked against itself later. User data 1 is left out and has to arrive as
		// zeros.
		const BatchUserData data[] = {{number, 0, number, 0, number, 0, number, 0}};
		for (int i = 0; i < count; i++)
			batch->AtomicCenterSet(i % 3 ? &first : &second, 0, static_cast<float>(i), number, 0, 1, 1,
				{static_cast<std::uint8_t>(thread), 0, 0, 255}, data);
	};
	// The runner's single thread works as number 1 while this one works as 0. Wait must come
	// before the batch is drawn, or quads could still be on their way.
	FixedThreadRunner worker(1, add, engine::ThreadPriority::Normal);
	worker.Run();
	add(0);
	worker.Wait();

	std::vector<Vector2> middles;
	for (const engine::Drawn &drawn : Draw())
		for (std::size_t vertex = 0; vertex < drawn.mesh->Positions().size(); vertex++) {
			const Vector2 middle = drawn.mesh->Uv(1)[vertex];
			if (vertex % 4 == 0)
				middles.push_back(middle);
			REQUIRE(drawn.mesh->Uv(2)[vertex] == Vector2{middle.y, 0});
			REQUIRE(drawn.mesh->Uv(3)[vertex] == Vector2{0, 0});
			REQUIRE(drawn.mesh->Colors()[vertex].r == static_cast<int>(middle.y));
		}
	// The threads mix in no fixed order, so the quads are sorted by thread and then by count.
	// Entry 2500 must then be (500, 1); a lost, doubled or torn quad breaks the sequence.
	std::ranges::sort(middles, {}, [](Vector2 middle) { return std::pair(middle.y, middle.x); });
	REQUIRE(middles.size() == 2 * count);
	for (int i = 0; i < 2 * count; i++)
		REQUIRE(middles[i] == Vector2{static_cast<float>(i % count), static_cast<float>(i / count)});
}

TEST_CASE("SpriteBatch: until there is light the world is bright, and a higher order lies on top") {
	engine::App::Start(engine::AppMode::Offscreen);
	engine::Screen::SetSize(8, 8);
	engine::Camera &camera = engine::Scenes::AddObject("camera").Add<engine::Camera>();
	// Steps a frame, then reads row 4, column 4 of the 8 x 8 screen.
	const auto middlePixel = [] {
		engine::App::StepFrame(0.02f);
		int width = 0, height = 0;
		return engine::Window::ReadPixels(width, height).at(4 * 8 + 4);
	};
	// All shaders of the world but light_sprite draw white as white.
	engine::Texture texture("", 16, 16, std::vector<Color32>(256, {255, 255, 255, 255}), engine::Filter::Point);
	for (const std::string name :
		{"Tolvaren/lit_cutout", "Tolvaren/lit_cutout_low", "Tolvaren/lit_tile", "Tolvaren/unlit_cutout",
			"Tolvaren/water_lit_cutout", "Tolvaren/light_obstacle", "Tolvaren/light_sprite"}) {
		CAPTURE(name);
		engine::Material material(engine::Shader::Find(name), &texture);
		const BatchTextureAtlas atlas(material, 16);
		SpriteBatch batch(1, 10, 1, 5, camera, 0);
		batch.SetUserData(0, 1, 1); // lets obstacles weaken a light
		batch.CenterSet(&atlas, 0, 0, 0, 5, 20, 20);
		batch.UpdateMeshes();
		batch.Render();
		const int darkest = name == "Tolvaren/light_sprite" ? 215 : 255; // a single light is dimmer than day
		const Color32 seen = middlePixel();
		CHECK(std::min({seen.r, seen.g, seen.b}) >= darkest);
	}

	engine::Material material(engine::Shader::Find("Tolvaren/lit_cutout"), &texture);
	const BatchTextureAtlas atlas(material, 16);
	SpriteBatch above(1, 10, 0, 5, camera, 0), below(1, 10, 0, 5, camera, 0);
	above.order = 1;
	above.SetColor32(255, 0, 0, 128);
	below.SetColor32(0, 255, 0, 128);
	// The upper batch is submitted first, so only its higher order can put it on top.
	for (SpriteBatch *batch : {&above, &below}) {
		batch->CenterSet(&atlas, 0, 0, 0, 5, 20, 20);
		batch->UpdateMeshes();
		batch->Render();
	}
	// Green at half strength gives about 128, and half-transparent red over it halves that to 64
	// while adding 128 of its own. The other way round, red would be 64 and green 128.
	const Color32 seen = middlePixel();
	CHECK(std::abs(seen.r - 128) <= 1);
	CHECK(std::abs(seen.g - 64) <= 1);
	CHECK(engine::App::CaughtErrors().empty());
	engine::App::End();
}

TEST_CASE("SpriteBatch: the steps of a picture are as drawn while it stands upright, and a slope when it lies aslant") {
	engine::App::Start(engine::AppMode::Offscreen);
	engine::Screen::SetSize(64, 64);
	engine::Camera &camera = engine::Scenes::AddObject("camera").Add<engine::Camera>();
	// The view is then 2 units high, so a 2 x 2 quad fills the square screen exactly.
	camera.orthographicSize = 1;
	// The first of two cells is white at the upper left, with a stepped edge.
	std::vector<Color32> pixels;
	// Row 0 has four white pixels, row 3 has one. Columns 4 to 7, the second cell, stay
	// transparent.
	for (int row = 0; row < 4; row++)
		for (int column = 0; column < 8; column++)
			pixels.push_back(row + column < 4 ? Color32(255, 255, 255, 255) : Color32(0, 0, 0, 0));
	engine::Texture texture("", 8, 4, pixels, engine::Filter::Point);
	engine::Material material(engine::Shader::Find("Tolvaren/lit_cutout"), &texture);
	const BatchTextureAtlas atlas(material, 4);
	SpriteBatch batch(1, 1, 0, 5, camera, 0);

	// Tells where the white ends in each row.
	const auto draw = [&](const BatchRectangle &place) {
		// The batch has room for one quad in a mesh, and clearing it lets each call start afresh.
		batch.Clear();
		batch.CenterSet(&atlas, 0, place, 5);
		batch.UpdateMeshes();
		batch.Render();
		engine::App::StepFrame(0.02f);
		int width = 0, height = 0;
		const std::vector<Color32> seen = engine::Window::ReadPixels(width, height);
		// Pixels are visited from left to right, so the last white one in a row sets its end; a
		// row without white keeps 0. Only full red counts, so half-blended pixels at the edge do
		// not.
		std::vector<int> ends(height);
		for (int i = 0; i < width * height; i++)
			if (seen[i].r == 255)
				ends[i / width] = i % width + 1;
		return ends;
	};
	BatchRectangle place(0, 0, 2, 2);
	const std::vector<int> upright = draw(place);
	// One picture pixel covers 16 screen pixels, so the ends are 64, 48, 32 and 16 for each 16
	// rows, without any smoothing.
	for (int y = 0; y < 64; y++)
		CHECK(upright[y] == 64 - y / 16 * 16);
	// At 45 degrees the stepped edge stands vertical. Steps of 16 pixels would show as teeth about
	// 11 deep, so a difference of one pixel at most over the middle rows means that they have
	// become a straight line.
	place.Rotate(45, 0, 0);
	const std::vector<int> aslant = draw(place);
	const auto [least, most] = std::minmax_element(aslant.begin() + 16, aslant.begin() + 48);
	CHECK(*most - *least <= 1);
	CHECK(engine::App::CaughtErrors().empty());
	engine::App::End();
}
