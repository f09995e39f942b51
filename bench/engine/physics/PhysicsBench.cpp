// The load of a full world: 500 bodies among 200 tile boxes, and a thousand queries of each kind.
#include "bench/Bench.h"
#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scenes.h"

#include <box2d/box2d.h>

#include <random>

namespace {

using namespace engine;

constexpr float worldHalf = 12;
// The yardstick for the queries. The step is compared with bare Box2D instead.
constexpr double frameMs = 1000.0 / 60;

// Shared by tiles, bodies and queries. Its fixed seed repeats the layout as long as the order of
// the draws stays the same.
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

// Bodies wander like creatures: each keeps its direction for a second, even against a wall.
Vector2 WayOf(std::size_t body, int step) {
	// Both contenders steer by this, so their bodies get the same velocities. The integer division
	// holds the angle for 50 steps: body 3 at step 120 heads for 2 * 100 + 3 * 37 = 311 degrees.
	return Rotate({3, 0}, static_cast<float>(step / 50) * 100 + static_cast<float>(body) * 37);
}

// Builds the same tiles and bodies directly in Box2D and times the same 300 steps, so that the
// ratio shows what the engine adds. Sizes, layers and frozen rotation must match the benchmark
// below, or the comparison means little.
double TimeBareBox2D(const std::vector<Vector2> &tiles, const std::vector<Vector2> &places) {
	b2World world({0, 0});
	// Bodies pushed against a wall could otherwise fall asleep and make the steps cheaper.
	world.SetAllowSleeping(false);
	b2PolygonShape shape;
	b2FixtureDef fixture;
	// CreateFixture clones the shape, so this one can be resized and used again for the bodies.
	fixture.shape = &shape;
	fixture.friction = 0;
	fixture.density = 1;
	fixture.filter.categoryBits = 1;
	fixture.filter.maskBits = 2;
	// Takes half of each side: this is a tile of 1 x 1, and the 0.1 and 0.3 below make a body of
	// 0.2 x 0.6.
	shape.SetAsBox(0.5f, 0.5f);
	b2BodyDef definition;
	for (const Vector2 tile : tiles) {
		definition.position = {tile.x, tile.y};
		world.CreateBody(&definition)->CreateFixture(&fixture);
	}
	// Tiles have category 1 and look for 2; after the swap bodies have 2 and look for 1. Bodies
	// thus hit tiles but pass through each other.
	std::swap(fixture.filter.categoryBits, fixture.filter.maskBits);
	shape.SetAsBox(0.1f, 0.3f);
	definition.type = b2_dynamicBody;
	definition.fixedRotation = true;
	std::vector<b2Body *> bodies;
	for (const Vector2 place : places) {
		definition.position = {place.x, place.y};
		bodies.push_back(world.CreateBody(&definition));
		bodies.back()->CreateFixture(&fixture);
	}
	int steps = 0;
	return bench::BestOf(300, [&] {
		for (std::size_t i = 0; i < bodies.size(); i++) {
			// Set anew before every step, since a contact changes the velocity.
			const Vector2 way = WayOf(i, steps);
			bodies[i]->SetLinearVelocity({way.x, way.y});
		}
		steps++;
		world.Step(Clock::fixedStep, 8, 3);
	});
}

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
		// Bodies are on layer 9 and tiles on layer 10, the pair that the bare world's filters let
		// collide.
		Physics::LetCollide(9, 10);
		// Kept in lists, so that TimeBareBox2D can start from the same places.
		std::vector<Vector2> tiles(200), places(500);
		for (Vector2 &tile : tiles) {
			const Vector2 place = AnyPlace();
			tile = {std::nearbyint(place.x), std::nearbyint(place.y)};
			AddBox(tile, {1, 1}, 10);
		}
		std::vector<Body *> bodies;
		for (Vector2 &place : places) {
			place = AnyPlace();
			bodies.push_back(&AddBox(place, {0.2f, 0.6f}, 9).Object().Add<Body>());
			bodies.back()->SetFreezeRotation(true);
		}
		// An untimed step, so that the first work on the new objects stays out of the figures.
		App::StepFrame(Clock::fixedStep);

		int steps = 0;
		const double step = bench::BestOf(300, [&] {
			for (std::size_t i = 0; i < bodies.size(); i++)
				bodies[i]->SetVelocity(WayOf(i, steps));
			steps++;
			App::StepFixed();
		});
		// The bare world is built from the starting places, not from where the engine's bodies
		// have wandered.
		bench::Report("step, 500 bodies, 200 tiles", step, "bare Box2D", TimeBareBox2D(tiles, places));

		constexpr std::uint32_t all = Physics::allLayers;
		// Reused from query to query, which spares building a vector for each call. The queries
		// meet the bodies where the 300 steps have left them.
		std::vector<BoxCollider *> found;
		std::vector<Hit> hits;
		MeasureQueries("1000 x any in circle 0.5", [&](Vector2 place) { Physics::OverlapCircle(place, 0.5f, all); });
		MeasureQueries("1000 x all in circle 2", [&](Vector2 place) { Physics::OverlapCircle(place, 2, all, found); });
		MeasureQueries("1000 x all in turned box 3 x 0.5", [&](Vector2 place) {
			Physics::OverlapBox(place, {3, 0.5f}, 30, all, found);
		});
		// {6, 5} is about 7.8 long, hence the "8". The casts below take it as a direction, with
		// the length apart.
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
