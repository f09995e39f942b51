/*
 * Drives traps on world time through two states: at rest until targetCooldown, firing until
 * targetFire. On the host, FixedUpdate steps the active chunks, StepChunk picks the traps that are
 * due, and StartFiring and StopFiring change the state and announce it. Guests do no timing; they
 * apply the announced times through the same two methods. They receive the traps along with the
 * chunks, and later messages build on that state.
 */
#include "components/TrapWorldComponent.h"

#include "components/ComponentTiles.h"
#include "io/TagWorldSave.h"
#include "model/Content.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

// After its kind, each message has the trap's cell.
enum class TrapMessage : std::uint8_t {
	CreateTrap,        // its TrapSaveData
	UpdateTrap,        // nobody sends it
	RemoveTrap,        //
	LimitedUpdateTrap, // f64 targetCooldown
	PostFireCall,      // u16 tile; guests ignore it
	ActivateCall,      // f64 targetFire
};

constexpr const char *trapsKey = "world_trap";

const Content<TrapWorldComponent> trapComponent{"TrapWorldComponent", 6, "trap"};

} // namespace

void TrapWorldComponent::ServerRegisterTrap(TilePosition cell, float fireTime, float cooldown) {
	// With targetCooldown at the present second the trap starts out ready, without a first rest.
	const TrapSaveData &trap =
		_traps.AddNew(cell, {.fireTime = fireTime, .cooldown = cooldown, .targetCooldown = _world->Time().second});
	_trapModifiedEarly.Add(cell);
	GetSync().Announce(TrapMessage::CreateTrap, cell, trap);
}

void TrapWorldComponent::ServerRemoveTrap(TilePosition cell) {
	_traps.Remove(cell);
	GetSync().Announce(TrapMessage::RemoveTrap, cell);
}

std::optional<double> TrapWorldComponent::TryGetTrapTargetCooldown(TilePosition cell) const {
	const TrapSaveData *trap = _traps.Find(cell);
	return trap ? std::optional(trap->targetCooldown) : std::nullopt;
}

void TrapWorldComponent::FixedUpdate() {
	if (!IsGuest())
		_traps.ForEachActiveChunk([this](const auto &chunk) { StepChunk(chunk); });
}

// For example, a ready trap with fireTime 2 and cooldown 5 that is set off at second 100 gets
// targetFire 102. The first step at or after 102, say 102.5, ends the firing and sets
// targetCooldown to 107.5. The loop over the chunk is finished before ServerOnTrapPostFiring runs,
// so changes that a tile makes there cannot disturb the iteration.
void TrapWorldComponent::StepChunk(const CellMap<TrapSaveData>::Chunk &chunk) {
	const double now = _world->Time().second;
	_starting.clear();
	_ending.clear();
	for (const auto &[cell, trap] : chunk) {
		// Because the comparison is negated, a target that is NaN counts as not yet due.
		if (_trapModifiedEarly.Contains(cell) || !(now >= (trap.isFiring ? trap.targetFire : trap.targetCooldown)))
			continue;
		// When ServerActivateTrap returns false, the trap stays ready and is asked again at the
		// next step.
		if (trap.isFiring)
			_ending.push_back(cell);
		else if (GetTile<ITrapTile>(cell).ServerActivateTrap(cell.x, cell.y))
			_starting.push_back(cell);
	}

	for (const TilePosition cell : _starting)
		StartFiring(cell, now + _traps.At(cell).fireTime);
	for (const TilePosition cell : _ending) {
		StopFiring(cell, now + _traps.At(cell).cooldown);
		GetTile<ITrapTile>(cell).ServerOnTrapPostFiring(cell.x, cell.y);
		GetSync().Announce(TrapMessage::PostFireCall, cell, TileAt(cell).id);
	}
	_trapModifiedEarly.Clear();
}

// The time is absolute, so a guest stores the host's value and need not add fireTime to a clock of
// its own. targetCooldown keeps the moment when the trap became ready.
void TrapWorldComponent::StartFiring(TilePosition cell, double targetFire) {
	TrapSaveData *trap = _traps.Find(cell);
	if (!trap)
		throw KeyNotFoundError("Cannot activate client trap");
	trap->isFiring = true;
	trap->targetFire = targetFire;
	GetSync().Announce(TrapMessage::ActivateCall, cell, targetFire);
}

void TrapWorldComponent::StopFiring(TilePosition cell, double targetCooldown) {
	TrapSaveData *trap = _traps.Find(cell);
	if (!trap)
		throw KeyNotFoundError("Cannot limited update client trap");
	trap->isFiring = false;
	trap->targetCooldown = targetCooldown;
	GetSync().Announce(TrapMessage::LimitedUpdateTrap, cell, targetCooldown);
}

void TrapWorldComponent::OnNewInstanceAtWorld(World &world) {
	CellComponent::OnNewInstanceAtWorld(world);
	_traps.Attach(world);
}

void TrapWorldComponent::OnSaving(TagWorldSave &save) {
	save.PlaceHolder(trapsKey, _traps.Convert());
}

void TrapWorldComponent::OnReading(TagWorldSave &save) {
	// The state goes in as it was saved: a trap saved while firing goes on until its targetFire.
	for (const auto &[cell, trap] : save.GetDeserializeCompound<decltype(_traps)::Saved>(trapsKey)) {
		_traps.Check(cell);
		// Skips traps whose tile is gone, as after a repair: near a player, each would close the world with an error.
		if (FindTile<ITrapTile>(cell))
			_traps.AddNew(cell, trap);
	}
}

void TrapWorldComponent::ServerWriteChunkMessage(int x, int y, IDataContainer &message) {
	_traps.WriteChunk(x, y, message);
}

void TrapWorldComponent::ReceiveServerChunkMessage(int x, int y, IDataContainer &message) {
	_traps.ReadChunk(x, y, message);
}

void TrapWorldComponent::ReceiveServerComponentSyncMessage(IDataContainer &message) {
	const auto type = message.Read<TrapMessage>();
	// Relies on ActivateCall being the last kind. One added after it would be dropped here.
	if (type > TrapMessage::ActivateCall)
		return;
	const auto cell = _traps.ReadChecked<TilePosition>(message);
	// Dropping the message loses nothing, since the chunk brings the current state of its traps
	// when it arrives.
	if (!IsLoaded(cell.x, cell.y))
		return;
	switch (type) {
	case TrapMessage::CreateTrap:
		_traps.AddNew(cell, message.Read<TrapSaveData>());
		return;
	case TrapMessage::RemoveTrap:
		return ServerRemoveTrap(cell);
	case TrapMessage::LimitedUpdateTrap:
		return StopFiring(cell, message.ReadDouble());
	case TrapMessage::ActivateCall:
		return StartFiring(cell, message.ReadDouble());
	default:
		return;
	}
}

} // namespace tolvaren
