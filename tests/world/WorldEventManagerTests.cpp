/*
 * Checks the life of a world event on the host, for guests and in a save. Requests to create or
 * remove one are only queued, and the next step carries them out and tells the guests. The case
 * runs from its top once for each subcase, so both start from the same running event.
 */
#include "tests/Play.h"

#include "model/world/WorldEventContent.h"
#include "world/WorldEventManager.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Looked up anew at each call, because a replay or a load puts another world in place of the main
// one.
WorldEventManager &RunningEvents() {
	return World::Main().Events();
}

} // namespace

TEST_CASE("world events: one of a kind runs, from the next step to the end of the one in which it is removed") {
	Play play({.mode = hosting});
	const std::uint16_t rain = WorldEventContent::GetID("rain");
	const Play::Guest &early = play.FirstGuest();
	RunningEvents().ServerRemoveWorldEvent(rain);
	play.Steps();

	const WorldEvent *first = RunningEvents().ServerQueueCreateWorldEvent(rain);
	RunningEvents().ServerQueueCreateWorldEvent(rain);
	CHECK(!RunningEvents().HasWorldEvent(rain));
	play.Steps();
	// The second request made no new event: the pointer is still that of the first, and guests get
	// an override message in place of a second add.
	CHECK(RunningEvents().TryGetWorldEvent(rain) == first);
	CHECK(early.Received(ClientActions::AddWorldEvent).size() == 1);
	CHECK(early.Received(ClientActions::SameWorldEventOverride).size() == 1);

	SUBCASE("it ends for all") {
		RunningEvents().ServerRemoveWorldEvent(rain);
		RunningEvents().ServerRemoveWorldEvent(rain);
		play.Steps();
		CHECK(!RunningEvents().HasWorldEvent(rain));
		CHECK(early.Received(ClientActions::RemoveWorldEvent).size() == 1);
		play.ReplayAsGuest(early);
		CHECK(!RunningEvents().HasWorldEvent(rain));
		// The main world is now the guest's, where the server call creates nothing and returns
		// null.
		CHECK(!RunningEvents().ServerQueueCreateWorldEvent(rain));
		// The two messages differ only for an event that is not there: the optional one is
		// ignored, the other is an error.
		CHECK_NOTHROW(play.Hand(ClientActions::SyncWorldEventOptional, rain).Steps());
		CHECK_THROWS(play.Hand(ClientActions::SyncWorldEvent, rain).Steps());
	}
	SUBCASE("guests have it, however late they come, and so has the file") {
		const Play::Guest &late = play.SeatGuest();
		for (const Play::Guest *guest : {&early, &late}) {
			play.ReplayAsGuest(*guest);
			CHECK(RunningEvents().HasWorldEvent(rain));
		}
		play.SaveAndLoad();
		CHECK(RunningEvents().HasWorldEvent(rain));
	}
}
