/*
 * A host and two guests play 4 visits of 750 steps with random controls while Mischief disturbs
 * the world. Then the host's description is compared with a replay for each guest, and its tiles
 * with those of the saved and loaded game. One guest stays throughout, the other leaves and
 * returns after each visit.
 */
#include "components/ChestWorldComponent.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "tests/Play.h"
#include "tests/chaos/DescribeWorld.h"
#include "tests/chaos/Mischief.h"
#include "tests/chaos/RandomPlayer.h"

#include <doctest/doctest.h>

using namespace tolvaren;

// tools/evening does the same with real guests and for longer.
TEST_CASE("chaos: random players do everything at once, and guests and the file still agree with the host") {
	Play play({.mode = hosting, .naturalSpawning = true, .hud = true});
	Play::Guest &stayer = play.FirstGuest();
	Play::Guest *visitor = &play.SeatGuest();
	{
		// The block ends Mischief, which listens to this world's players, before the replays and
		// the load below.
		Mischief mischief(play.GetWorld(), 1);
		RandomPlayer host(2), first(3), second(4);
		for (int visit = 0; visit < 4; visit++) {
			for (int step = 0; step < 750; step++) {
				mischief.Act();
				play.controls = host.Act(play.Player());
				stayer.controls = first.Act(stayer.Player());
				visitor->controls = second.Act(visitor->Player());
				play.Steps();
			}
			play.GetWorld().Save();
			visitor = &play.Leave(*visitor).Steps().SeatGuest(visitor->guid);
		}
		// Without these checks, agreement could merely mean that little had happened.
		CHECK(mischief.usedItems.size() > 10);
		CHECK(mischief.crafts > 0);
		CHECK(mischief.creatures > 0);
		CHECK(mischief.heroChanges > 0);
	}
	play.controls = {};
	stayer.controls = visitor->controls = Controls{};
	// Closes all chests, because loading does that too.
	auto &chests = play.GetWorld().GetComponent<ChestWorldComponent>();
	for (const auto &player : play.GetWorld().Players().GetPlayers()) {
		const Vector2Int cell = chests.GetPlayerChestSlotPosition(player->id);
		chests.CloseChest(cell.x, cell.y, player->id);
	}
	// Taken before the first replay, because DescribeWorld reads whichever world is World::Main at
	// the time.
	const std::string tiles = play.Steps().Digest().tiles, host = DescribeWorld();
	for (const Play::Guest *guest : {&stayer, visitor}) {
		play.ReplayAsGuest(*guest);
		CHECK(DescribeWorld() == host);
	}
	CHECK(play.SaveAndLoad().tiles == tiles);
}
