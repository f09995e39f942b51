/*
 * Changes tiles on the host and replays the changes on guests. On the host, Place, Damage and
 * Destroy write through the TileWriter, announce the change and run the hooks. A guest gets the
 * announcement in ClientSetTile, stores it and runs the same OnPlaced, OnHit or OnBreaking. A
 * tile's own hook comes before the global ones and holds them back by returning false. The Limited
 * mode keeps the hooks of placing and breaking, but leaves out loot, sounds, particles and the
 * player's records.
 */
#include "world/tiles/TileEdits.h"

#include "entities/WorldEntity.h"
#include "model/actors/CallerWorld.h"
#include "model/tiles/GlobalTileContent.h"
#include "model/tiles/TileContent.h"
#include "world/World.h"
#include "world/view/TileHitEffects.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

// Returns false if nothing was placed: id 0 stands for an empty cell, and a taken cell is not
// overwritten. The tile is written before the hooks run, so they already find it in the map.
bool TileEdits::Place(TilePosition cell, std::uint16_t id, const CallerWorld &caller, TileUpdateMode mode) {
	if (id == 0 || _world.GetTileIDUnchecked(cell.x, cell.y, cell.layer) != 0)
		return false;
	_writer.SetTile(cell, id);
	_writer.Announce(TileUpdate::Kind::Place, cell, mode, caller);
	OnPlaced(_world.GetTile(id, cell.layer), cell, caller, mode);
	return true;
}

void TileEdits::Damage(TilePosition cell, DamageProperties damage, std::int16_t power, const CallerWorld &caller) {
	const auto [x, y, layer] = cell;
	const Tile &tile = _world.GetTileAsset(x, y, layer);
	if (tile.id == 0)
		return;
	// Takes damage and power by reference, so whatever the hooks make of them is announced and
	// applied below.
	OnHit(tile, cell, damage, power, caller);
	_writer.Announce(TileUpdate::Kind::Hit, cell, TileUpdateMode::Default, caller, damage, power);

	std::int16_t health = _world.Tilemap().Layer(layer).tileHealth.At(x, y);
	// Health 30 and damage 45 give max(-15, 0) = 0, which breaks the tile. With too little power
	// the health stays as it was, though the hit has still been announced and its hooks have run.
	if (power >= tile.minimumDamagePower) {
		health = static_cast<std::int16_t>(std::max(health - damage.damage, 0));
		_writer.SetHealth(cell, health);
	}
	if (health < 1)
		Destroy(cell, caller, TileUpdateMode::Default);
	else if (damage.shouldNotify)
		_world.HitEffects().PlayTileHitEffect(x, y, layer);
}

// The cell is cleared last, so the loot and breaking hooks still find the tile in the map.
void TileEdits::Destroy(TilePosition cell, const CallerWorld &caller, TileUpdateMode mode) {
	const Tile &tile = _world.GetTileAsset(cell.x, cell.y, cell.layer);
	_writer.Announce(TileUpdate::Kind::Destroy, cell, mode, caller);
	if (mode != TileUpdateMode::Limited)
		DropLoot(tile, cell, caller);
	OnBreaking(tile, cell, caller, mode);
	_writer.SetTile(cell, 0);
}

// Replacing a tile is a full Destroy and then a Place, so the old one drops its loot unless the
// mode is Limited, and both steps are announced. With id 0 it only destroys, since Place refuses
// 0.
void TileEdits::Set(TilePosition cell, std::uint16_t id, const CallerWorld &caller, TileUpdateMode mode) {
	const std::uint16_t present = _world.GetTileIDUnchecked(cell.x, cell.y, cell.layer);
	if (present == id)
		return;
	if (present != 0)
		Destroy(cell, caller, mode);
	Place(cell, id, caller, mode);
}

void TileEdits::PointerDown(TilePosition cell, const CallerWorld &caller) {
	const auto [x, y, layer] = cell;
	if (_world.GetTileAsset(x, y, layer).OnPointerHitboxDown(x, y, caller))
		for (GlobalTile *global : GlobalTileContent::All())
			global->OnPointerHitboxDown(x, y, layer, caller);
}

// The reads depend on the kind: an Update ends after the first part, the others add the caller,
// and a Hit also adds damage and power. The tile is looked up by the id in the message, because
// the map may no longer hold it after StoreIn.
void TileEdits::ClientSetTile(IDataContainer &message) {
	const auto update = message.Read<TileUpdate>();
	const Tile &tile = _world.GetTile(update.id, update.cell.layer);
	update.StoreIn(_world.Tilemap());
	if (update.kind == TileUpdate::Kind::Update)
		return;

	const auto caller = message.Read<CallerWorld>();
	if (update.kind == TileUpdate::Kind::Place)
		OnPlaced(tile, update.cell, caller, update.mode);
	else if (update.kind == TileUpdate::Kind::Destroy)
		OnBreaking(tile, update.cell, caller, update.mode);
	else if (update.kind == TileUpdate::Kind::Hit) {
		auto damage = message.Read<DamageProperties>();
		std::int16_t power = message.ReadShort();
		OnHit(tile, update.cell, damage, power, caller);
	}
}

// If the tile's hook returns false, the global hooks and the sound are dropped, but the local
// player's placement is still registered.
void TileEdits::OnPlaced(const Tile &tile, TilePosition cell, const CallerWorld &caller, TileUpdateMode mode) {
	const auto [x, y, layer] = cell;
	const bool goesOn = tile.OnPlaced(x, y, caller);
	if (goesOn)
		for (GlobalTile *global : GlobalTileContent::All())
			global->OnPlaceTile(x, y, layer, caller);
	if (mode == TileUpdateMode::Limited)
		return;
	if (goesOn)
		_world.Sound().Play(tile.onPlacedSound, tile.GetHitboxPosition(x, y));
	// True on the device of the player who placed the tile, so the others do not register it.
	if (caller.IsLocalPlayer())
		TileContent::RegisterPlace(tile.id, layer);
}

void TileEdits::OnHit(
	const Tile &tile, TilePosition cell, DamageProperties &damage, std::int16_t &power, const CallerWorld &caller) {
	const auto [x, y, layer] = cell;
	if (!tile.OnHit(x, y, damage, power, caller))
		return;
	for (GlobalTile *global : GlobalTileContent::All())
		global->OnHitTile(x, y, layer, damage, caller);
	if (damage.shouldNotify)
		_world.Sound().Play(tile.onHitSound, tile.GetHitboxPosition(x, y));
}

// The particles come before the tile's hook, so they appear even if it returns false.
void TileEdits::OnBreaking(const Tile &tile, TilePosition cell, const CallerWorld &caller, TileUpdateMode mode) {
	const auto [x, y, layer] = cell;
	if (mode != TileUpdateMode::Limited)
		ShowBreaking(tile, cell, caller);
	const bool goesOn = tile.OnBreaking(x, y, caller);
	if (goesOn)
		for (GlobalTile *global : GlobalTileContent::All())
			global->OnBreakingTile(x, y, layer, caller);
	if (mode == TileUpdateMode::Limited)
		return;
	if (goesOn)
		_world.Sound().Play(tile.onBreakingSound, tile.GetHitboxPosition(x, y));
	if (caller.IsLocalPlayer())
		TileContent::RegisterBreak(tile.id, layer);
}

// False from OnDrop stops both the tile's own loot and the global hooks. A tile without loot still
// reaches the global hooks.
void TileEdits::DropLoot(const Tile &tile, TilePosition cell, const CallerWorld &caller) {
	const auto [x, y, layer] = cell;
	if (!tile.OnDrop(x, y, caller))
		return;
	if (tile.lootDrop)
		_world.Entities().ServerSpawnLootEntity(
			*tile.lootDrop, tile.GetHitboxPosition(x, y), WorldEntity::defaultItemPickupDelay, 1);
	for (GlobalTile *global : GlobalTileContent::All())
		global->OnDropTile(x, y, layer, caller);
}

void TileEdits::ShowBreaking(const Tile &tile, TilePosition cell, const CallerWorld &caller) {
	constexpr int sight = 30; // cells from the host's camera
	if (!_world.IsSceneReady() || !tile.OnBreakingParticle(cell.x, cell.y, caller))
		return;
	// Only the host limits the distance, and the limit itself is out: a tile 18 cells across and
	// 24 up is exactly 30 away and shows nothing.
	const Vector2Int way = Vector2Int{cell.x, cell.y} - _world.GetMainCameraIndexPosition();
	if (IsGuest() || std::hypot(way.x, way.y) < sight)
		_world.Particles().SpawnBurst(
			tile.onBreakingSpawnParticleId, tile.GetHitboxPosition(cell.x, cell.y), tile.onBreakingParticleColor);
}

} // namespace tolvaren
