/*
 * Checks the clock of a world: its speed, pauses, the hours of the day, and what guests, saves and
 * repairs make of it. A Play makes 50 steps a second, and each moves the clock by 0.02 seconds
 * times timeSpeed.
 */
#include "tests/Play.h"

#include "io/TagWorldSave.h"
#include "world/WorldTime.h"

#include <doctest/doctest.h>

#include <cmath>

using namespace tolvaren;

TEST_CASE("clock: runs at its speed, stands in a pause, and is the same for a guest and after loading") {
	Play play({.mode = hosting});
	WorldTime &time = play.GetWorld().Time();
	time.second = 3 * 86400 + 10;
	time.effectSecond = 0;
	time.timeSpeed = 144;
	play.Seconds(1);
	CHECK(time.daySecond == doctest::Approx(154));
	// The effects run at timeSpeed / 72, so at 144 they go through two seconds in one.
	CHECK(time.effectSecond == doctest::Approx(2));
	CHECK(time.effectDeltaTime == doctest::Approx(0.04));
	const double second = time.second;
	play.GetWorld().isPaused = true;
	play.Steps(5);
	CHECK(time.second == second);
	CHECK(time.effectDeltaTime == 0);

	play.ReplayAsGuest();
	play.Steps(5);
	// Asks the main world again, because the reference above belongs to the host's world and not
	// to the replayed one. The pause has come along, or five steps would have moved the clock.
	CHECK(World::MainTime().second == second);
	CHECK(World::MainTime().daySecond == doctest::Approx(154));
	CHECK_THROWS(play.Hand(ClientActions::TimeSync, double{NAN}, 0.02f, 0.0).Steps());

	play.SaveAndLoad();
	// The speed has been saved too: at 72 the two steps would add only 2.88 seconds.
	CHECK(World::MainTime().second - second == doctest::Approx(2 * 2.88)); // two players join, each in a step of 2.88 s
}

TEST_CASE("clock: the day lasts from five to nineteen") {
	Play play;
	WorldTime &time = play.GetWorld().Time();
	// 18000 is 5 * 3600 and 68400 is 19 * 3600; the first second belongs to the day and the last
	// to the night.
	for (const auto &[second, isDay] : {std::pair{17999.99, false}, {18000, true}, {68399.99, true}, {68400, false}}) {
		time.daySecond = second;
		CHECK(time.IsDay() == isDay);
	}
}

TEST_CASE("clock: a repair keeps the time if it is a number, and resets the speed") {
	Play play;
	const auto repaired = [&play](auto second) {
		TagWorldSave save;
		save.PlaceHolder("world_time_second", second);
		save.PlaceHolder("world_time_speed", 5.f);
		save.SerializeAll();
		WorldTime(play.GetWorld()).OnFixing(save);
		// Needed a second time so that the values below are read as the repair has left them.
		save.SerializeAll();
		CHECK(save.GetDeserializeCompound<float>("world_time_speed") == 72);
		return save.GetDeserializeCompound<double>("world_time_second");
	};
	CHECK(repaired(900000.5) == 900000.5);
	// A number of another type is converted, while infinity and text fall back to 21600, six
	// o'clock.
	CHECK(repaired(30000.f) == 30000);
	CHECK(repaired(double{INFINITY}) == 21600);
	CHECK(repaired(std::string("noon")) == 21600);
}
