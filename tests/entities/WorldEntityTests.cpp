/*
 * Follows entities through their life in the world: spawning in a queue, telling guests, being
 * picked up, being put away where nobody is near, being saved and loaded, and leaving nothing
 * behind. Spawns and removals take effect in the next step, so many tests differ just in whether
 * they step before looking. An entity's persistent guid stays the same across parking and saves,
 * and its status tells at which stage it is.
 */
#include "engine/physics/Physics.h"
#include "engine/scene/Scenes.h"
#include "entities/ExperienceEntity.h"
#include "entities/ItemEntity.h"
#include "entities/WorldEntity.h"
#include "io/ByteReader.h"
#include "io/TagCompound.h"
#include "io/TagWorldSave.h"
#include "model/actors/DamageProperties.h"
#include "model/actors/EntityContent.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerMovement.h"
#include "render/FloatingTextMeshRenderer.h"
#include "tests/OwnProcess.h"
#include "tests/Play.h"

#include <doctest/doctest.h>

#include <cmath>
#include <filesystem>
#include <limits>
#include <map>

using namespace tolvaren;

namespace {

// Steps once, so that the stack appears.
std::shared_ptr<ItemEntity> LayDown(Play &play, const char *item, std::int16_t count, Vector2 position) {
	play.GetWorld().Entities().ServerSpawnItemEntity(ItemInfo(item, count), position, 0.5f, {});
	// Ids grow, so the item with the highest one is the stack just laid down.
	const std::shared_ptr<Entity> newest = std::ranges::max(play.Steps().Entities("item"), {}, &Entity::worldId);
	return std::dynamic_pointer_cast<ItemEntity>(newest);
}

// Empty when nothing is kept under the guid, which is how the tests see that an entity is
// forgotten.
std::optional<PersistentEntityStatus> StatusOf(const Guid &guid) {
	PersistentEntityData data;
	return World::MainEntity().TryGetPersistEntityData(guid, data) ? std::optional(data.status) : std::nullopt;
}

using SavedEntities = UnsafeDictionary<Guid, std::shared_ptr<TagCompound>>;
constexpr const char *savedAliveKey = "world_entity_active_save";

SavedEntities SaveThoseAlive(Play &play) {
	// Called for its effect: saving fills the cached save that is read next. The bytes themselves
	// are not needed.
	play.SavedBytes();
	return play.GetWorld().CachedSave().GetDeserializeCompound<SavedEntities>(savedAliveKey);
}

} // namespace

TEST_CASE("WorldEntity: a count of items is laid down in full stacks and a rest") {
	Play play;
	const ItemData wood = ItemData::Create("wood");
	// Two full stacks and a rest of 5 make three entities. The calls with 0 wood and 0 experience
	// add none, as the count of 3 shows.
	play.GetWorld().Entities().ServerSpawnItemEntity(wood, 2 * wood.GetItem().maxStack + 5, {70, 64}, 0.5f, {});
	play.GetWorld().Entities().ServerSpawnItemEntity(wood, 0, {70, 64}, 0.5f, {});
	play.GetWorld().Entities().ServerSpawnExperienceEntity(0, {70, 64}, 0.5f, {});
	CHECK(play.Steps().GetWorld().Entities().EntityCount() == 3);
	CHECK(play.Lying("wood") == 2 * wood.GetItem().maxStack + 5);
}

TEST_CASE("WorldEntity: guests hear of each coming and going once") {
	Play play({.mode = hosting});
	WorldEntity &entities = play.GetWorld().Entities();
	const auto early = LayDown(play, "wood", 3, {70, 64});
	// Seated after the first stack has appeared, so this guest gets no spawn message for it, but
	// still has to know of it in the replay below.
	const Play::Guest &late = play.SeatGuest();
	const auto doomed = LayDown(play, "rock", 1, {72, 64});
	doomed->Destroy();
	// A second Destroy must not send a second message.
	doomed->Destroy();
	CHECK(StatusOf(doomed->persistGuid) == PersistentEntityStatus::Destroying);
	// Destroyed while still in the queue, so guests hear neither of its coming nor of its going.
	entities.ServerQueueSpawnEntity(EntityContent::GetID("experience"), {74, 64})->Destroy();
	entities.ServerSpawnExperienceEntity(7, {76, 64}, 0.5f, {5, 0});
	play.Seconds(1);
	CHECK_FALSE(StatusOf(doomed->persistGuid));
	// The two are the rock and the orb worth 7.
	CHECK(late.Received(ClientActions::SpawnEntity).size() == 2);
	CHECK(late.Received(ClientActions::DestroyEntity).size() == 1);
	// The guid belongs to an entity that is alive, and a second one under it is refused.
	CHECK_THROWS_WITH(entities.ServerQueueSpawnEntity(early->id, {}, early->persistGuid),
		"Cannot spawn another non saved persistent entity! Active");

	const Digest host = play.Digest();
	const Vector2 thrownTo = play.Entities("experience").at(0)->position;
	// Thrown from 76 at a speed of 5, the orb has slid on for a while. The replay must end at the
	// same place, so the movement after the spawn has to match as well.
	CHECK(thrownTo.x > 78);
	// From here on the world is the guest's, built from what this guest was sent, and it must come
	// to the same digest.
	CHECK(play.ReplayAsGuest(late) == host);
	CHECK(play.Lying("wood") == 3);
	const auto &orb = dynamic_cast<ExperienceEntity &>(*play.Steps().Entities("experience").at(0));
	CHECK(orb.experienceValue == 7);
	CHECK(orb.position == thrownTo);
}

TEST_CASE("WorldEntity: a guest takes no nonsense from its host") {
	Play play({.mode = hosting});
	play.ReplayAsGuest();
	const std::uint16_t item = EntityContent::GetID("item");
	const ItemInfo wood("wood", 1);

	// The one subcase without an error. It returns early, because the check at the end expects the
	// step to throw.
	SUBCASE("but an update that comes too late is none") {
		CHECK_NOTHROW(play.Hand(ClientActions::SyncEntityOptional, 99, Vector2{}).Steps());
		return;
	}
	SUBCASE("news of nobody") {
		play.Hand(ClientActions::SyncEntity, 99, Vector2{});
	}
	SUBCASE("the end of nobody") {
		play.Hand(ClientActions::DestroyEntity, 99);
	}
	SUBCASE("an unknown kind") {
		play.Hand(ClientActions::SpawnEntity, 1, std::uint16_t{999}, Vector2{});
	}
	SUBCASE("an unknown item") {
		// A spawn message for an item holds the world id, the kind, the guid, the place and then
		// the stack. The subcases below spoil one of these at a time.
		play.Hand(ClientActions::SpawnEntity, 1, item, Guid::New(), Vector2{}, ItemInfo(ItemData(999), 1));
	}
	SUBCASE("no place") {
		play.Hand(ClientActions::SpawnEntity, 1, item, Guid::New(), Vector2{NAN, 0}, wood);
	}
	SUBCASE("one id twice") {
		// The guids differ, so it is the repeated world id that is refused.
		for (int i = 0; i < 2; i++)
			play.Hand(ClientActions::SpawnEntity, 1, item, Guid::New(), Vector2{}, wood);
	}
	CHECK_THROWS(play.Steps());
}

TEST_CASE("pickups: wait out their delay, then glide to the nearer player") {
	Play play({.mode = hosting});
	play.FirstGuest().Player().movement.SetPosition({65.5f, 64});
	const auto stack = LayDown(play, "wood", 3, {64.7f, 64});
	// The delay is 0.5 seconds: at 0.4 the stack has not moved, and by 0.7 it is gone from the
	// ground.
	CHECK(play.Seconds(0.4f).Lying("wood") == 3);
	CHECK(stack->position == Vector2(64.7f, 64));
	CHECK(play.Seconds(0.3f).Lying("wood") == 0);
	// The guest is 0.8 away from the stack, and it is the host's own player who gets it.
	CHECK(play.Count("wood") == 3);
}

TEST_CASE("pickups: one that is thrown over the edge of the map can be fetched") {
	Play play({.width = 64});
	play.GetWorld().Entities().ServerSpawnItemEntity(ItemInfo("wood", 3), {0, 10}, 0.5f, {-5, 0});
	// The border stops the player at the edge, so the stack must have stayed within reach from
	// there.
	CHECK(play.Seconds(3).Teleport({2, 10}).Walk({-1, 0}).Seconds(1).Count("wood") == 3);
}

TEST_CASE("parking: what is left behind comes back once, also across saves") {
	// Wide enough for the 220 units between home and away, at which a stack is no longer kept in
	// the world.
	Play play({.width = 256, .height = 64});
	const Vector2 home{20, 32}, away{240, 32};
	play.Teleport(home).Steps(2);
	const auto stack = LayDown(play, "wood", 5, {30, 32});
	const Guid guid = stack->persistGuid;

	SUBCASE("parked") {
		play.Teleport(away).Steps(2);
		CHECK(play.Lying("wood") == 0);
		CHECK(StatusOf(guid) == PersistentEntityStatus::Saved);
	}
	SUBCASE("parked, and saved twice") {
		// After loading, the player is sent away again, so that the second save also finds the
		// stack parked.
		play.Teleport(away).Steps(2).SaveAndLoad();
		play.Teleport(away).Steps(2).SaveAndLoad();
	}
	SUBCASE("saved where it lies") {
		play.SaveAndLoad();
	}
	// Two visits, since a stack that was both restored and kept in store would show as 10 pieces
	// on one of them. The guid and the exact place must come back too.
	for (int visit = 0; visit < 2; visit++) {
		CHECK(play.Teleport(home).Steps(3).Lying("wood") == 5);
		const auto &back = dynamic_cast<ItemEntity &>(*play.Entities("item").at(0));
		CHECK(back.persistGuid == guid);
		CHECK(back.position == Vector2(30, 32));
		play.Teleport(away).Steps(2);
	}
}

TEST_CASE("parking: a save holds what is queued and who was defeated, but not what is leaving") {
	Play play;
	WorldEntity &entities = play.GetWorld().Entities();
	LayDown(play, "rock", 1, {70, 64})->Destroy();
	// No step follows, so at the time of the save the wood is still in the queue and the rock is
	// still on its way out.
	entities.ServerSpawnItemEntity(ItemInfo("wood", 2), {72, 64}, 0.5f, {});
	entities.RegisterDefeatedEntity("didedodez");
	play.SaveAndLoad();
	CHECK(play.Steps(2).Lying("wood") == 2);
	CHECK(play.Lying("rock") == 0);
	CHECK(play.GetWorld().Entities().IsEntityDefeated("didedodez"));
	CHECK_FALSE(play.GetWorld().Entities().IsEntityDefeated("dezidovov"));
}

TEST_CASE("parking: what has got off the map is saved at its edge") {
	// Far outside, just outside, infinite and not a number. The stack is saved before a step could
	// move it, and the good y of 20 must be kept.
	for (const float x : {-3e5f, -1.f, std::numeric_limits<float>::infinity(), NAN}) {
		Play play({.width = 64});
		play.GetWorld().Entities().ServerSpawnItemEntity(ItemInfo("wood", 2), {x, 20}, 0.5f, {});
		play.SaveAndLoad();
		REQUIRE(play.Steps(2).Lying("wood") == 2);
		const Vector2Int cell = World::GetWorldPositionIndex(play.Entities("item").at(0)->position);
		CHECK(play.GetWorld().WithinBounds(cell.x, cell.y));
		CHECK(cell.y == 20);
	}
}

TEST_CASE("parking: what a file says of an entity decides how it comes back") {
	Play play({.width = 256, .height = 64});
	// This returns the entity while it is still queued, so its stack can be filled in before the
	// save.
	Entity *queued =
		play.GetWorld().Entities().ServerQueueSpawnEntityRegistered(EntityContent::GetID("item"), {120, 32}, 2.5f);
	auto &stack = dynamic_cast<ItemEntity &>(*queued);
	stack.itemInfo = ItemInfo("wood", 2);
	const Guid guid = stack.persistGuid;

	const SavedEntities saved = SaveThoseAlive(play);
	// Refers to the compound inside the saved dictionary, so changes made here are what load
	// writes back.
	TagCompound &master = *saved.At(guid);
	const auto load = [&] {
		play.GetWorld().CachedSave().PlaceHolder(savedAliveKey, saved);
		play.Load(Play::BytesOf(play.GetWorld().CachedSave()));
		play.Steps(2);
	};

	SUBCASE("with its weight") {
		load();
		CHECK(SaveThoseAlive(play).At(guid)->GetDeserialize<float>("weight") == 2.5f);
	}
	SUBCASE("a global one also where nobody is") {
		master.SetSerialize("id", EntityContent::GetID("rock_golem"));
		master.SetSerialize("type", PersistentEntityType::Global);
		master.SetSerialize("position", Vector2{10, 32});
		play.GetWorld().CachedSave().PlaceHolder(savedAliveKey, saved);
		const std::vector<std::uint8_t> bytes = Play::BytesOf(play.GetWorld().CachedSave());
		ByteReader reader(bytes);
		// The world is loaded without a step and without going near the place. A global entity is
		// already about to spawn then, instead of waiting for a visit.
		play.FreshWorld().Load(reader);
		CHECK(StatusOf(guid) == PersistentEntityStatus::Spawning);
	}
	SUBCASE("a stack of less than nothing not at all") {
		// The damaged stack is dropped on loading, and its guid is forgotten along with it.
		master.GetDeserialize<std::shared_ptr<TagCompound>>("data")->SetSerialize("item_info", ItemInfo("wood", -4));
		load();
		CHECK(play.Entities("item").empty());
		CHECK_FALSE(StatusOf(guid));
	}
	SUBCASE("a place in no world is damage") {
		// Finite, but far outside of any map. Saving moves such a place to the edge, so in a file
		// it is a sign of damage and loading fails.
		master.SetSerialize("position", Vector2{3e38f, 0});
		CHECK_THROWS(load());
	}
}

TEST_CASE("parking: a stack lasts five minutes, not counting the time in which nobody is near") {
	Play play({.width = 256, .height = 64});
	play.Teleport({20, 32}).Steps(2);
	LayDown(play, "wood", 1, {30, 32});
	// The 20 seconds away do not count: 290 + 9 = 299 is still below the 300 of five minutes, and
	// 2 more exceed it.
	play.Seconds(290).Teleport({240, 32}).Seconds(20).Teleport({20, 32});
	CHECK(play.Seconds(9).Lying("wood") == 1);
	CHECK(play.Seconds(2).Lying("wood") == 0);
}

TEST_CASE("floating numbers: those of one key add up, until they fade or give way") {
	Play play({.offscreen = true});
	WorldEntity &entities = play.GetWorld().Entities();
	const auto hit = [&](const std::string &key) {
		entities.PlayDefaultDamageFloatingText({64, 64, 0}, key, {.damage = 5});
	};
	// Three hits of 5 under one key make 15. Those without a key are not added up, so asking for
	// the empty key gives 0.
	for (const char *key : {"a", "a", "a", "", ""})
		hit(key);
	CHECK(entities.GetFloatingTextCountHelper("a") == 15);
	CHECK(entities.GetFloatingTextCountHelper("") == 0);

	// Together with the number for "a" and the two without a key, these 28 make 31. That is too
	// many, and the oldest gives way while the one for "0" stays.
	for (int i = 0; i < 28; i++)
		hit(std::to_string(i));
	CHECK(entities.GetFloatingTextCountHelper("a") == 0);
	CHECK(entities.GetFloatingTextCountHelper("0") == 5);
	play.Seconds(2.6f);
	CHECK(entities.GetFloatingTextCountHelper("27") == 0);
}

TEST_CASE("floating numbers: a new notice never covers one that is still rising") {
	Play play({.offscreen = true});
	for (const char *item : {"wood", "rock", "berry"}) {
		// The notices are started 0.3 seconds apart and last for 2, so all three are still there
		// when their heights are read.
		play.GetWorld().Entities().PlayFloatingText(
			{.text = item, .key = item, .yDistance = 0.5f, .positionSpeed = 90, .duration = 2});
		play.Seconds(0.3f);
	}
	std::map<std::string, float> heights;
	engine::Scenes::ForEachObject([&](engine::SceneObject &object) {
		if (const auto *text = object.Get<FloatingTextMeshRenderer>())
			heights[text->Played().key] = object.Position().y;
		// Returning false lets the walk go on to the other objects.
		return false;
	});
	// The older a notice, the higher it is, with at least 1 unit between neighbours. Reading with
	// at fails the test if one has gone already.
	CHECK(heights.at("rock") >= heights.at("berry") + 1);
	CHECK(heights.at("wood") >= heights.at("rock") + 1);
}

TEST_CASE("WorldEntity: an entity takes its body and its boxes with it") {
	Play play({.width = 64});
	for (const char *kind : {"troll_archer", "troll_archer_arrow_projectile", "experience"})
		play.Spawn(kind, {10, 10});
	LayDown(play, "wood", 1, {10, 10});
	for (const auto &[id, entity] : play.GetWorld().Entities().All())
		entity->Destroy();
	// Destroyed entities keep their colliders until the world steps. Finding some here also proves
	// that the same query can find nothing later because they are gone.
	REQUIRE(engine::Physics::OverlapCircle({10, 10}, 8, engine::Physics::allLayers));
	play.Steps(2);
	CHECK_FALSE(engine::Physics::OverlapCircle({10, 10}, 8, engine::Physics::allLayers));
}

TEST_CASE("WorldEntity: a hundred visits to a busy world leave nothing behind") {
	// Weak pointers to void can watch objects of different types without keeping them alive.
	std::vector<std::weak_ptr<const void>> left;
	OwnProcess before;
	for (int visit = 0; visit < 100; visit++) {
		{
			Play play({.width = 64, .mode = hosting});
			WorldEntity &entities = play.GetWorld().Entities();
			for (int i = 0; i < 24; i++) {
				// 24 places, 15 degrees apart, make a full circle of radius 4.
				const Vector2 place = Vector2{32, 32} + Rotate(Vector2{4, 0}, 15.f * static_cast<float>(i));
				entities.ServerQueueSpawnEntity(EntityContent::GetID(i % 2 ? "elf_zombie" : "troll_archer"), place);
				entities.ServerSpawnItemEntity(ItemInfo("wood", 1), place, 0.5f, {1, 1});
			}
			// Visits end after 10 to 39 steps, so that the world is torn down at different
			// moments, with javelins, spawns and pickups under way.
			play.Place("stone", {34, 32}).Give("soul_javelin", 9).Press({40, 32}).Steps(10 + visit % 30);
			left.push_back(play.GetWorld().weak_from_this());
			left.push_back(play.Player().weak_from_this());
			for (const auto &[id, entity] : entities.All())
				left.push_back(entity);
		}
		// Measured anew after the first visit, so that what is loaded once and then kept does not
		// count as growth.
		if (visit == 0)
			before = {};
	}
	// Counts the watched objects that are still alive after their visit; one owner left over
	// anywhere would show here.
	CHECK(std::ranges::count(left, false, &std::weak_ptr<const void>::expired) == 0);
	before.AwaitNoMore();
	CHECK_FALSE(engine::Physics::OverlapCircle({32, 32}, 100, engine::Physics::allLayers));
}
