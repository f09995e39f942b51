/*
 * Puts elves through talks and trades, both as the local player and with raw requests handed to
 * the host in a guest's name. A test spawns a still elf, finds its interface node by
 * `persistGuid`, and reads or rewrites the offers there. A talk has to be open, and answer 1 given
 * in it, before a trade counts. Tests that unload or reload the elf keep its guid rather than a
 * reference, and look the node up again.
 */
#include "entities/WorldEntity.h"
#include "io/TagCompound.h"
#include "model/actors/CallerWorld.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/PlayerInventory.h"

#include "tests/villages/Hamlet.h"

#include <doctest/doctest.h>

#include <set>

using namespace tolvaren;

namespace {

// The widths count: `ask` passes values on with their own types, and the request read back below
// starts with an unsigned short and a byte.
constexpr std::uint16_t interfaceId = 7;
constexpr std::uint8_t askClose = 0, askTrade = 1, askAnswer = 2;

// An offer of five berries for two coins, which can be bought four times.
EntityTradeItem BerriesForCoins() {
	return {"berry_sell", {4, 4, 360, 0}, {{ItemData::Create("garuda_coin"), 2}}, {ItemData::Create("berry"), 5}};
}

std::vector<std::string> TiersOf(const EntityUserInterfaceNode &node) {
	return node.aditionalData->GetDeserialize<std::vector<std::string>>("tier");
}

} // namespace

TEST_CASE("elves: each draws sayings and wares of its job, and more when a boss has fallen") {
	Hamlet play({.mode = hosting});
	const auto early = play.Elf({65, 64});
	const EntityUserInterfaceNode &node = play.NodeOf(*early);
	const std::size_t offers = node.entityTrades.size(), sayings = node.entityInteractions.size();
	CHECK((offers >= 2 && offers <= 3 && sayings >= 9 && sayings <= 11));

	play.GetWorld().Entities().RegisterDefeatedEntity("desert_rogue");
	// These taps open the talk, end it and open it again, so a tier that was added at each opening
	// would be listed twice.
	for (int tap = 0; tap < 3; tap++)
		play.Tap(early->position);
	CHECK(TiersOf(node) == std::vector<std::string>{"default", "desert_rogue"});
	CHECK(node.entityTrades.size() == offers + 1);

	play.GetWorld().Entities().RegisterDefeatedEntity("didedodez");
	std::set<std::string> allOffers, allSayings;
	for (int count = 0; count < 240; count++) {
		const auto elf = play.Elf({70, 70}, static_cast<ElfEntityJob>(1 + count % 3));
		const EntityUserInterfaceNode &drawn = play.NodeOf(*elf);
		std::set<std::string> items;
		for (const EntityTradeItem &trade : drawn.entityTrades) {
			allOffers.insert(trade.type);
			// Cutting at the last underscore turns "berry_sell" into "berry", so an elf that both
			// sold and bought berries would fail here.
			REQUIRE(items.insert(trade.type.substr(0, trade.type.rfind('_'))).second);
			const ItemData coins = trade.type.ends_with("_sell") ? trade.cost.at(0).itemData : trade.result.itemData;
			REQUIRE(coins.GetItem().idName == "garuda_coin");
		}
		for (const EntityInteractDialog &dialog : drawn.entityInteractions)
			if (dialog.content.HasTranslation())
				allSayings.insert(dialog.type);
		REQUIRE_FALSE(IInteractableEntity::Of(drawn).MasterGetInterfaceTitle(drawn).name.starts_with("tolvaren"));
		elf->Destroy();
	}
	CHECK(allOffers.size() == 53);
	CHECK(allSayings.size() == 89);
	const Digest host = play.Steps(2).Digest();
	CHECK(play.ReplayAsGuest() == host);
}

TEST_CASE("elves: a stock comes back with the time") {
	// All start from time 0 with a maximum of 5 and are restocked at 1000. With a cooldown of 360
	// two have come back by then: 2 becomes 4, and the time moves only to 720, so the remaining
	// 280 count towards the next. A stock that is full takes the present time instead. A cooldown
	// of 0 brings nothing back, and one of 1e-30 gives a quotient far beyond an int, which must
	// still end at 5.
	const struct {
		int left;
		float cooldown;
		int leftThen;
		double since;
	} cases[] = {
		{2, 360, 4, 720}, {3, 360, 5, 1000}, {5, 360, 5, 1000}, {2, 1001, 2, 0}, {2, 0, 2, 0}, {2, 1e-30f, 5, 1000}};
	for (const auto &[left, cooldown, leftThen, since] : cases) {
		EntityTradeStock stock{left, 5, cooldown, 0};
		stock.Restock(1000);
		CHECK(stock.currentAvalaibleBought == leftThen);
		CHECK(stock.currentBoughtUpdatedTime == since);
	}
}

TEST_CASE("elves: one who was left behind for a while has sold no less") {
	Hamlet play({.width = 256, .height = 64});
	play.Teleport({20, 32}).Steps(2);
	const Guid guid = play.Elf({24, 32})->persistGuid;
	play.Interfaces().TryGetInterfaceNode(guid)->entityTrades.at(0).stock.currentAvalaibleBought = 1;
	play.Teleport({240, 32}).Steps(2);
	// Makes sure that the elf was really unloaded; otherwise the stock would be unchanged without
	// having been kept.
	REQUIRE(play.Entities("elf").empty());
	play.Teleport({20, 32}).Steps(3);
	REQUIRE(play.Entities("elf").size() == 1);
	CHECK(play.Interfaces().TryGetInterfaceNode(guid)->entityTrades.at(0).stock.currentAvalaibleBought == 1);
}

TEST_CASE("elves: a price by tag takes any items that have it, also after a save") {
	Hamlet play;
	const Guid guid = play.Elf({65, 64})->persistGuid;
	EntityTradeItem offer = BerriesForCoins();
	offer.cost.push_back({.itemData = {}, .count = 3, .useTag = true, .tag = "stone"});
	play.Interfaces().TryGetInterfaceNode(guid)->entityTrades = {offer};
	play.SaveAndLoad();

	play.Give("garuda_coin", 20).Give("stone_floor", 4).Give("stone_block", 3).Steps(2);
	REQUIRE(play.Interfaces().ServerOpenInterface(play.Player(), guid));
	play.Interfaces().AnswerLocal(1);
	// Four deals are asked for, but the 7 stones pay for only two at 3 each. That takes 4 coins
	// and 6 stones, and as there are 4 floors and 3 blocks, the second deal must mix both kinds.
	play.Interfaces().TradeLocal(0, 4);
	CHECK(play.Count("berry") == 10);
	CHECK(play.Count("garuda_coin") == 16);
	CHECK(play.Count("stone_floor") + play.Count("stone_block") == 1);
}

TEST_CASE("elves: a save with an offer that cannot be is refused") {
	Hamlet play({.width = 64});
	EntityTradeItem &offer = play.NodeOf(*play.Elf({33, 32})).entityTrades.at(0);
	SUBCASE("for nothing") {
		offer.cost.at(0).count = 0;
	}
	SUBCASE("of more than a stack can count") {
		offer.result.count = 1 << 20;
	}
	SUBCASE("of no item") {
		offer.result.itemData.id = 60000;
	}
	// Writing does not check offers, so this stays outside of the expected throw: the refusal has
	// to come from the load.
	const std::vector<std::uint8_t> bytes = play.SavedBytes();
	CHECK_THROWS_WITH(play.Load(bytes), doctest::Contains("An offer cannot have item"));
}

TEST_CASE("elves: what ends a talk") {
	Hamlet play;
	const auto elf = play.Elf({65, 64});
	const Guid guid = elf->persistGuid;
	int closings = 0, expected = 1;
	const Subscription closed = play.Interfaces().onClose.Listen([&] { closings++; });
	play.Tap(elf->position);
	REQUIRE(play.Interfaces().ServerGetPlayerInteracting(guid) == play.Player().id);

	SUBCASE("a second tap") {
		play.Tap(elf->position);
	}
	SUBCASE("walking off") {
		play.Teleport({61, 64});
	}
	SUBCASE("a hit") {
		elf->Damage({.damage = 1}, {}, {}, CallerWorld::empty);
	}
	SUBCASE("its death") {
		elf->Kill(CallerWorld::empty);
		play.Steps();
		CHECK_FALSE(play.Interfaces().TryGetInterfaceNode(guid));
	}
	SUBCASE("another elf, for which the window stays") {
		const auto other = play.Elf({63, 64});
		play.Tap(other->position);
		CHECK(play.Interfaces().GetLocalTalk()->guid == other->persistGuid);
		// The window passes to the other elf without `onClose`, yet the first elf must be released
		// like in the other cases.
		expected = 0;
	}
	play.Steps(2);
	CHECK_FALSE(play.Interfaces().ServerGetPlayerInteracting(guid));
	CHECK_FALSE(elf->interactingPlayerId);
	CHECK(closings == expected);
}

TEST_CASE("elves: a guest talks and trades, and nobody else can meanwhile") {
	Hamlet play({.mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	const auto elf = play.Elf(guest.Player().GetPosition() + Vector2{1, 0});
	const Guid guid = elf->persistGuid;
	EntityUserInterfaceNode &node = play.NodeOf(*elf);
	// The offer registered next goes to the end, so the present count is its index. Requests carry
	// it as a 32-bit integer, hence the cast.
	const auto offer = static_cast<std::int32_t>(node.entityTrades.size());
	play.Interfaces().RegisterTradeItem(node, BerriesForCoins());
	IInventory &bag = guest.Player().inventory;
	bag.AddItem(ItemData::Create("garuda_coin"), 7, true);
	const auto ask = [&](auto... values) {
		play.Hand(guest, ServerActions::ComponentSync, interfaceId, values...).Steps();
	};
	const auto berries = [&] { return bag.GetItemCount(Play::ItemId("berry")); };

	ask(askAnswer, guid, 9); // before the talk has begun
	ask(askTrade, Guid::New(), 0, 1);
	elf->ServerOnInteract(guest.Player());
	CHECK_FALSE(play.Interfaces().ServerOpenInterface(play.Player(), guid));
	ask(askTrade, guid, offer, 1); // the shop is not open yet
	ask(askAnswer, guid, 0);
	ask(askAnswer, guid, 1);
	ask(askTrade, guid, 99, 1);
	ask(askTrade, guid, offer, -1);
	// Nothing asked so far may yield berries: the trades named an unknown elf, came before the
	// shop was open, or had an index or a count that cannot be. None costs the guest its seat
	// either, as is checked below.
	CHECK(berries() == 0);

	ask(askTrade, guid, offer, 10);
	// Of the ten deals asked for, 7 coins pay for three, which leaves one coin.
	CHECK(berries() == 15);
	CHECK(bag.GetItemCount(Play::ItemId("garuda_coin")) == 1);
	bag.AddItem(ItemData::Create("garuda_coin"), 20, true);
	ask(askTrade, guid, offer, 10);
	// There are coins enough now, but three of the four in stock are gone, so only one deal is
	// left.
	CHECK(berries() == 20);
	REQUIRE_FALSE(guest.disconnected);

	SUBCASE("it sees the same, and asks in the same words") {
		const Digest host = play.Digest();
		CHECK(play.ReplayAsGuest() == host);
		REQUIRE(play.Interfaces().GetLocalTalk());
		CHECK(play.Interfaces().GetLocalTalk()->isTrading);
		play.Interfaces().TradeLocal(2, 3);
		play.Interfaces().CloseLocalInterface();
		std::vector<Message> sent = play.SentToHost(ServerActions::ComponentSync);
		REQUIRE(sent.size() == 2);
		// `&&` works from left to right, which keeps the reads in the order in which the fields
		// were written.
		CHECK((sent[0].ReadUShort() == interfaceId && sent[0].ReadByte() == askTrade && sent[0].ReadGuid() == guid &&
			sent[0].ReadInt() == 2 && sent[0].ReadInt() == 3));
		CHECK_FALSE(play.Interfaces().GetLocalTalk());
	}
	SUBCASE("it closes the window") {
		ask(askClose, guid);
		CHECK_FALSE(elf->interactingPlayerId);
	}
	SUBCASE("an answer that there is not costs its seat") {
		ask(askAnswer, guid, 2);
		CHECK(guest.disconnected);
		play.Leave(guest).Steps(2);
		CHECK_FALSE(play.Interfaces().ServerGetPlayerInteracting(guid));
	}
}
