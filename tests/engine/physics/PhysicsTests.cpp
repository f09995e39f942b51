/*
 * Tests the physics from single queries and casts up to moving bodies, contacts and the objects
 * that show them. AddBox and AddBody set up tiles and bodies on two layers that collide with each
 * other, and ContactCounter records what a body is told. Bodies move in fixed steps, which
 * App::StepFixed runs one at a time, while Headless::Frames runs whole frames with any number of
 * steps. Random tests use fixed seeds, so a failure can be repeated.
 */
#include "tests/engine/Headless.h"

#include "engine/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TurnedBox.h"

#include <cmath>
#include <random>

using namespace engine;

namespace {

constexpr int bodyLayer = 1, tileLayer = 2;
constexpr std::uint32_t bodyMask = 1u << bodyLayer, tileMask = 1u << tileLayer;

// Makes an object with a box, by default a tile of one unit. It also lets bodies and tiles
// collide, so a test needs no set-up of its own; a pair of other layers has to be allowed
// separately.
BoxCollider &AddBox(
	Headless &engine, Vector2 position, Vector2 size = {1, 1}, int layer = tileLayer, float degrees = 0) {
	Physics::LetCollide(bodyLayer, tileLayer);
	SceneObject &object = engine.Object("box");
	object.SetPosition({position.x, position.y});
	object.SetRotation(degrees);
	object.SetLayer(layer);
	BoxCollider &box = object.Add<BoxCollider>();
	box.SetSize(size);
	return box;
}

// Makes a body that cannot turn, so its box stays upright and the expected places can be worked
// out from half its size.
Body &AddBody(Headless &engine, Vector2 position, Vector2 size = {0.2f, 0.6f}) {
	BoxCollider &box = AddBox(engine, position, size, bodyLayer);
	Body &body = box.Object().Add<Body>();
	body.SetFreezeRotation(true);
	return body;
}

struct ContactCounter : Component {
	int begun = 0, ended = 0;
	bool destroysItself = false;
	void OnContactBegin(const Contact &contact) override {
		// The contact is told from the receiver's side: `own` must be this object's collider, not
		// the other one.
		CHECK(&contact.own->Object() == &Object());
		begun++;
		// Counted before destroying, so the test can still read the number afterwards.
		if (destroysItself)
			Scenes::Destroy(Object());
	}
	void OnContactEnd(const Contact &) override { ended++; }
};

// The circle reaches 0.1 around the point, so a point just outside a box still finds it.
bool Finds(Vector2 point, std::uint32_t mask = tileMask) {
	return Physics::OverlapCircle(point, 0.1f, mask) != nullptr;
}

} // namespace

TEST_CASE("physics: queries see every move and every switch at once") {
	Headless engine;
	BoxCollider &box = AddBox(engine, {0, 0});
	SceneObject &object = box.Object();
	CHECK(Finds({0, 0}));
	object.SetPosition({5, 5});
	CHECK(!Finds({0, 0}));
	CHECK(Finds({5, 5}));
	box.SetOffset({2, 0});
	// The box now reaches to 5 + 2 + 0.5 = 7.5, and the circle around 7.55 reaches back to 7.45.
	// With a width of 0.2 the box ends at 7.1, out of reach.
	CHECK(Finds({7.55f, 5}));
	box.SetSize({0.2f, 0.2f});
	CHECK(!Finds({7.55f, 5}));
	object.SetLayer(11);
	CHECK(!Finds({7, 5}));
	CHECK(Finds({7, 5}, Physics::allLayers));
	box.SetEnabled(false);
	CHECK(!Finds({7, 5}, Physics::allLayers));
	box.SetEnabled(true);
	object.SetActive(false);
	CHECK(!Finds({7, 5}, Physics::allLayers));
	object.SetActive(true);
	SceneObject &parent = engine.Object("parent");
	object.SetParent(&parent);
	parent.SetPosition({100, 0});
	// The middle of the box was at {7, 5}, and the parent adds 100. Turned by 90 degrees about the
	// parent, {7, 5} becomes {-5, 7}, which gives {95, 7} below.
	CHECK(Finds({107, 5}, Physics::allLayers));
	parent.SetRotation(90);
	CHECK(Finds({95, 7}, Physics::allLayers));
	Scenes::Destroy(object);
	CHECK(!Finds({95, 7}, Physics::allLayers));
}

TEST_CASE("physics: touching counts, results come in order of creation, casts by distance") {
	Headless engine;
	// Created first although it is farther away, so the order of creation and the order by
	// distance differ.
	BoxCollider &far = AddBox(engine, {3, 0});
	BoxCollider &near = AddBox(engine, {1, 0});
	// The vector starts with an entry to show that a query replaces old contents and does not add
	// to them.
	std::vector<BoxCollider *> found{nullptr};
	// The box spans x from 1.5 to 2.5 and so only touches both neighbours. At a width of 0.99 it
	// misses each by 0.005.
	CHECK(Physics::OverlapBox({2, 0}, {1, 1}, 0, tileMask, found) == 2);
	CHECK(found == std::vector<BoxCollider *>{&far, &near});
	CHECK(Physics::OverlapBox({2, 0}, {0.99f, 1}, 0, tileMask) == nullptr);
	// Turned by 90 degrees, the box is just 0.1 wide and reaches neither neighbour.
	CHECK(Physics::OverlapBox({2, 0}, {1, 0.1f}, 90, tileMask) == nullptr);
	CHECK(Physics::OverlapCircle({2, 0}, 0.5f, tileMask, found) == 2);

	std::vector<Hit> hits;
	// The direction has a length of 5 but only its way counts; 10 is the distance. The circle
	// starts at -1 and its edge meets the face at 0.5 after 1.5 - 0.25 = 1.25, a fraction of
	// 0.125.
	CHECK(Physics::CircleCast({-1, 0}, 0.25f, {5, 0}, 10, tileMask, hits) == 2);
	CHECK(hits[0].collider == &near);
	CHECK(hits[0].distance == 1.25f);
	CHECK(hits[0].fraction == 0.125f);
	CHECK(hits[0].point == Vector2{0.5f, 0});
	CHECK(hits[0].normal == Vector2{-1, 0});
	CHECK(hits[1].collider == &far);

	const Hit line = Physics::LineCast({5, 0.2f}, {0, 0.2f}, tileMask);
	CHECK(line.collider == &far);
	CHECK(line.point == Vector2{3.5f, 0.2f});
	CHECK(!Physics::LineCast({5, 2}, {0, 2}, tileMask));
}

TEST_CASE("physics: a cast that starts inside finds each box once, with a point to push from") {
	Headless engine;
	BoxCollider &deep = AddBox(engine, {0, 0}, {2, 2});
	BoxCollider &beside = AddBox(engine, {1.5f, 0});
	std::vector<Hit> hits;
	for (const Vector2 direction : {Vector2{0, 0}, Vector2{1, 0}}) {
		// The moving box spans x from -0.1 to 1.1 and overlaps both boxes at the start. Its middle
		// lies inside `deep`, whose point is then its own middle. It lies outside `beside`, whose
		// point is the nearest one on its edge. A cast without direction or distance must give the
		// same answers.
		CHECK(Physics::BoxCast({0.5f, 0}, {1.2f, 0.25f}, 0, direction, direction.x * 3, tileMask, hits) == 2);
		CHECK(hits[0].collider == &deep);
		CHECK(hits[0].point == Vector2{0, 0});
		CHECK(hits[1].collider == &beside);
		CHECK(hits[1].point == Vector2{1, 0});
		CHECK(hits[1].distance == 0);
		CHECK(hits[1].fraction == 0);
	}
}

TEST_CASE("physics: casts of any shape stop where a small step further overlaps") {
	std::mt19937 random(7);
	const auto any = [&](float min, float max) { return std::uniform_real_distribution<float>(min, max)(random); };
	int met = 0, grazed = 0;
	for (int i = 0; i < 4000; i++) {
		const TurnedBox box({any(-3, 3), any(-3, 3)}, {any(0.1f, 4), any(0.1f, 4)}, any(-180, 180));
		const TurnedBox moving({any(-9, 9), any(-9, 9)}, {any(0.05f, 6), any(0.05f, 0.5f)}, any(-180, 180));
		const Vector2 direction = DirectionOf(any(-180, 180));
		const float radius = any(0, 2);
		// Compares a computed hit with overlap tests along the way. An overlap at any sampled
		// place demands a hit. A hit in turn must have no overlap 0.01 before it, unless it is
		// right at the start, and nearly always one 0.0005 after it.
		const auto check = [&](std::optional<float> at, auto overlapsAt) {
			bool overlaps = false; // anywhere on the way
			for (float way = 0; way <= 12 && !overlaps; way += 0.05f)
				overlaps = overlapsAt(way);
			if (overlaps)
				REQUIRE(at.has_value());
			if (!at)
				return;
			met++;
			// The inner parentheses are needed, since doctest cannot take an expression with ||
			// apart.
			REQUIRE((*at < 0.01f || !overlapsAt(*at - 0.01f)));
			// A shape that only brushes a corner may be free again so soon, so this is counted and
			// not refused.
			grazed += !overlapsAt(*at + 0.0005f);
		};
		// Pairs that overlap from the start have no first meeting, so they are left out.
		if (!box.Overlaps(moving))
			check(box.Meet(moving, direction, 12), [&](float way) {
				TurnedBox moved = moving;
				moved.center += direction * way;
				return box.Overlaps(moved);
			});
		if (!box.Overlaps(moving.center, radius))
			check(box.Meet(moving.center, radius, direction, 12),
				[&](float way) { return box.Overlaps(moving.center + direction * way, radius); });
	}
	// Guards against a test that passes because hardly anything met. Grazes must stay below 2
	// percent.
	CHECK(met > 500);
	CHECK(grazed < met / 50);
}

TEST_CASE("physics: a wall stops the fastest body and reports it") {
	Headless engine;
	for (int i = -10; i < 10; i++)
		AddBox(engine, {static_cast<float>(i), 0});
	Body &fast = AddBody(engine, {0, 5.3f});
	// At 100 units a second a step of 0.02 seconds covers 2 units, twice the height of a tile, so
	// a body that was only moved and then tested could jump across the wall.
	fast.SetVelocity({0, -100});
	ContactCounter &counter = fast.Object().Add<ContactCounter>();
	engine.Frames(10);
	// Half a tile and half a body: 0.5 + 0.3.
	CHECK(fast.Position().y == doctest::Approx(0.8f).epsilon(0.03));
	CHECK(fast.IsTouching(tileMask));
	CHECK(!fast.IsTouching(1u << 16));
	CHECK(counter.begun >= 1);

	fast.SetPosition({0, 5});
	engine.Frames(1);
	CHECK(!fast.IsTouching(Physics::allLayers));
	// Leaving by SetPosition ends contacts as well, and each begin must have its end.
	CHECK(counter.ended == counter.begun);

	fast.Object().SetLayer(3); // collides with nothing
	fast.SetVelocity({0, -100});
	engine.Frames(10);
	CHECK(fast.Position().y < -5);
}

TEST_CASE("physics: a body pressed against a row of tiles slides along without catching on the seams") {
	for (const float size : {0.2f, 0.9f})
		for (const Vector2 velocity : {Vector2{0.5f, -0.5f}, Vector2{1, -10}, Vector2{3.3f, -3.3f}, Vector2{5, -1}}) {
			CAPTURE(size);
			CAPTURE(velocity.x);
			Headless engine;
			for (int i = -5; i < 5; i++)
				AddBox(engine, {static_cast<float>(i), 0});
			// Starts 0.02 above the tiles, whose upper side is at 0.5.
			Body &body = AddBody(engine, {-4, 0.52f + size / 2}, {size, size});
			// As many steps as the way from x = -4 to 0 takes without friction: at 0.5 units a
			// second, 4 / 0.5 / 0.02 = 400.
			const int steps = static_cast<int>(4 / velocity.x / Clock::fixedStep);
			for (int i = 0; i < steps; i++) {
				// Set anew in each step, because the tiles take away the downward part. This keeps
				// the body pressed against them.
				body.SetVelocity(velocity);
				App::StepFixed();
			}
			CHECK(body.Position().x == doctest::Approx(0).epsilon(0.1));
		}
}

TEST_CASE("physics: nothing leaves a closed room at any speed") {
	Headless engine;
	for (int i = -4; i <= 4; i++)
		for (const Vector2 place : {Vector2(i, -4), Vector2(i, 4), Vector2(-4, i), Vector2(4, i)})
			AddBox(engine, place);
	AddBox(engine, {2, 1});
	std::mt19937 random(3);
	std::uniform_real_distribution<float> any(0, 1);
	std::vector<Body *> bodies;
	for (int i = 0; i < 100; i++) {
		bodies.push_back(&AddBody(engine, {0, 0}, {0.05f + any(random), 0.05f + any(random)}));
		// Every other body may turn, as a turning box can push its own corners into a wall.
		bodies.back()->SetFreezeRotation(i % 2);
	}
	for (int step = 0; step < 500; step++)
		for (Body *body : bodies) {
			if (step % 7 == 0)
				body->SetVelocity(Rotate({100 * any(random), 0}, 360 * any(random)));
			// One step is run after all bodies had their turn. The check below sees the other
			// bodies as the step before left them.
			if (body == bodies.back())
				App::StepFixed();
			REQUIRE(std::max(std::abs(body->Position().x), std::abs(body->Position().y)) < 3.5f);
		}
}

TEST_CASE("physics: MoveTo arrives in one step unless a wall stops it; far away it jumps") {
	Headless engine;
	AddBox(engine, {0, 0});
	Body &body = AddBody(engine, {-1.5f, 0});
	BoxCollider &box = body.Object().Require<BoxCollider>();
	CompositeCollider &composite = body.Object().Add<CompositeCollider>();
	body.SetVelocity({0, 1});
	body.MoveTo({-1.1f, 0.3f});
	// MoveTo only notes the goal; the next fixed step goes there.
	CHECK(body.Position() == Vector2{-1.5f, 0});
	App::StepFixed();
	CHECK(body.Position() == Vector2{-1.1f, 0.3f});
	// The move replaces the velocity for that one step, so y ends at exactly 0.3, and the old
	// velocity is back afterwards.
	CHECK(body.Velocity() == Vector2{0, 1});
	body.SetVelocity({0, 0});

	body.MoveTo({0.2f, 0.3f});
	App::StepFixed();
	// The tile begins at -0.5 and the body is 0.1 wide on each side of its middle, so it stops at
	// -0.6.
	CHECK(body.Position().x == doctest::Approx(-0.6f).epsilon(0.05));
	// One of the two colliders is off in each round, the composite first. The body then passes the
	// tile in either case, but queries find its box only while the box itself is on.
	for (const bool byComposite : {true, false}) {
		body.SetPosition({-1, 0});
		composite.SetEnabled(!byComposite);
		box.SetEnabled(byComposite);
		CHECK((Physics::OverlapCircle({-1, 0}, 0.1f, bodyMask) != nullptr) == byComposite);
		body.MoveTo({0.2f, 0});
		App::StepFixed();
		CHECK(body.Position() == Vector2{0.2f, 0});
	}
	body.MoveTo({50, 0});
	App::StepFixed();
	CHECK(body.Position() == Vector2{50, 0});
	CHECK_THROWS(body.SetVelocity({NAN, 0}));
	CHECK_THROWS(body.Object().SetPosition({0, INFINITY}));
	// The refused values must not have reached the world, so one more step has to work.
	App::StepFixed();
}

TEST_CASE("physics: an object shows its body between the last two steps, and stands still in a pause") {
	Headless engine;
	Body &body = AddBody(engine, {0, 0});
	SceneObject &object = body.Object();
	body.SetVelocity({50, 0});
	// 0.03 seconds hold one step of 0.02, and half a step is left over. The body is at 50 * 0.02 =
	// 1, and the object is shown halfway there.
	engine.Frames(1, 0.03f);
	CHECK(body.Position().x == doctest::Approx(1));
	CHECK(object.Position().x == doctest::Approx(0.5f));
	object.SetPosition({object.Position().Plane(), 7}); // changes only the depth
	// The object's shown place of 0.5 must not be written back to the body when only the depth
	// changes.
	CHECK(body.Position().x == doctest::Approx(1));

	Clock::SetScale(0);
	// With the clock stopped the object catches up with its body and then stays, whatever the
	// length of the next frame.
	engine.Frames(1);
	CHECK(object.Position().x == doctest::Approx(1));
	engine.Frames(1, 0.005f);
	CHECK(object.Position().x == doctest::Approx(1));

	// A real move of the object takes the body along, and the other way round. The depth of 7
	// belongs to the object alone and survives.
	object.SetPosition({9, 9, 7});
	CHECK(body.Position() == Vector2{9, 9});
	body.SetPosition({3, 3});
	CHECK(object.Position() == Vector3{3, 3, 7});
	CHECK(body.Velocity() == Vector2{50, 0});
}

TEST_CASE("physics: a body that may turn takes its object and its box along") {
	Headless engine;
	AddBox(engine, {0, 0});
	// The bar spans x from 0.3 to 1.1, but the tile ends at 0.5. Only its left end lands, so it
	// has to tip over.
	Body &body = AddBody(engine, {0.7f, 1}, {0.8f, 0.1f});
	body.SetFreezeRotation(false);
	for (int i = 0; i < 50; i++) {
		body.SetVelocity({0, -2});
		App::StepFixed();
	}
	CHECK(std::abs(body.Rotation()) > 10);
	CHECK(body.Object().Rotation() == body.Rotation());
	// A place just inside the end of the turned bar, 0.39 of 0.4 from its middle. The query finds
	// it only if the box has turned too.
	const Vector2 end = body.Position() + Rotate({0.39f, 0}, body.Rotation());
	CHECK(Physics::OverlapCircle(end, 0.01f, bodyMask) != nullptr);
}

TEST_CASE("physics: drag lets a thrown thing stop where it should") {
	Headless engine;
	Body &body = AddBody(engine, {0, 0}, {0.25f, 0.25f});
	body.Object().SetLayer(12);
	body.SetDrag(2);
	body.AddImpulse({5, 0});
	engine.Frames(300);
	// Drag takes away speed in proportion to it, so the whole way is speed / drag = 5 / 2.
	CHECK(body.Position().x == doctest::Approx(2.5f).epsilon(0.03));
}

TEST_CASE("physics: a collider of any size and place is found, and ends no program") {
	// Runs from a box without any width to sizes and offsets where floats are far apart: at 1e7
	// neighbours differ by a whole unit. Each must still give a box that a query finds.
	for (const float size : {0.0f, 1e-9f, 0.02f, 1e9f, 1e20f})
		for (const float offset : {0.0f, 1e7f, 1e20f}) {
			CAPTURE(size);
			CAPTURE(offset);
			Headless engine;
			Body &body = AddBody(engine, {0, 0}, {size, 1});
			BoxCollider &box = body.Object().Require<BoxCollider>();
			box.SetOffset({offset, 0});
			body.SetVelocity({1, 0});
			engine.Frames(1);
			CHECK(Physics::OverlapCircle({offset, 0}, 1, bodyMask) == &box);
		}
}

TEST_CASE("physics: a contact handler may destroy its object") {
	Headless engine;
	AddBox(engine, {0, 0});
	AddBox(engine, {0, 1});
	// The body flies at the seam of two tiles and is tall enough to hit both in one step. The
	// first contact destroys the object, so the second must not be reported.
	Body &body = AddBody(engine, {-2, 0.5f}, {0.6f, 0.6f});
	ContactCounter &counter = body.Object().Add<ContactCounter>();
	counter.destroysItself = true;
	const Handle<ContactCounter> handle = counter;
	int begun = 0;
	body.SetVelocity({100, 0});
	// The handle turns empty once its object is destroyed, which ends the loop.
	for (int i = 0; i < 5 && handle; i++) {
		App::StepFixed(); // does not free destroyed objects
		begun = counter.begun;
	}
	CHECK(begun == 1);
	CHECK(!handle);
	// Whole frames free the destroyed object, and the physics has to go on without it.
	engine.Frames(2);
}
