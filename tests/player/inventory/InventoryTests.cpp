/*
 * Checks the inventory inside a simulated game: a Play is set up, the inventory is changed
 * directly or by simulated input, and the slots, counts and loose items are compared after some
 * steps. Hosting cases also read what the first guest is sent, or call ReplayAsGuest, after which
 * the same Play stands for the guest and must agree with the host. Stats, pick-ups and messages
 * follow in later steps, so the calls to Steps or Seconds before a check matter. The last case
 * needs no Play and drives an ItemAnimator frame by frame.
 */
#include "entities/WorldEntity.h"
#include "foundation/Utility.h"
#include "model/actors/CompleteStats.h"
#include "model/items/ItemContent.h"
#include "model/items/RecipeMaster.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/ItemAnimator.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "render/BatchRectangle.h"
#include "tests/Play.h"
#include "world/World.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

void FillBag(PlayerInventory &inventory, ItemInfo stack) {
	for (int slot = 0; slot < SlotId::bagCount; slot++)
		inventory.SetItem(slot, stack);
}

// What the first guest has heard about the host's own inventory since the last call.
std::vector<int> TakeInventoryKinds(Play &play) {
	std::vector<int> kinds;
	// The reads follow the order of the message: player id, a byte that must be 0, then the kind.
	// The && stops at the first mismatch, so other messages are skipped.
	for (Message &message : play.FirstGuest().Received(ClientActions::SyncPlayers))
		if (message.ReadInt() == play.Player().id && message.ReadByte() == 0)
			kinds.push_back(message.ReadByte());
	play.FirstGuest().received.clear();
	return kinds;
}

} // namespace

TEST_CASE("inventory: stacks are topped up before slots are filled, and emptied from the first on") {
	Play play({.mode = hosting});
	PlayerInventory &inventory = play.Inventory();
	const ItemData wood = ItemData::Create("wood");
	inventory.SetItem(6, {wood, 990});
	inventory.SetItem(9, {wood, 500});

	// Slot 6 takes 9 of the 20 and slot 9 the other 11. Of the next 500, 488 fill slot 9 up to 999
	// and 12 go into slot 4, the first empty one.
	inventory.AddItem(wood, 20, true);
	CHECK(inventory.GetItemInfo(6).count == 999);
	CHECK(inventory.GetItemInfo(9).count == 511);
	CHECK(inventory.GetItemInfo(4).IsEmpty());
	inventory.AddItem(wood, 500, true);
	CHECK(inventory.GetItemInfo(4) == ItemInfo(wood, 12));

	// The 15 are made up of all 12 in slot 4 and 3 from slot 6, which leaves 996 + 999 = 1995.
	CHECK(inventory.RemoveItem(wood.id, 15, true) == 0);
	CHECK(inventory.GetItemInfo(4).IsEmpty());
	CHECK(inventory.GetItemInfo(6).count == 996);
	CHECK(inventory.GetItemCount(wood.id) == 1995);
	// RemoveItem returns what it could not take: 100,000 - 1995 = 98,005.
	CHECK(inventory.RemoveItem(wood.id, 100'000, true) == 98'005);
	CHECK_THROWS(inventory.SetItem(40, {wood, 1}));
	const Digest emptied = play.Give("rock", 7).Steps().Digest();
	CHECK(play.ReplayAsGuest() == emptied);
}

TEST_CASE("inventory: counts and slots of a tag follow every change, also in a view that is kept") {
	Play play;
	PlayerInventory &inventory = play.Inventory();
	// Taken before an arrow is in the bag and not fetched again, so the checks below hold only if
	// the set follows the inventory, sorted by slot and not by insertion.
	const ReadSortedSet<std::uint8_t> arrows = inventory.GetIndexs("arrow");
	inventory.SetItem(20, {"fire_arrow", 4});
	inventory.SetItem(5, {"wooden_arrow", 3});
	CHECK(std::vector(arrows.begin(), arrows.end()) == std::vector<std::uint8_t>{5, 20});

	// Slot 5 gives its 3 wooden arrows and slot 20 gives 2 of its 4 fire arrows. The next removal
	// finds only 2 of the 5 wanted and returns 3.
	CHECK(inventory.RemoveItem("arrow", 5, true) == 0);
	CHECK(inventory.GetItemCount("arrow") == 2);
	CHECK(play.Count("fire_arrow") == 2);
	CHECK(inventory.RemoveItem("arrow", 5, true) == 3);
	CHECK(arrows.Count() == 0);
}

TEST_CASE("inventory: what finds no room stays on the ground until there is some") {
	Play play;
	FillBag(play.Inventory(), {"wooden_sword", 1});
	play.Inventory().SetItem(7, {"wood", 987});
	// Only slot 7 has room, for 999 - 987 = 12 of the 30, so 18 stay. The check at 0.4 seconds
	// comes before the 0.5 given here has passed.
	play.GetWorld().Entities().ServerSpawnItemEntity({"wood", 30}, {64.8f, 64}, 0.5f, {});
	CHECK(play.Seconds(0.4f).Count("wood") == 987);
	CHECK(play.Seconds(1).Count("wood") == 999);
	CHECK(play.Lying("wood") == 18);

	play.Inventory().AddItem(ItemData::Create("rock"), 1200, true);
	CHECK(play.Steps().Lying("rock") == 1200);
	play.Inventory().SetItem(9, {});
	CHECK(play.Until([&] { return play.Inventory().GetItemInfo(9).IsValid(); }, 1));
}

TEST_CASE("inventory: a use takes its item, cools down, and is told stage by stage") {
	using enum InventorySyncMessage;
	Play play({.mode = hosting});
	play.Give("berry", 2).Hold("berry").Steps(2);
	// Drops what giving and holding the berries has sent, so that the list below has the messages
	// of the use alone.
	TakeInventoryKinds(play);

	play.Press({66, 64}).Steps();
	const auto kinds = [](auto... kind) { return std::vector{static_cast<int>(kind)...}; };
	CHECK(TakeInventoryKinds(play) == kinds(PreUseItem, ItemUse, SlotUpdate, RemoveItem, PostItemUse));
	CHECK(play.Steps(2).Count("berry") == 1);

	// After the last berry is used, guests are still told which item it was.
	REQUIRE(play.Release().Seconds(1).Tap({66, 64}).Count("berry") == 0);
	// TakeInventoryKinds has cleared the messages of the first use, so only the second is found
	// here.
	std::vector<ItemInfo> used;
	for (Message &message : play.FirstGuest().Received(ClientActions::SyncPlayers))
		if (message.ReadInt() == play.Player().id && message.ReadByte() == 0 &&
			message.Read<InventorySyncMessage>() == PostItemUse)
			used.push_back(message.Read<ItemInfo>());
	CHECK(used == std::vector{ItemInfo("berry", 1)});
}

TEST_CASE("inventory: a hold is used at its release, cancelled by another slot, and seen by one who joins") {
	Play play({.mode = hosting});
	int uses = 0;
	const Subscription counting = play.Inventory().onItemUse.Listen([&](auto...) { uses++; });
	play.Give("ancient_basher").Hold("ancient_basher").Press({66, 64}).Steps(6);
	// doctest runs the case anew for each subcase, so each one starts from this same hold of six
	// steps, or 0.1 seconds.
	CHECK(play.Inventory().GetHoldDelta() == doctest::Approx(0.1));

	SUBCASE("release") {
		play.Release().Steps();
		CHECK(uses == 1);
		CHECK(play.Inventory().GetHoldDelta() == 0);
	}
	SUBCASE("another slot: the sword waits for the basher's cool-down") {
		// The button stays down through the change of slot, so the sword is used without another
		// press once the cool-down ends.
		play.Hold("wooden_sword").Steps(3);
		CHECK(uses == 0);
		CHECK(play.Inventory().GetHoldDelta() == 0);
		CHECK(play.Until([&] { return uses == 1; }, 5));
	}
	SUBCASE("a guest") {
		const Play::Guest &late = play.SeatGuest();
		// Read before the replay, since play.Player() is the guest afterwards.
		const std::int32_t hostId = play.Player().id;
		const float held = play.Inventory().GetHoldDelta();
		play.ReplayAsGuest(late);
		CHECK(play.GetWorld().Players().GetPlayer(hostId).inventory.GetHoldDelta() == held);
	}
}

TEST_CASE("crafting: recipes are learned from what was held, and need their station and a living player") {
	Play play({.mode = hosting});
	PlayerInventory &inventory = play.Inventory();
	const std::int32_t ingot = RecipeMaster::GetRecipeId("iron_ingot").value();
	int questCount = 0;
	const Subscription quest = ItemContent::craftItemListener.Listen([&](auto &, int count) { questCount += count; });

	CHECK_FALSE(inventory.Recipes().LearnedRecipes().contains(ingot));
	play.Give("iron_ore", 210).Steps();
	CHECK(inventory.Recipes().LearnedRecipes().contains(ingot));
	CHECK(inventory.CraftItem(ingot, 1) == 0);

	play.Place("furnace", {65, 64}).Steps();
	CHECK(inventory.CraftItem(ingot, -3) == 0);
	// An ingot costs 3 ore, so 210 ore would do for 70. The answer of 50 is therefore a cap on one
	// call, and 210 - 150 = 60 ore remain.
	CHECK(inventory.CraftItem(ingot, 80) == 50);
	CHECK(play.Count("iron_ore") == 60);
	CHECK(play.Count("iron_ingot") == 50);
	CHECK(questCount == 50);
	CHECK_THROWS(inventory.CraftItem(RecipeMaster::Count(), 1));
	play.Player().Kill(play.Caller());
	CHECK(inventory.CraftItem(ingot, 1) == 0);

	// With the ore gone, the checks after loading rest on what was saved about earlier finds and
	// not on what the bag holds.
	inventory.RemoveItem(Play::ItemId("iron_ore"), 60, true);
	const Digest host = play.Steps().Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(questCount == 50); // a guest's quests do not count what the host crafts
	play.SaveAndLoad();
	CHECK(play.Inventory().Recipes().LearnedRecipes().contains(ingot));
	CHECK(play.Inventory().HadPickedItem(Play::ItemId("iron_ore")));
}

TEST_CASE("equipment: each slot takes its own family, and the stats follow") {
	Play play;
	Equipment &worn = play.Inventory().Worn();
	CHECK_FALSE(worn.CanSet(SlotId::helmet, {"iron_chestplate", 1}));
	CHECK_FALSE(worn.CanSet(SlotId::Accessory(4), {"leather_glove", 1}));
	CHECK(worn.CanSet(SlotId::powerup, {}));

	const std::int32_t bare = play.Player().GetStats().maxHealth;
	worn.Set(SlotId::powerup, {"rocky_stone", 1});
	CHECK(play.Steps().Player().GetStats().maxHealth == bare + 50);
	play.Player().SetHealth(bare + 50);
	worn.Set(SlotId::powerup, {});
	CHECK(play.Steps().Player().GetHealth() == bare);
}

TEST_CASE("inventory: a guest takes no slot, item or recipe that there is not") {
	using enum InventorySyncMessage;
	Play play({.mode = hosting});
	play.ReplayAsGuest();
	const auto receive = [&](auto... values) {
		Message message(ClientActions::SyncPlayers);
		message.Write(values...);
		message.SeekBegin();
		play.Inventory().ReceiveServerInventoryMessage(message);
	};
	const Digest before = play.Digest();
	CHECK_THROWS(receive(ActiveSlotUpdate, 40));
	CHECK_THROWS(receive(SlotUpdate, -1, ItemInfo("wood", 1)));
	CHECK_THROWS(receive(SlotUpdate, 0, ItemInfo(ItemData(60'000), 1)));
	CHECK_THROWS(receive(CraftItem, 60'000, 1));
	// These are ignored without throwing: a glove does not fit accessory slot 4, nor wood the
	// helmet slot. Unlike SlotUpdate, this kind carries the stack before the index.
	receive(AccesoriesSlotUpdate, ItemInfo("leather_glove", 1), 4);
	receive(HelmetSlotUpdate, ItemInfo("wood", 1));
	receive(CancelHoldItem);
	receive(std::uint8_t{20});
	CHECK(play.Digest() == before);
}

TEST_CASE("item animator: a swing overshoots to the other side, and is mirrored to the left") {
	constexpr auto swing = ItemAnimator::Style::Swing;
	ItemAnimator animator;
	animator.ResetAnimation();
	// Zero frames reads the pose without advancing it. The relative tolerance of 0.005 allows
	// about 0.7 degrees at 140.
	const auto angleAfter = [&](int frames) {
		for (int frame = 0; frame < frames; frame++)
			animator.UpdateAnimation(1 / 60.f);
		const BatchRectangle quad = animator.GetRectangle(swing);
		return doctest::Approx(Utility::GetAngle({quad.centerX, quad.centerY})).epsilon(0.005);
	};
	CHECK(angleAfter(0) == 110);
	animator.PlayAnimation(swing);
	CHECK(angleAfter(20) == -140);
	CHECK(angleAfter(30) == -110);
	// Mirroring turns an angle a into 180 - a, so -110 becomes 290, which is -70.
	animator.lookRotation = 180;
	CHECK(angleAfter(0) == -70);

	ItemAnimator copy;
	copy.lookRotation = 180;
	copy.ReadRuntime(*animator.SaveRuntime());
	CHECK(copy.GetRectangle(swing).centerY == doctest::Approx(animator.GetRectangle(swing).centerY));
}
