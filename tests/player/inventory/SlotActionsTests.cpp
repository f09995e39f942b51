/*
 * Checks how stacks move between the bag, the worn slots, an open chest and the ground through
 * SlotActions, by drags and by quick actions. A drag begins at one slot and ends at another, and
 * in between the stack is held apart from both. A table covers the outcomes of local drags, and
 * further cases cover thrown stacks, saves, and the requests and answers that pass between guest
 * and host. In the last case Rummage lets a host and a guest act at random, while the test
 * compares the sums of the items after each step.
 */
#include "components/ChestWorldComponent.h"
#include "entities/ItemEntity.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerHealth.h"
#include "player/PlayerMovement.h"
#include "player/WorldPlayer.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/ItemSlots.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "tests/Play.h"
#include "world/World.h"

#include <deque>
#include <doctest/doctest.h>
#include <limits>
#include <map>
#include <random>

using namespace tolvaren;

namespace {

using Share = InventoryBehaviourOption::Type;
// The first value of an InventoryDragEvent, in a guest's requests as well as in the host's
// answers.
constexpr std::uint8_t dragBegin = 0, dragEnd = 1, dragDrop = 2;

std::string StackText(ItemInfo stack) {
	return stack.IsEmpty() ? "" : Format("{0} {1}", stack.count, stack.GetItem().idName);
}

std::vector<ItemInfo> StacksOnTheGround(const Play &play) {
	std::vector<ItemInfo> stacks;
	for (const auto &entry : play.GetWorld().Entities().All())
		if (const auto *item = dynamic_cast<const ItemEntity *>(entry.value.get()); item && item->itemInfo.IsValid())
			stacks.push_back(item->itemInfo);
	return stacks;
}

} // namespace

TEST_CASE("drags: a stack is put down, merged, swapped, given back or thrown") {
	struct Case {
		Share share;
		std::int32_t from;
		ItemInfo fromStack;
		std::int32_t to;
		ItemInfo toStack;
		std::string expected; // what then lies in `from`, in `to` and on the ground
	};
	Play play;
	const ItemInfo sword("iron_sword", 1), helmet("iron_helmet", 1);
	// SplitHalf moves the larger half, so 5 wood become 3 moved and 2 left, and a single piece
	// moves whole. Split moves the 7 set below, or the whole stack if it is smaller. What lay in
	// the target goes back to the source only if that slot is now empty and accepts it: the rock
	// is thrown when 4 wood are still there, and the sword when the source is the helmet slot.
	const Case cases[] = {
		{Share::Full, 10, {"wood", 5}, 11, {}, "|5 wood|"},
		{Share::Full, 10, {"wood", 5}, 11, {"rock", 2}, "2 rock|5 wood|"},
		{Share::Full, 10, {"wood", 20}, 11, {"wood", 990}, "11 wood|999 wood|"},
		{Share::SplitHalf, 10, {"wood", 5}, 11, {}, "2 wood|3 wood|"},
		{Share::SplitHalf, 10, {"wood", 1}, 11, {}, "|1 wood|"},
		{Share::SplitHalf, 10, {"wood", 5}, 10, {"wood", 5}, "5 wood|5 wood|"},
		{Share::SplitHalf, 10, {"wood", 8}, 11, {"rock", 2}, "4 wood|4 wood|2 rock"},
		{Share::Split, 10, {"wood", 9}, 11, {}, "2 wood|7 wood|"}, {Share::Split, 10, {"wood", 4}, 11, {}, "|4 wood|"},
		{Share::Full, 10, sword, SlotId::helmet, {}, "1 iron_sword||"},
		{Share::Full, 10, helmet, SlotId::helmet, {"gold_helmet", 1}, "1 gold_helmet|1 iron_helmet|"},
		{Share::Full, SlotId::helmet, helmet, 11, sword, "|1 iron_helmet|1 iron_sword"},
		{Share::Full, 10, {"wood", 5}, SlotId::none, {}, "||5 wood"},
		{Share::Full, 10, {"wood", 5}, SlotId::drag, {}, "||5 wood"},
		{Share::Full, 10, {"wood", 5}, SlotId::firstChest, {}, "||5 wood"}, // no chest is open
	};
	PlayerInventory &inventory = play.Inventory();
	SlotActions &actions = inventory.Actions();
	const auto put = [&](std::int32_t slotId, ItemInfo stack) {
		SlotId::IsBag(slotId) ? inventory.SetItem(slotId, stack) : inventory.Worn().Set(slotId, stack);
	};
	for (const Case &each : cases) {
		put(each.from, each.fromStack);
		put(each.to, each.toStack);
		actions.SetOption({each.share, 7});
		REQUIRE(actions.BeginDrag(each.from));
		actions.EndDrag(each.to, {70, 64});
		const std::vector<ItemInfo> ground = StacksOnTheGround(play.Steps());
		CHECK(Format("{0}|{1}|{2}", StackText(actions.GetItem(each.from)), StackText(actions.GetItem(each.to)),
				  ground.empty() ? "" : StackText(ground.front())) == each.expected);
		put(each.from, {});
		// Only the first stack on the ground is compared, so leftovers must be gone before the
		// next case. The step afterwards lets the destroyed entities be removed.
		for (const auto &entry : play.GetWorld().Entities().All())
			entry.value->Destroy();
		play.Steps();
	}
}

TEST_CASE("drags: a thrown stack lands towards the finger, out of the magnet's reach") {
	Play play({.mode = hosting});
	SlotActions &actions = play.Inventory().Actions();
	REQUIRE(actions.BeginDrag(0));
	actions.EndDrag(SlotId::none, {64, 80});
	CHECK(play.Seconds(3).Lying("wooden_sword") == 1);

	const Play::Guest &guest = play.FirstGuest();
	const float nan = std::numeric_limits<float>::quiet_NaN();
	play.Hand(guest, ServerActions::InventoryDragEvent, dragBegin, 1);
	// The point of the throw is not a number here. The shovel must still land, near enough for the
	// guest to pick it up again, and the guest must stay connected.
	play.Hand(guest, ServerActions::InventoryDragEvent, dragEnd, SlotId::none, 1, nan, nan);
	CHECK(play.Steps(2).Lying("wooden_shovel") == 1);
	CHECK(play.Until([&] { return guest.Player().inventory.GetItemCount(Play::ItemId("wooden_shovel")) == 1; }, 3));
	CHECK_FALSE(guest.disconnected);
}

TEST_CASE("quick actions: onto the body and back, into an open chest instead, and not for the dead") {
	Play play;
	PlayerInventory &inventory = play.Inventory();
	SlotActions &actions = inventory.Actions();
	const ItemInfo glove("leather_glove", 1), helmet("iron_helmet", 1);
	inventory.SetItem(10, helmet);
	inventory.SetItem(11, glove);
	inventory.SetItem(12, glove);
	for (const int slotId : {10, 11, 12, 0})
		actions.QuickAction(slotId);
	CHECK(inventory.GetHelmetSlotItem() == helmet);
	CHECK(inventory.GetAccesoriesSlotItem(0) == glove);
	CHECK(inventory.GetItemInfo(12) == glove); // the same accessory is never worn twice
	CHECK(play.Count("wooden_sword") == 1);

	play.Player().Kill(play.Caller());
	actions.QuickAction(SlotId::helmet);
	CHECK(play.Count("iron_helmet") == 0);
	CHECK_FALSE(actions.BeginDrag(0));
	play.Player().health.Respawn();
	actions.QuickAction(SlotId::helmet);
	CHECK(inventory.GetItemInfo(4) == helmet);

	play.Place("wooden_chest", {65, 64});
	play.GetWorld().GetComponent<ChestWorldComponent>().OpenChest(65, 64, play.Player());
	actions.QuickAction(4);
	CHECK(actions.GetItem(SlotId::firstChest) == helmet);
	CHECK(inventory.GetHelmetSlotItem().IsEmpty());
	actions.QuickAction(SlotId::firstChest);
	CHECK(play.Count("iron_helmet") == 1);

	// What the bag has no room for stays in the chest.
	for (int slot = 0; slot < SlotId::bagCount; slot++)
		inventory.SetItem(slot, {"wood", 999});
	// Slot 7 is the only one with room, for 9 of the 30 in the chest, so 21 stay there.
	inventory.SetItem(7, {"wood", 990});
	const auto putIntoChest = [&play](int slot, std::int16_t count) {
		play.GetWorld().GetComponent<ChestWorldComponent>().SetChestItem({"wood", count}, play.Player().id, slot);
	};
	putIntoChest(0, 30);
	actions.QuickAction(SlotId::firstChest);
	CHECK(inventory.GetItemInfo(7).count == 999);
	CHECK(actions.GetItem(SlotId::firstChest) == ItemInfo("wood", 21));

	// What the chest has no room for stays in the bag.
	for (int slot = 0; slot < SlotId::chestCount; slot++)
		putIntoChest(slot, slot == 0 ? 990 : 999);
	inventory.SetItem(7, {"wood", 30});
	actions.QuickAction(7);
	CHECK(actions.GetItem(SlotId::firstChest).count == 999);
	CHECK(inventory.GetItemInfo(7).count == 21);
}

TEST_CASE("drags: the dragged stack is in a save, but not in what a new guest sees") {
	Play play({.mode = hosting});
	play.Give("wood", 9);
	// Slot 4 is the first free slot, where Give has put the wood. From here on the stack is in no
	// slot, until the save returns it to the bag.
	REQUIRE(play.Inventory().Actions().BeginDrag(4));
	const Play::Guest &late = play.SeatGuest();
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest(late).inventories == host.inventories);
	play.SaveAndLoad();
	CHECK(play.Count("wood") == 9);
	CHECK(play.Lying("wood") == 0);
}

TEST_CASE("drags: late answers leave a guest's next drag alone") {
	Play play({.mode = hosting});
	play.ReplayAsGuest();
	SlotActions &actions = play.Inventory().Actions();
	const ItemInfo sword("wooden_sword", 1), shovel("wooden_shovel", 1);
	const auto answer = [&](auto... values) { play.Hand(ClientActions::InventoryDragEvent, values...).Steps(); };

	REQUIRE(actions.BeginDrag(0));
	CHECK_FALSE(actions.BeginDrag(2));
	actions.EndDrag(9, {1, 2});
	REQUIRE(actions.BeginDrag(1));
	// This answers the drag from slot 0, which the guest has already ended. The running drag is
	// the one from slot 1, so the sword must not appear in it.
	answer(dragBegin, true, 0, sword);
	CHECK(actions.GetDragItem().IsEmpty());
	answer(dragEnd, true, true, 12345, -7, true, ItemInfo());
	// As long as slot 1 is not confirmed, a drop answer is taken to concern the earlier drag. The
	// same message after the confirmation ends the running one.
	answer(dragDrop, ItemInfo());
	CHECK(actions.GetDragSource() == 1);
	answer(dragBegin, true, 1, shovel);
	CHECK(actions.GetDragItem() == shovel);
	answer(dragDrop, ItemInfo());
	CHECK_FALSE(actions.IsDragging());

	REQUIRE(actions.BeginDrag(30));
	answer(dragBegin, false, 30, ItemInfo());
	CHECK_FALSE(actions.IsDragging());

	// The host understands what the guest has sent.
	actions.SetOption({Share::SplitHalf, 1});
	// Taken before SaveAndLoad, which puts the play back on the host's side, where these requests
	// are then handed in as the first guest's.
	std::vector<Message> requests = play.SentToHost(ServerActions::InventoryDragEvent);
	requests.push_back(std::move(play.SentToHost(ServerActions::InventoryBehaviourOptionChange).at(0)));
	play.SaveAndLoad();
	for (Message &request : requests) {
		request.position = request.GetLength();
		play.Hand(request, play.FirstGuest().id);
	}
	const PlayerInventory &onHost = play.Steps().FirstGuest().Player().inventory;
	CHECK(onHost.GetItemInfo(9) == sword);
	// The guest sent no end for its second drag, so the host still holds the shovel. The later
	// request for slot 30 must not have displaced it.
	CHECK(onHost.Actions().GetDragItem() == shovel);
	CHECK(onHost.Actions().GetOption().type == Share::SplitHalf);
}

namespace {

// Two players who act at random at one chest. The guest's requests may arrive late.
class Rummage {
public:
	explicit Rummage(unsigned seed) : _random(seed) {
		_play.Place("wooden_chest", {65, 64});
		for (PlayerCharacter *player : {&_play.Player(), &_guest->Player()})
			for (const ItemInfo stack : {ItemInfo("wood", 1500), {"rock", 40}, {"iron_helmet", 2}, {"gold_helmet", 1},
					 {"iron_chestplate", 1}, {"leather_glove", 2}, {"worker_boots", 1}, {"anomaly_boots", 1},
					 {"snow_stone", 1}, {"iron_sword", 22}})
				player->inventory.AddItem(stack.data, stack.count, true);
	}

	// Up to two requests arrive in a step, in the order sent, while the guest adds at most one, so
	// the queue both grows and shrinks. Over 1200 steps, a return comes about 8 times and a reload
	// about 4 times.
	void Step() {
		Act(_play.Player(), false);
		Act(_guest->Player(), true);
		for (int arriving = Draw(3); arriving > 0 && !_requests.empty(); arriving--) {
			_requests.front()();
			_requests.pop_front();
		}
		_play.Steps();
		if (Draw(150) == 0)
			ComeBack();
		if (Draw(300) == 0)
			Reload();
	}

	// The count of each item. Steps once, so that thrown stacks are on the ground.
	std::map<std::string, int> Sums() {
		std::map<std::string, int> sums;
		// Invalid stacks add no entry, since a key with a sum of 0 would make two otherwise equal
		// maps differ.
		const auto add = [&](ItemInfo stack) {
			if (stack.IsValid())
				sums[stack.GetItem().idName] += stack.count;
		};
		std::ranges::for_each(StacksOnTheGround(_play.Steps()), add);
		std::ranges::for_each(Chests().ReadChestItems(65, 64), add);
		for (const auto &player : _play.GetWorld().Players().GetPlayers()) {
			std::ranges::for_each(player->inventory.Slots().All(), add);
			std::ranges::for_each(player->inventory.Worn().All(), add, &Equipment::Slot::stack);
			add(player->inventory.Actions().GetDragItem());
		}
		return sums;
	}

	// The host's digest is taken first, because the replay turns the play into the guest's. For
	// the same reason this belongs after the last Step.
	void CheckGuestAgrees() {
		const std::string host = _play.Digest().inventories;
		CHECK(_play.ReplayAsGuest(*_guest).inventories == host);
	}

private:
	int Draw(int end) { return static_cast<int>(_random() % static_cast<unsigned>(end)); }
	// One draw in three gives one of the eight ids from the helmet on. The others run from -2 to
	// 87, so negative ids come up too.
	int DrawSlot() { return Draw(3) == 0 ? SlotId::helmet + Draw(8) : Draw(90) - 2; }
	ChestWorldComponent &Chests() const { return _play.GetWorld().GetComponent<ChestWorldComponent>(); }

	template<class... Values> void Request(ServerActions action, Values... values) {
		// The values are copied when the request is drawn, but _guest is read when it runs. A late
		// request can thus carry a drag source that is out of date.
		_requests.push_back([=, this] { _play.Hand(*_guest, action, values...); });
	}

	void Act(PlayerCharacter &player, bool isGuest) {
		SlotActions &actions = player.inventory.Actions();
		// Of 100 deeds, 35 begin a drag, 30 end one, 20 are quick actions, 4 change the option and
		// 1 drops the stack, and a guest's go through the queue. The other 10 open the chest,
		// move, revive or sometimes kill, and act at once for both players.
		const int slot = DrawSlot(), deed = Draw(100);
		const Vector2 point(static_cast<float>(Draw(128)), 64);
		const InventoryBehaviourOption option{static_cast<Share>(Draw(3)), 1 + Draw(30)};
		if (deed < 35)
			isGuest ? Request(ServerActions::InventoryDragEvent, dragBegin, slot) : void(actions.BeginDrag(slot));
		else if (deed < 65)
			isGuest ? Request(ServerActions::InventoryDragEvent, dragEnd, slot, actions.GetDragSource(), point)
					: actions.EndDrag(slot, point);
		else if (deed < 85)
			isGuest
				? Request(ServerActions::InventoryUICall, static_cast<std::uint8_t>(Draw(6)), Draw(2) ? slot : Draw(5))
				: actions.QuickAction(slot);
		else if (deed < 89)
			isGuest ? Request(ServerActions::InventoryBehaviourOptionChange, option.type, option.targetSplitAmount)
					: actions.SetOption(option);
		else if (deed < 90)
			isGuest ? Request(ServerActions::InventoryDragEvent, dragDrop) : actions.DropDragItem(false);
		else if (deed < 94)
			Chests().OpenChest(65, 64, player);
		else if (deed < 97)
			player.movement.SetPosition({static_cast<float>(61 + Draw(6)), 64});
		else if (player.IsDead())
			player.health.Respawn();
		else if (Draw(8) == 0)
			player.Kill(player.Caller());
	}

	void ComeBack() {
		// Requests of the old seat would otherwise run for the new one, because they look up
		// _guest late. The guid is what brings the same player back.
		_requests.clear();
		_play.Leave(*_guest).Steps();
		_guest = &_play.SeatGuest(_guest->guid);
	}

	// A save puts a dragged stack into the bag. Drops the stack first if the bag is full, otherwise only sometimes.
	void Reload() {
		_requests.clear();
		for (const auto &player : _play.Steps().GetWorld().Players().GetPlayers())
			if (Draw(2) || !player->inventory.Slots().HasRoomFor(ItemData::Create("iron_sword")))
				player->inventory.ForceDropDragItem();
		_play.SaveAndLoad();
		_guest = &_play.FirstGuest();
	}

	Play _play{{.mode = hosting}};
	// Initialized from _play, so it must be declared after it. ComeBack and Reload have to renew
	// it.
	Play::Guest *_guest = &_play.FirstGuest();
	// The standard fixes the sequence of this engine, so a seed gives the same draws on each
	// platform.
	std::minstd_rand _random;
	std::deque<std::function<void()>> _requests;
};

} // namespace

TEST_CASE("slot actions: nothing is lost and nothing doubled, whatever two players do") {
	for (unsigned seed = 1; seed <= 3; seed++) {
		Rummage rummage(seed);
		const std::map<std::string, int> sums = rummage.Sums();
		for (int step = 0; step < 1200; step++) {
			rummage.Step();
			const bool areKept = rummage.Sums() == sums;
			// Ends the case at the first difference. The seed and the step in the message are
			// enough to reach it again.
			REQUIRE_MESSAGE(areKept, "seed ", seed, ", step ", step);
		}
		rummage.CheckGuestAgrees();
	}
}
