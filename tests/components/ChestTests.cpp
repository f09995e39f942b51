/*
 * Plays with chests in a small world and checks their slots, lid texture, window events and
 * messages. Most tests put one chest beside the player, then change it by taps, direct calls or
 * hand-made messages. For multiplayer, the host's digest is taken first and compared with a replay
 * of what a guest received; after a replay, play shows the guest's copy of the world, so host
 * values must be read before it.
 */
#include "components/ChestWorldComponent.h"
#include "foundation/Vector3Int.h"
#include "io/DataContainer.h"
#include "io/TagWorldSave.h"
#include "model/items/Item.h"
#include "model/items/LootTable.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerMovement.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"

#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

constexpr Vector2Int box{65, 64}; // beside the player
// Leads the hand-made ComponentSync messages, where it selects the component that reads the rest.
constexpr std::uint16_t chestComponentId = 0;

ChestWorldComponent &ChestsOf(const Play &play) {
	return play.GetWorld().GetComponent<ChestWorldComponent>();
}

ItemInfo SlotOfBox(const Play &play, int slot) {
	return ChestsOf(play).ReadChestItems(box.x, box.y)[slot];
}

// The lid is a texture of the object tile, so a cell whose chest is gone also reads as closed.
bool LidIsOpen(const Play &play, Vector2Int cell = box) {
	return play.GetWorld().GetTileTextureIDUnchecked(cell.x, cell.y, WorldTilemap::OBJECT_INDEX) == 1;
}

// Writes the window's events into one string, so a test checks their order along with their
// content. The listeners hold this object's address, so it must not be copied or moved. The text
// is declared before the subscriptions and therefore outlives them.
struct WindowLog {
	std::string text;
	Subscription open, close, slot;

	explicit WindowLog(ChestWorldComponent &chests)
		: open(chests.onOpen.Listen([this, &chests] {
			  // Closing from here leaves no "close;" in the log, so moving straight to another
			  // chest logs only "open 40;".
			  chests.CloseLocalChest(); // as the bag does before it shows the next chest
			  text += "open " + std::to_string(chests.GetLocalSlots().size()) + ";";
		  })),
		  close(chests.onClose.Listen([this] { text += "close;"; })),
		  slot(chests.onSlotChanged.Listen([this](int index, bool catchEye) {
			  // The exclamation mark stands for catchEye.
			  text += "slot " + std::to_string(index) + (catchEye ? "!;" : ";");
		  })) {}

	// Empties the log, so each check sees only what happened since the one before.
	std::string Take() { return std::exchange(text, {}); }
};

} // namespace

TEST_CASE("Chests: fill stacks first, keep their items, and break only when empty") {
	Play play({.mode = hosting});
	play.Place("wooden_chest", box);
	const ItemData wood = ItemData::Create("wood");
	const std::int16_t full = wood.GetItem().maxStack;
	ChestsOf(play).SetChestItem(box.x, box.y, {wood, 20}, 39);
	// Slot 39 holds 20 and takes full - 20 of the new pieces. Of the remaining full + 10, slot 0
	// takes a full stack and slot 1 the last 10, so nothing is handed back.
	CHECK(ChestsOf(play).AddChestItem(box.x, box.y, wood, 2 * full - 10) == 0);
	CHECK(SlotOfBox(play, 39).count == full);
	CHECK(SlotOfBox(play, 0).count == full);
	CHECK(SlotOfBox(play, 1).count == 10);
	// No chest stands at (1, 1), so all 5 pieces come back.
	CHECK(ChestsOf(play).AddChestItem(1, 1, wood, 5) == 5);

	// This guest joins after the chest was filled and opened, so it must learn the state on
	// joining, while the first guest heard of each change.
	const Play::Guest &late = play.Tap({65, 64}).SeatGuest();
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(play.ReplayAsGuest(late) == host);
	CHECK(LidIsOpen(play));
	// Only the components are compared, because loading shuts the lid.
	CHECK(play.SaveAndLoad().components == host.components);
	CHECK_FALSE(LidIsOpen(play));

	const auto hit = [&] { play.GetWorld().ServerDamageTile(box.x, box.y, 2, {.damage = 100}, 1, {}); };
	hit();
	CHECK(play.Tile(box) == "wooden_chest");
	// These are the three slots filled above; with them empty, the same hit breaks the chest.
	for (const int slot : {0, 1, 39})
		ChestsOf(play).SetChestItem(box.x, box.y, {}, slot);
	hit();
	CHECK(play.Tile(box) == "air");
	CHECK_THROWS_WITH(SlotOfBox(play, 0), "Cannot find chest of position (65, 64)");
}

TEST_CASE("Chests: a repair mends an impossible size and keeps the items") {
	Play play;
	play.Place("wooden_chest", box);
	const ItemInfo wood{ItemData::Create("wood"), 7};
	ChestsOf(play).SetChestItem(box.x, box.y, wood, 39);
	play.GetWorld().Save();
	TagWorldSave &document = play.GetWorld().CachedSave();
	// Neither size fits a chest of 40 slots. The wood lies in slot 39, the last one, so it would
	// be lost if the repair settled on a smaller size.
	for (const std::int32_t count : {0, 41}) {
		UnsafeDictionary<Vector2Int, std::int32_t> damaged;
		damaged.Add(box, count);
		document.PlaceHolder("world_chest_slot", damaged);
		document.SerializeAll();
		ChestsOf(play).OnFixing(document);
		document.SerializeAll();
		CHECK(document.GetDeserializeCompound<UnsafeDictionary<Vector2Int, std::int32_t>>("world_chest_slot").At(box) ==
			40);
		CHECK(document.GetDeserializeCompound<UnsafeDictionary<Vector3Int, ItemInfo>>("world_chest_data")
				  .At({box.x, box.y, 39}) == wood);
	}
}

TEST_CASE("Chests: loot takes the free slots, and the rest is lost") {
	Play play;
	play.Place("wooden_chest", box);
	// Leaves slots 0 to 2 free. Each of them ends up with one wood, and the rocks stay untouched.
	for (int slot = 3; slot < 40; slot++)
		ChestsOf(play).SetChestItem(box.x, box.y, {"rock", 1}, slot);
	LootTable loot;
	ChestsOf(play).SetLootChest(box.x, box.y, loot.AddLootItem({"wood", 5, 5, 1, 1, 1, 1}));
	for (int slot = 0; slot < 40; slot++)
		CHECK(SlotOfBox(play, slot) == ItemInfo(slot < 3 ? "wood" : "rock", 1));
}

// Every subcase runs the test again from the top with a freshly opened chest. It sets told to the
// events it expects, and the checks at the end are shared.
TEST_CASE("Chests: what closes an open one") {
	Play play;
	WindowLog window(ChestsOf(play));
	play.Place("wooden_chest", box).Tap({65, 64});
	REQUIRE(LidIsOpen(play));
	CHECK(window.Take() == "open 40;");

	std::string told = "close;";
	SUBCASE("another tap") {
		play.Tap({65, 64});
	}
	SUBCASE("walking away") {
		// The chest is at x = 65, so 2.9 cells away keeps it open and 3.1 cells away closes it.
		CHECK(LidIsOpen(play.Teleport({67.9f, 64}).Steps(2)));
		play.Teleport({68.1f, 64}).Steps(2);
	}
	SUBCASE("death") {
		play.Player().Kill({});
		// The tap must not open the chest again for a dead player, or the log would hold another
		// "open 40;".
		play.Steps().Tap({65, 64});
	}
	SUBCASE("the window is put away") {
		ChestsOf(play).CloseLocalChest();
		told = "";
	}
	SUBCASE("another chest") {
		play.Place("wooden_chest", {63, 64}).Tap({63, 64});
		CHECK(LidIsOpen(play, {63, 64}));
		told = "open 40;";
	}
	SUBCASE("it breaks, and what is dragged into it falls down") {
		play.Place("air", box);
		CHECK(window.Take().ends_with("slot 39!;close;"));
		told = "";
		// The player has no open chest any more, so the two rocks land on the ground instead of
		// vanishing.
		ChestsOf(play).SetChestItem({"rock", 2}, play.Player().id, 0);
		CHECK(play.Steps().Lying("rock") == 2);
	}
	CHECK_FALSE(LidIsOpen(play));
	CHECK(ChestsOf(play).GetPlayerChestSlotPosition(play.Player().id) != box);
	CHECK(window.Take() == told);
}

TEST_CASE("Chests: two players share one, and a guest reaches only its own") {
	Play play({.mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	ChestWorldComponent &chests = ChestsOf(play);
	WindowLog window(chests);
	play.Place("wooden_chest", box);
	chests.SetChestItem(box.x, box.y, {"rock", 7}, 5);
	// Sends the host a guest's request to take from a slot and returns how many rocks the guest
	// then holds.
	const auto take = [&](std::int32_t slot) {
		play.Hand(guest, ServerActions::ComponentSync, chestComponentId, std::uint8_t{1}, slot).Steps();
		return guest.Player().inventory.GetItemCount(Play::ItemId("rock"));
	};
	// The guest has not opened the chest yet, so the request yields nothing.
	CHECK(take(5) == 0);
	play.Hand(guest, ServerActions::ComponentSync, chestComponentId, std::uint8_t{0}, -1, -1);

	guest.Player().movement.SetPosition({66, 64});
	chests.OpenChest(box.x, box.y, guest.Player());
	play.Tap({65, 64});
	guest.Player().inventory.Actions().SetOption({InventoryBehaviourOption::Type::SplitHalf});
	// Slots run from 0 to 39, so -1 and 40 lie just outside either end.
	CHECK(take(-1) == 0);
	CHECK(take(40) == 0);
	// Half of 7 is rounded up: the guest gets 4 and 3 stay.
	CHECK(take(5) == 4);
	CHECK(SlotOfBox(play, 5).count == 3);
	chests.SetChestItem({"wood", 1}, guest.id, 6);
	chests.SetChestItem({"wood", 1}, play.Player().id, 7);
	// Changes made by the guest catch the host's eye, while the host's own change to slot 7 does
	// not.
	CHECK(window.Take() == "open 40;slot 5!;slot 6!;slot 7;");
	CHECK_FALSE(guest.disconnected);

	// The host's second tap closes only its own window; the lid stays up because the guest still
	// has the chest open.
	CHECK(LidIsOpen(play.Tap({65, 64})));
	SUBCASE("the guest sees the same") {
		const Digest host = play.Digest();
		CHECK(play.ReplayAsGuest() == host);
		CHECK(ChestsOf(play).GetLocalSlots()[5].count == 3);
		ChestsOf(play).CloseLocalChest();
		CHECK(play.SentToHost(ServerActions::ComponentSync).size() == 1);
	}
	SUBCASE("the guest closes it") {
		play.Hand(guest, ServerActions::ComponentSync, chestComponentId, std::uint8_t{0}, box).Steps();
		CHECK_FALSE(LidIsOpen(play));
	}
	SUBCASE("the guest leaves") {
		CHECK_FALSE(LidIsOpen(play.Leave(guest).Steps(2)));
	}
}

TEST_CASE("Chests: one that a guest has open before its chunk has come shows its slots then") {
	Play play({.mode = hosting});
	play.Place("wooden_chest", box);
	DataContainer chunk;
	ChestsOf(play).ServerWriteChunkMessage(1, 1, chunk);
	// Without these messages the replayed guest knows nothing of the chest.
	play.FirstGuest().received.clear();
	play.ReplayAsGuest();

	WindowLog window(ChestsOf(play));
	play.Hand(ClientActions::ComponentSync, chestComponentId, std::uint8_t{0}, box).Steps();
	DamageProperties hit{.damage = 5};
	ChestsOf(play).OnHitChest(box.x, box.y, hit);
	// A hit on a chest that is not known yet leaves the damage as it was.
	CHECK(hit.damage == 5);
	chunk.SeekBegin();
	ChestsOf(play).ReceiveServerChunkMessage(1, 1, chunk);
	// The window opens with no slots, and opens again with 40 once the chunk brings them.
	CHECK(window.Take() == "open 0;open 40;");
}
