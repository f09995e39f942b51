/*
 * Keeps the villages by the cell of their statue, and the owner of each claimed cell, in two maps
 * divided into chunks. The host steps the villages in active chunks, saves them, and announces
 * when one is created, removed, upgraded or looks different. Guests rebuild villages from chunk
 * messages and single announcements, reading the fields in the order in which the host wrote them.
 * A claim names its village by position, so the village has to exist before it gets land, and the
 * land is freed before the village goes.
 */
#include "villages/VillageWorldComponent.h"

#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "io/TagCompound.h"
#include "io/TagWorldSave.h"
#include "model/Content.h"
#include "villages/VillageSave.h"
#include "villages/VillageTiles.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

namespace {

// After its kind, each message has:
enum class VillageMessage : std::uint8_t {
	CreateVillage,     // the cell, the look of its statue
	RemoveVillage,     // the cell
	MasterSyncVillage, // u16 tile of the statue, the cell, a StatueMessage
};

enum class StatueMessage : std::uint8_t {
	ShallowSyncronize, // the look of the statue
	UpgradeClaim,      // no data; shakes the camera
};

using SavedVillages = UnsafeDictionary<Vector2Int, VillageSave>;
using SavedClaims = UnsafeDictionary<Vector2Int, Vector2Int>;

constexpr const char *villagesKey = "world_village";
constexpr const char *villageClaimsKey = "world_village_claim";

// Within guardedMargin tiles of a village's land, only one natural spawn in a hundred is allowed; in a house, or near
// the statue or a light, none.
constexpr int guardedMargin = 10, guardedByLight = 8, guardedSpawnOdds = 100;
constexpr float guardedByStatue = 15;

// The writer holds a reference, so it has to be used while the village still exists.
auto LookOf(const ElfVillage &village) {
	return [&village](IDataContainer &message) { village.WriteShallowSyncronize(message); };
}

const Content<VillageWorldComponent> villageComponent{"VillageWorldComponent", 5, "village"};

} // namespace

ElfVillage *VillageWorldComponent::TryGetVillage(Vector2Int position) const {
	const Owned *village = _villages.Find(position);
	return village ? village->get() : nullptr;
}

void VillageWorldComponent::ServerCreateVillage(Vector2Int position) {
	const ElfVillage &village = *_villages.AddNew(position, std::make_unique<ElfVillage>(*_world, position));
	GetSync().Announce(VillageMessage::CreateVillage, position, LookOf(village));
}

void VillageWorldComponent::ServerRemoveVillage(Vector2Int position) {
	const ElfVillage *village = TryGetVillage(position);
	// A guest may be told to remove a village whose chunk it never loaded.
	if (!village)
		return;
	// Frees the land first, because the list of its cells belongs to the village that is removed
	// below.
	for (const Vector2Int cell : village->claimedTile)
		_claims.Remove(cell);
	_villages.Remove(position);
	GetSync().Announce(VillageMessage::RemoveVillage, position);
}

void VillageWorldComponent::FixedUpdate() {
	if (!IsGuest())
		_villages.ForActiveChunks([](Vector2Int, const Owned &village) { village->FixedUpdate(); });
}

// ---- Land

ElfVillage *VillageWorldComponent::FindClaimant(const CellSquare &cells) const {
	for (const Vector2Int cell : cells.Within(*_world))
		if (const Vector2Int *owner = _claims.Find(cell))
			return TryGetVillage(*owner);
	return nullptr;
}

bool VillageWorldComponent::TryClaim(ElfVillage &village, const CellSquare &land) {
	const CellSquare cells = land.Within(*_world);
	const auto isForeign = [&](Vector2Int cell) {
		// A free cell counts as the village's own, so only land of another village is foreign.
		return GetVillageClaimParent(cell).value_or(village.position) != village.position;
	};
	if (cells.Any(isForeign))
		return false;
	// Each cell is now free or already the village's. Skipping the latter lets a village claim a
	// larger square over its old land.
	for (const Vector2Int cell : cells)
		if (!_claims.Contains(cell))
			Claim(village, cell);
	return true;
}

void VillageWorldComponent::Claim(ElfVillage &village, Vector2Int cell) {
	// Both records have to change together: removal and saving go by claimedTile, while lookups go
	// by _claims.
	_claims.AddNew(cell, village.position);
	village.claimedTile.Add(cell);
}

bool VillageWorldComponent::CanSpawnNatural(Vector2Int cell) const {
	// This is whichever village the search meets first, so it need not own the cell; the house
	// test below looks up the owner separately.
	const ElfVillage *near = FindClaimant({cell, guardedMargin});
	if (!near)
		return true;
	const std::optional<Vector2Int> owner = GetVillageClaimParent(cell);
	const bool isIndoors = owner && _villages.At(*owner)->houses.Claims().ContainsKey(cell);
	// The roll comes last, so the random generator advances only for cells that pass the other
	// tests.
	return !isIndoors && Distance(cell, near->position) > guardedByStatue &&
		!_world->Entities().IsEmitLightNeighour(cell.x, cell.y, guardedByLight) &&
		_world->Random().NextBool(guardedSpawnOdds);
}

// ---- Saves

void VillageWorldComponent::OnNewInstanceAtWorld(World &world) {
	CellComponent::OnNewInstanceAtWorld(world);
	_villages.Attach(world);
	_claims.Attach(world);
	// The gate keeps a pointer to this component, so the component has to live for as long as the
	// world may ask it.
	world.Entities().spawnGates.push_back(
		[this](Vector2Int cell, const EntitySpawnData &) { return CanSpawnNatural(cell); });
}

// Not in OnReading, because that runs on a worker and the clock belongs to the main thread.
void VillageWorldComponent::OnWorldSceneInitialize() {
	_villages.ForEach([](Vector2Int, const Owned &village) { village->ResumeTimeouts(); });
}

void VillageWorldComponent::OnSaving(TagWorldSave &save) {
	SavedVillages villages;
	SavedClaims claims(_claims.Count());
	_villages.ForEach([&](Vector2Int position, const Owned &village) {
		// The entry is added with an empty compound, which the village then fills through the
		// shared pointer.
		village->Save(*villages.Add(position, {position, std::make_shared<TagCompound>()}).data);
		for (const Vector2Int cell : village->claimedTile)
			claims.Add(cell, position);
	});
	save.PlaceHolder(villagesKey, std::move(villages));
	save.PlaceHolder(villageClaimsKey, std::move(claims));
}

void VillageWorldComponent::OnReading(TagWorldSave &save) {
	// Villages come before claims, because a claim can only go to a village that TryGetVillage
	// finds.
	const auto villages = save.GetDeserializeCompound<SavedVillages>(villagesKey);
	for (const auto &[position, saved] : villages) {
		_villages.Check(position);
		// Skips villages that have lost their statue, for instance in a repair: they could never be removed.
		if (_world->GetTileID(position.x, position.y, WorldTilemap::OBJECT_INDEX) == VillageTiles::statue)
			_villages.AddNew(position, std::make_unique<ElfVillage>(*_world, position))->Read(*saved.data);
	}
	for (const auto &[cell, position] : save.GetDeserializeCompound<SavedClaims>(villageClaimsKey)) {
		// Land of a village that was skipped above is dropped and stays free. A claim whose
		// village is not in the save at all throws.
		if (ElfVillage *village = TryGetVillage(position))
			Claim(*village, cell);
		else if (!villages.ContainsKey(position))
			throw Error("Cannot claim tile for an unregistered village!");
	}
}

// ---- Messages

void VillageWorldComponent::AnnounceLook(const ElfVillage &village) const {
	// The order is fixed: kind, tile, cell, statue message, then the look, just as the two
	// receiving methods read it.
	GetSync().Announce(VillageMessage::MasterSyncVillage, VillageTiles::statue.Id(), village.position,
		StatueMessage::ShallowSyncronize, LookOf(village));
}

void VillageWorldComponent::AnnounceUpgrade(const ElfVillage &village) const {
	GetSync().Announce(
		VillageMessage::MasterSyncVillage, VillageTiles::statue.Id(), village.position, StatueMessage::UpgradeClaim);
}

void VillageWorldComponent::ServerWriteChunkMessage(int x, int y, IDataContainer &message) {
	// Claimed land alone makes this true as well, though the entries hold just villages; the land
	// itself is not sent.
	const bool exists = _villages.FindChunk(x, y) || _claims.FindChunk(x, y);
	message.Write(exists);
	if (exists)
		_villages.WriteEntries(
			x, y, message, [](IDataContainer &to, const Owned &village) { village->WriteShallowSyncronize(to); });
}

void VillageWorldComponent::ReceiveServerChunkMessage(int x, int y, IDataContainer &message) {
	_villages.ReadChunk(x, y, message, std::bind_front(&VillageWorldComponent::ReadVillage, this));
}

auto VillageWorldComponent::ReadVillage(IDataContainer &message, Vector2Int position) const -> Owned {
	// The caller has already read the position, so the message must now stand at the start of the
	// look.
	Owned village = std::make_unique<ElfVillage>(*_world, position);
	village->ReadShallowSyncronize(message);
	return village;
}

void VillageWorldComponent::ReceiveServerComponentSyncMessage(IDataContainer &message) {
	switch (message.Read<VillageMessage>()) {
	case VillageMessage::CreateVillage:
		// The cell is read in any case, but a guest without that chunk skips the village, because
		// the chunk brings it later.
		if (const auto position = _villages.ReadChecked<Vector2Int>(message); IsLoaded(position.x, position.y))
			_villages.Set(position, ReadVillage(message, position));
		return;
	case VillageMessage::RemoveVillage:
		return ServerRemoveVillage(_villages.ReadChecked<Vector2Int>(message));
	case VillageMessage::MasterSyncVillage:
		return ReceiveStatueMessage(message);
	}
}

void VillageWorldComponent::ReceiveStatueMessage(IDataContainer &message) const {
	if (const std::uint16_t tile = message.ReadUShort(); tile != VillageTiles::statue)
		throw BadCastError(Format("The object tile {0} is not the centre of a village", tile));
	ElfVillage *village = TryGetVillage(_villages.ReadChecked<Vector2Int>(message));
	if (!village)
		return; // this guest gets the village later, with its chunk
	switch (message.Read<StatueMessage>()) {
	case StatueMessage::ShallowSyncronize:
		return village->ReadShallowSyncronize(message);
	case StatueMessage::UpgradeClaim:
		return village->ShowUpgrade();
	}
}

} // namespace tolvaren
