// The load of a full world: 500 bodies among 200 tile boxes, and a thousand queries of each kind.
#include "bench/Bench.h"
#include "engine/App.h"
#include "engine/Body.h"
#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Physics.h"
#include "engine/Scenes.h"

#include <random>

namespace {

using namespace engine;

// Places lie in a square of 24 x 24 around the origin.
constexpr float worldHalf = 12;
constexpr double frameMs = 1000.0 / 60;

// The fixed seed repeats the same layout in each run. Tiles, bodies and queries draw from it in
// turn, so one more draw anywhere shifts the places that follow.
std::mt19937 random{1};

Vector2 AnyPlace() {
	std::uniform_real_distribution<float> place(-worldHalf, worldHalf);
	const float x = place(random);
	return {x, place(random)};
}

BoxCollider &AddBox(Vector2 place, Vector2 size, int layer) {
	SceneObject &object = Scenes::AddObject("box");
	object.SetPosition({place.x, place.y});
	object.SetLayer(layer);
	BoxCollider &box = object.Add<BoxCollider>();
	box.SetSize(size);
	return box;
}

// Draws its places before the clock starts. The figure is for the whole thousand, from the fastest
// of 20 rounds.
template<class Query> void MeasureQueries(const char *name, Query &&query) {
	std::vector<Vector2> places(1000);
	for (Vector2 &place : places)
		place = AnyPlace();
	const double ms = bench::BestOf(20, [&] {
		for (const Vector2 place : places)
			query(place);
	});
	bench::Report(name, ms, "a frame", frameMs);
}

const bench::Benchmark physics{
	"physics", [] {
		App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = ""});
		Scenes::Register("bench", [](SceneObject &) {});
		App::Start(AppMode::Headless, "bench");
		for (int i = 0; i < 200; i++) {
			const Vector2 place = AnyPlace();
			// Rounded to whole numbers, so tiles line up on a grid and two may share a cell.
			AddBox({std::nearbyint(place.x), std::nearbyint(place.y)}, {1, 1}, 10);
		}
		std::vector<Body *> bodies;
		for (int i = 0; i < 500; i++) {
			bodies.push_back(&AddBox(AnyPlace(), {0.2f, 0.6f}, 9).Object().Add<Body>());
			bodies.back()->SetFreezeRotation(true);
		}
		// An untimed step, so that the first work on the new objects does not count.
		App::StepFrame(Clock::fixedStep);

		int steps = 0;
		const double step = bench::BestOf(300, [&] {
			// They wander as creatures do: each goes its way for a second, also against a wall.
			const float turn = static_cast<float>(steps++ / 50) * 100;
			// The division above is of integers, so the angle holds for 50 steps and then jumps by
			// 100 degrees. Body 3 at step 120 heads for 2 * 100 + 3 * 37 = 311 degrees.
			for (std::size_t i = 0; i < bodies.size(); i++)
				bodies[i]->SetVelocity(Rotate({3, 0}, turn + static_cast<float>(i) * 37));
			App::StepFixed();
		});
		bench::Report("step, 500 bodies, 200 tiles", step, "a fixed step", Clock::fixedStep * 1000.0);

		constexpr std::uint32_t all = Physics::allLayers;
		// Shared by the queries below, so that the vectors need not be built anew for each call.
		std::vector<BoxCollider *> found;
		std::vector<Hit> hits;
		MeasureQueries("1000 x any in circle 0.5", [&](Vector2 place) { Physics::OverlapCircle(place, 0.5f, all); });
		MeasureQueries("1000 x all in circle 2", [&](Vector2 place) { Physics::OverlapCircle(place, 2, all, found); });
		MeasureQueries("1000 x all in turned box 3 x 0.5", [&](Vector2 place) {
			Physics::OverlapBox(place, {3, 0.5f}, 30, all, found);
		});
		// {6, 5} is about 7.8 long, the "8" of the name. The casts below use it as a direction and
		// give the length separately.
		MeasureQueries("1000 x line of 8", [&](Vector2 place) {
			Physics::LineCast(place, place + Vector2{6, 5}, all);
		});
		MeasureQueries("1000 x circle cast of 8", [&](Vector2 place) {
			Physics::CircleCast(place, 0.25f, {6, 5}, 8, all, hits);
		});
		MeasureQueries("1000 x box cast of 8", [&](Vector2 place) {
			Physics::BoxCast(place, {0.5f, 0.25f}, 30, {6, 5}, 8, all, hits);
		});
		App::End();
	}};

} // namespace
