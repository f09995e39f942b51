/*
 * Defines the furniture that reacts when it is placed, tapped or broken: a chest, objects with two
 * facings and a respawn fountain. The classes hold no data about single cells. One constant object
 * answers for all cells of its kind, and what differs from cell to cell lives in a world component
 * under the cell's position. OnPlaced creates that entry and OnBreaking takes it away, so a change
 * to one needs the matching change in the other. Guests skip both steps for the facing objects and
 * the fountain, while the chest passes its calls on without asking.
 */
#include "components/ChestWorldComponent.h"
#include "components/ComponentTiles.h"
#include "components/RespawnPointWorldComponent.h"
#include "components/TileValueComponent.h"
#include "content/tiles/DefaultObject.h"
#include "model/Content.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

using Colors = ParticleColors;

// ChestWorldComponent holds the chest's slots.
class ChestObject : public DefaultObject, public IChestObject {
public:
	using DefaultObject::DefaultObject;

	// There is no guest check here or in the methods below, so the component gets these calls
	// wherever the tile callbacks run.
	bool OnPlaced(int x, int y, const CallerWorld &) const override {
		Chests().CreateChest(x, y, ChestWorldComponent::MaxSlotCount);
		return true;
	}
	bool OnHit(int x, int y, DamageProperties &hit, std::int16_t &, const CallerWorld &) const override {
		Chests().OnHitChest(x, y, hit);
		return true;
	}
	bool OnBreaking(int x, int y, const CallerWorld &) const override {
		Chests().OnBreakedChest(x, y);
		return true;
	}
	// The cast gives null for an owner that is no player character, and for no owner. The tap then
	// opens nothing and returns false.
	bool OnPointerHitboxDown(int x, int y, const CallerWorld &caller) const override {
		auto *player = dynamic_cast<PlayerCharacter *>(caller.TryGetOwner());
		if (player)
			Chests().OpenChest(x, y, *player);
		return player != nullptr;
	}

	void OnOpenChestTile(int x, int y) const override { PlaySound(x, y, "chest_open"); }
	void OnCloseChestTile(int x, int y) const override { PlaySound(x, y, "chest_close"); }

private:
	static ChestWorldComponent &Chests() { return World::Main().GetComponent<ChestWorldComponent>(); }
};
const Content<ChestObject> woodenChest{"WoodenChestObject", 5, "wooden_chest",
	{{.health = 50, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"wooden_chest"}}},
		{.isCentered = true, .hitbox = {0.75f, 0.5625f}}}};

// Shows its second picture if the placer stood to the right of it.
class FacingObject : public DefaultObject, public ITextureTypeBufferTile {
public:
	using DefaultObject::DefaultObject;

	bool OnPlaced(int x, int y, const CallerWorld &caller) const override {
		if (IsGuest())
			return true;
		const IItemUser *placer = FindUser(caller);
		// With the hitbox at x = 10.5, a placer at 12 gives 1 and one at 9 gives 0. Equal
		// positions and a missing placer also give 0.
		const std::uint8_t facing = placer && GetHitboxPosition(x, y).x < placer->GetPosition().x ? 1 : 0;
		// The tile's texture id and the stored value get the same number and must stay equal.
		World::Main().ServerUpdateTile(x, y, layer, facing);
		Facings().CreateValue(CellAt(x, y), facing);
		return true;
	}
	bool OnBreaking(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Facings().RemoveValue(CellAt(x, y));
		return true;
	}

private:
	static TileValueComponent &Facings() { return World::Main().GetComponent<TileTextureTypeBufferWorldComponent>(); }
};
const Content<FacingObject> facingObjects[] = {
	{"WoodenChairObject", 31, "wooden_chair",
		{{.health = 40, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"wooden_chair"}}},
			{.isCentered = true}}},
	{"FrostleTheSnowmanObject", 45, "frostle_the_snowman",
		{{.health = 40,
			 .sounds = "snow",
			 .particles = Colors::woodObjectParticleColor,
			 .loot = {{"frostle_the_snowman"}}},
			{.isCentered = true}}},
};

// A tap makes the fountain the player's respawn point, and the next tap undoes that. Only that player sees it flow.
class RespawnFountainObject : public DefaultObject, public IRespawnPointTile {
public:
	using DefaultObject::DefaultObject;

	bool OnPlaced(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Fountains().CreateRespawnPoint(CellAt(x, y));
		return true;
	}
	bool OnBreaking(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Fountains().RemoveRespawnPoint(CellAt(x, y));
		return true;
	}

	// Works within a quarter of the player's reach, the limit included: a reach of 8 allows a
	// distance of 2. The answer is true even if the tap changes nothing, as for a guest, a dead
	// player or one too far away.
	bool OnPointerHitboxDown(int x, int y, const CallerWorld &caller) const override {
		auto *player = IsGuest() ? nullptr : dynamic_cast<PlayerCharacter *>(caller.TryGetOwner());
		if (!player || player->IsDead() ||
			Distance(GetHitboxPosition(x, y), player->GetPosition()) > 0.25f * ReachOf(*player))
			return true;
		if (Fountains().IsRespawnPointSetBy(CellAt(x, y), *player))
			Fountains().UnSetRespawnPoint(CellAt(x, y), *player);
		else
			Fountains().SetRespawnPoint(CellAt(x, y), *player);
		return true;
	}

	// Asks only about the local player, which is why the same fountain can flow on one screen and
	// stand still on another. Without a local player it stands still.
	bool HasAnimation(int x, int y) const override {
		const PlayerCharacter *player = World::MainPlayer().GetLocalPlayer();
		return player && Fountains().IsRespawnPointSetBy(CellAt(x, y), *player);
	}
	void AnimationModifyDrawSettings(int x, int y, std::uint8_t &textureId) const override {
		// Pictures 1 to 3 show the free fountain and 4 to 6 the blocked one. The frame advances
		// once in 20 seconds of the world's clock, and x + y shifts neighbours against each other.
		// At second 40 in cell (3, 4), 2 + 7 = 9 frames have passed, which is frame 0 of 3, so
		// picture 1 or 4.
		textureId = (IsBlocked(x, y) ? 4 : 1) + FrameAt(World::MainTime().second / 20 + x + y, 3);
	}

	// A blocked fountain stays set as the respawn point and only the position falls back to the
	// default spawn. Once the cell is free again, the fountain's own position is returned without
	// another tap.
	Vector2 GetRespawnPointPosition(int x, int y) const override {
		return IsBlocked(x, y) ? World::MainPlayer().GetDefaultSpawnPosition() : GetHitboxPosition(x, y);
	}

private:
	static RespawnPointWorldComponent &Fountains() { return World::Main().GetComponent<RespawnPointWorldComponent>(); }

	// Whether a solid tile is in the cell, so that nobody could respawn there.
	static bool IsBlocked(int x, int y) {
		const World &world = World::Main();
		return world.GetTileAsset(x, y, WorldTilemap::BLOCK_INDEX).isHasCollider ||
			world.GetTileAsset(x, y, WorldTilemap::FLOOR_INDEX).isHasCollider;
	}
};
const Content<RespawnFountainObject> respawnFountain{"RespawnFountainObject", 35, "respawn_fountain",
	{{.health = 50, .sounds = "rock", .particles = Colors::stoneObjectParticleColor, .loot = {{"rock", 3, 6}}},
		{.isCentered = true}}};

} // namespace

} // namespace tolvaren
