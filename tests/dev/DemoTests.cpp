/*
 * Builds the demo scene without a window, clicks an object, enters a text and lets 1000 frames
 * pass. Body positions taken before and after show that things move, stay within bounds and have
 * grown by one.
 */
#include "dev/Demo.h"
#include "engine/draw/TextMesh.h"
#include "engine/physics/Body.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Ui.h"
#include "tests/engine/Headless.h"

using namespace engine;

namespace {

std::vector<Vector2> BodyPlaces() {
	std::vector<Vector2> places;
	Scenes::ForEachObject([&places](SceneObject &object) {
		if (const Body *body = object.Get<Body>())
			places.push_back(body->Position());
		return false;
	});
	return places;
}

} // namespace

TEST_CASE("demo: all parts of the engine work together") {
	Headless engine;
	Scenes::Register("demo", BuildDemo);
	Scenes::Load("demo");
	engine.Frames(1);
	const std::vector<Vector2> before = BodyPlaces();
	Ui::Click(Scenes::Require("more"));
	Scenes::Require("words").Require<InputField>().SetText("Hello");
	// At 0.02 seconds a frame this is 20 seconds, long enough for a badly held body to leave the
	// walls.
	engine.Frames(1000);

	const std::vector<Vector2> after = BodyPlaces();
	CHECK(after.size() == before.size() + 1);
	CHECK(after[0] != before[0]);
	for (const Vector2 place : after) {
		CHECK(std::abs(place.x) < 11.5f); // within the walls
		// Heights are measured from 1, so y must lie between -3.5 and 5.5.
		CHECK(std::abs(place.y - 1) < 4.5f);
	}
	CHECK(Scenes::Require("speech").Require<TextMesh>().text == "Hello");
	Text::defaultFont = nullptr; // other tests expect none
}
