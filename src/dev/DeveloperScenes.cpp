/*
 * Registers six small scenes, each of which tries one way of drawing: sprite batches, a line
 * followed cell by cell, two threads that fill one batch, a noise texture and a mesh made by hand.
 * RegisterDeveloperScene stores a builder under a name; when run, it makes a camera and then one
 * child with the test component. Tests with a batch create it in OnStart, because it needs the
 * main camera. In each frame they clear it, add their squares and call Show, in this order.
 */
#include "dev/DeveloperScenes.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Input.h"
#include "foundation/Noise2D.h"
#include "foundation/Vector2Int.h"
#include "foundation/threads/FixedThreadRunner.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"

#include <cmath>
#include <optional>

namespace tolvaren {

namespace {

// Adds a square of one unit centred on (x, y). The atlas is looked up on the first call and shared
// by all later ones.
void AddSquare(SpriteBatch &batch, int x, int y) {
	static const BatchTextureAtlas &white =
		PictureAssets::LoadTextureAtlas("s_white_square", 4, engine::Shader::Find("Tolvaren/unlit_cutout"));
	batch.CenterSet(&white, 0, static_cast<float>(x), static_cast<float>(y), 0, 1, 1);
}

// The meshes have to take up the squares of this frame before they are drawn.
void Show(SpriteBatch &batch) {
	batch.UpdateMeshes();
	batch.Render();
}

class BatcherTest : public engine::Component {
public:
	void OnStart() override {
		batch.emplace(20, 200, 0, 20, *engine::Camera::Main(), 0);
		batch2.emplace(20, 200, 0, 20, *engine::Camera::Main(), 0);
	}
	void OnFrame() override {
		batch->Clear();
		batch2->Clear();
		// Calls alternate between the batches, so both are being filled at the same time. One gets
		// rows 0 and 2, the other rows 1 and 3, with 160 squares each.
		for (int i = 0; i < 120; i++) {
			AddSquare(*batch2, i, 1);
			AddSquare(*batch, i, 0);
		}
		for (int j = 0; j < 40; j++) {
			AddSquare(*batch2, j, 3);
			AddSquare(*batch, j, 2);
		}
		Show(*batch);
		Show(*batch2);
	}

private:
	std::optional<SpriteBatch> batch, batch2;
};

// Shows the cells on the line from the camera's centre to the pointer. The arrow keys move the camera.
class DDATest : public engine::Component {
public:
	void OnStart() override { batch.emplace(20, 200, 0, 20, *engine::Camera::Main(), 0); }
	void OnFrame() override {
		const engine::Camera &camera = *engine::Camera::Main();
		fromPosition = camera.Object().Position().Plane();
		toPosition = camera.ScreenToWorld(engine::Input::MousePosition());
		// Comes before the drawing, since it sets the cells and the ends of the green and blue
		// lines.
		FindPositions();
		batch->Clear();
		for (const Vector2Int cell : positions)
			AddSquare(*batch, cell.x, cell.y);
		Show(*batch);
		// Red is the whole line. Green ends where it first enters another column, blue where it
		// first enters another row.
		engine::Renderer::DrawLine(fromPosition, toPosition, {1, 0, 0});
		engine::Renderer::DrawLine(fromPosition, toPositionX, {0, 1, 0});
		engine::Renderer::DrawLine(fromPosition, toPositionY, {0, 0, 1});
	}
	void OnFixedStep() override {
		engine::SceneObject &camera = engine::Camera::Main()->Object();
		// Moves by a fixed amount per fixed step, so the speed does not depend on the frame rate.
		camera.SetPosition(
			camera.Position() + Vector3{engine::Input::Axis("Horizontal"), engine::Input::Axis("Vertical")} * 0.1f);
	}

private:
	// Cells are centred on whole numbers: 0.4 belongs to cell 0 and -0.6 to cell -1. Halves go to
	// the even neighbour in the default rounding mode, so 0.5 gives 0 and 1.5 gives 2.
	static Vector2Int CellAt(Vector2 place) {
		return {static_cast<int>(std::nearbyint(place.x)), static_cast<int>(std::nearbyint(place.y))};
	}

	// Walks from cell to cell, crossing whichever border the line reaches first, and keeps both
	// end cells. From (0, 0) to (2, 1), distanceX starts at 0.56 and distanceY at 1.12, so x steps
	// first. Then distanceX is 1.68 and y steps; now the row is that of the end, and x steps
	// again. The cells are (0, 0), (1, 0), (1, 1) and (2, 1).
	void FindPositions() {
		const Vector2 direction = (toPosition - fromPosition).Normalized();
		const Vector2Int end = CellAt(toPosition);
		Vector2Int cell = CellAt(fromPosition);
		// Equal coordinates give -1, which has no effect: start and end then share that column or
		// row, and the walk does not step along it.
		const int stepX = toPosition.x > fromPosition.x ? 1 : -1, stepY = toPosition.y > fromPosition.y ? 1 : -1;

		// lengthX and lengthY: the length of line that crosses one column or row. distanceX and distanceY: its length
		// from the start to the next column or row.
		const float lengthX = std::hypot(1.f, direction.y / direction.x);
		// A horizontal line divides by zero here and gets an infinite length. The check for the
		// end's row below keeps the walk in its row.
		const float lengthY = std::hypot(1.f, direction.x / direction.y);
		// The bracket is the way along x to the border of the cell. From x = 0.2 in cell 0 it is
		// 0.5 - 0.2 = 0.3 going right and 0.5 + 0.2 = 0.7 going left.
		float distanceX = lengthX * (0.5f + static_cast<float>(stepX) * (static_cast<float>(cell.x) - fromPosition.x));
		float distanceY = lengthY * (0.5f + static_cast<float>(stepY) * (static_cast<float>(cell.y) - fromPosition.y));
		// A line that never reaches another column ends at its start here, as zero times an
		// infinite distance would not be a number.
		toPositionX = direction.x == 0 ? fromPosition : fromPosition + direction * distanceX;
		toPositionY = direction.y == 0 ? fromPosition : fromPosition + direction * distanceY;

		positions = {cell};
		// Both distances are measured from the start of the line, so they can be compared
		// directly; each step adds one full length to the one it used. Equal end cells leave just
		// the first.
		while (cell != end) {
			// Checks for the end's row and column, so that a rounding error at a corner does not lead past the end.
			if (cell.y == end.y || (cell.x != end.x && distanceY > distanceX)) {
				cell.x += stepX;
				distanceX += lengthX;
			} else {
				cell.y += stepY;
				distanceY += lengthY;
			}
			positions.push_back(cell);
		}
	}

	Vector2 toPosition, fromPosition;
	Vector2 toPositionY, toPositionX; // where the line reaches the next row and the next column
	std::optional<SpriteBatch> batch;
	std::vector<Vector2Int> positions;
};

// Fills one batch from two threads.
class DrawTesttttr : public engine::Component {
public:
	void OnStart() override { batch.emplace(20, 200, 0, 20, *engine::Camera::Main(), 0); }
	void OnFrame() override {
		batch->Clear();
		// The worker adds the red row while this thread adds the white one, both through
		// AtomicCenterSet. Wait has to come before Show, so that the meshes are not built while
		// squares are still being added.
		threadRunner.Run();
		DrawRow(0, {255, 255, 255, 255});
		threadRunner.Wait();
		Show(*batch);
	}
	void OnDisable() override { threadRunner.Stop(); }

private:
	void DrawRow(int y, Color32 color) {
		for (int i = 0; i < 100; i++)
			batch->AtomicCenterSet(&atlas, 0, static_cast<float>(i), static_cast<float>(y), 0, 1, 1, color, {});
	}

	const BatchTextureAtlas &atlas = PictureAssets::LoadTextureAtlas(
		"Content/Tile/Blocks/s_grass_block", 16, engine::Shader::Find("Tolvaren/light_obstacle"));
	std::optional<SpriteBatch> batch;
	// Declared last, and so destroyed first, because its function uses the batch and the atlas of
	// this object.
	FixedThreadRunner threadRunner{[this] { DrawRow(1, {255, 0, 0, 255}); }, engine::ThreadPriority::Normal};
};

// Shows the noise of world generation.
class NoiseTesting : public engine::Component {
public:
	void OnStart() override {
		static constexpr int size = 512;
		std::vector<Color32> pixels;
		// The first row of pixels takes the highest y, 511, and the last takes 0. White marks
		// noise below 0.5.
		for (int row = 0; row < size; row++)
			for (int x = 0; x < size; x++)
				pixels.push_back(noise.Get(static_cast<float>(x), static_cast<float>(size - 1 - row)) < 0.5f
						? engine::white
						: engine::black);
		noiseTexture.emplace("noise", size, size, std::move(pixels), engine::Filter::Point);
		// The material starts without a texture, since the noise is only computed here.
		material.mainTexture = &*noiseTexture;

		const engine::Vertex corners[] = {{{-0.5f, -0.5f}, engine::white, {0, 0}},
			{{-0.5f, 0.5f}, engine::white, {0, 1}}, {{0.5f, 0.5f}, engine::white, {1, 1}},
			{{0.5f, -0.5f}, engine::white, {1, 0}}};
		const std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
		square.SetVertices(corners, 4);
		square.SetIndices(triangles, 6);
		// The renderer gets pointers to members of this component, which must therefore live as
		// long as the renderer uses them.
		engine::MeshRenderer &meshRenderer = Object().Add<engine::MeshRenderer>();
		meshRenderer.mesh = &square;
		meshRenderer.material = &material;
	}

private:
	Noise2D noise{.seed = 12, .frequency = 0.002f};
	std::optional<engine::Texture> noiseTexture;
	engine::Material material{engine::Shader::Find("Tolvaren/unlit_cutout"), nullptr};
	engine::Mesh square;
};

// Draws two squares that meet at (1, 1) from a single mesh. That corner is listed twice, because
// each square needs its own texture coordinates there.
class UnsafeMeshTesting : public engine::Component {
public:
	void OnCreate() override {
		constexpr Color32 blue{0, 0, 255, 255}, red{255, 0, 0, 255}, white{255, 255, 255, 255}, black{0, 0, 0, 255};
		const engine::Vertex vertex[] = {{{0, 0}, blue, {0, 0}}, {{0, 1}, red, {0, 1}}, {{1, 1}, white, {1, 1}},
			{{1, 0}, black, {1, 0}}, {{1, 1}, white, {0, 0}}, {{1, 2}, red, {0, 1}}, {{2, 2}, white, {1, 1}},
			{{2, 1}, black, {1, 0}}};
		const std::uint16_t indices[] = {0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7};
		mesh.SetVertices(vertex, 8);
		mesh.SetIndices(indices, 12);
	}
	void OnFrame() override { engine::Renderer::DrawMesh(mesh, material, 0, *engine::Camera::Main()); }

private:
	engine::Mesh mesh;
	engine::Material material{engine::Shader::Find("Tolvaren/unlit_cutout"), nullptr};
};

// Draws more squares than one mesh of the batch holds.
class UnsafeSpriteBatchTesting : public engine::Component {
public:
	void OnStart() override { batch.emplace(10, 1000, 0, 10, *engine::Camera::Main(), 0); }
	void OnFrame() override {
		batch->Clear();
		// AddSquare passes no colour, so this is set before the squares are added.
		batch->SetColor32(0, 255, 0, 255);
		for (int e = 0; e < 50; e++)
			for (int i = 0; i < 50; i++)
				AddSquare(*batch, e, i);
		Show(*batch);
	}

private:
	std::optional<SpriteBatch> batch;
};

// `middle` and `halfHeight` are chosen to show the whole scene in a 16:9 window.
template<class Test> void RegisterDeveloperScene(const char *name, Vector2 middle, float halfHeight) {
	// Captures the pointer `name`, not its text, so the name must outlive the registration, as a
	// string literal does. The camera is made before the test, which asks for the main camera.
	engine::Scenes::Register(name, [=](engine::SceneObject &root) {
		engine::SceneObject &camera = root.AddChild("camera");
		camera.SetPosition({middle, -10});
		engine::Camera &view = camera.Add<engine::Camera>();
		view.orthographicSize = halfHeight;
		view.background = {0.2f, 0.22f, 0.27f};
		root.AddChild(name).Add<Test>();
	});
}

} // namespace

void RegisterDeveloperScenes() {
	// Columns 0 to 119 have their middle at 59.5 and need a half width of 60; a half height of 35
	// gives 62.2 at 16:9.
	RegisterDeveloperScene<BatcherTest>("BatcherTest", {59.5f, 1.5f}, 35);
	RegisterDeveloperScene<DDATest>("DDATest", {}, 6.75f);
	RegisterDeveloperScene<DrawTesttttr>("DrawTesttttr", {49.5f, 0.5f}, 29);
	RegisterDeveloperScene<NoiseTesting>("NoiseTesting", {}, 0.55f);
	RegisterDeveloperScene<UnsafeMeshTesting>("UnsafeMeshTesting", {1, 1}, 1.5f);
	RegisterDeveloperScene<UnsafeSpriteBatchTesting>("UnsafeSpriteBatchTesting", {24.5f, 24.5f}, 27);
}

} // namespace tolvaren
