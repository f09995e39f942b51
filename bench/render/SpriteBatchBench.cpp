// Adding quads to a sprite batch against copying the same number of bytes.
#include "bench/Bench.h"
#include "engine/App.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "render/BatchTextureAtlas.h"
#include "render/SpriteBatch.h"

#include <vector>

namespace bench {

namespace {

constexpr int width = 50, height = 40; // of the area that the quads cover

// As many bytes as the four vertices of a quad in a sprite batch.
struct QuadBytes {
	char bytes[4 * (sizeof(engine::Vector3) + 2 * sizeof(engine::Vector2) + sizeof(engine::Color32))];
};

// Milliseconds for a thousand frames.
template<class Call> double TimeFrames(Call &&call) {
	return 100 * BestOf(200, [&call] {
		for (int i = 0; i < 10; i++)
			call();
	});
}

void MeasureAdding() {
	engine::App::Start(engine::AppMode::Headless);
	tolvaren::SpriteBatch batch(20, 500, 0, 5, engine::Scenes::AddObject("camera").Add<engine::Camera>(), 0);
	engine::Texture texture("", 64, 64, std::vector<engine::Color32>(64 * 64), engine::Filter::Point);
	engine::Material first(nullptr, &texture), second(nullptr, &texture);
	const tolvaren::BatchTextureAtlas floor(first, 16), block(second, 16);

	const auto add = [&batch](const tolvaren::BatchTextureAtlas &below, const tolvaren::BatchTextureAtlas &above) {
		batch.Clear();
		for (int y = 0; y < height; y++)
			for (int x = 0; x < width; x++) {
				const auto placeX = static_cast<float>(x), placeY = static_cast<float>(y);
				batch.CenterSet(&below, x & 15, placeX, placeY, 20, 1, 1);
				batch.CenterSet(&above, y & 15, placeX, placeY, 19, 1, 1);
			}
	};
	const std::vector<QuadBytes> from(width * height * 2);
	std::vector<QuadBytes> to(from.size());
	const double copying = TimeFrames([&from, &to] {
		for (std::size_t i = 0; i < from.size(); i++) {
			to.data()[i] = from.data()[i];
			asm volatile("" : : : "memory"); // keeps the compiler from copying all quads at once
		}
	});
	Report("one material", TimeFrames([&] { add(floor, floor); }), "copying their bytes, one by one", copying, 3);
	Report("two materials in turns", TimeFrames([&] { add(floor, block); }), "copying their bytes, one by one", copying,
		3);
	engine::App::End();
}

const Benchmark adding{"adding 4000 quads to a sprite batch, 1000 times", MeasureAdding};

} // namespace

} // namespace bench
