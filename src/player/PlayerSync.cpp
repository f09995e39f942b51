/*
 * Carries one player's state between host and guests. Single events go out through the Sync base
 * and come back in through ReceiveServerPlayerMessage, which passes each kind to the part of the
 * player that it concerns. Position, pose and temperature travel apart from these, in the messages
 * of AnnounceExtra. For a guest's own player, SendPrediction and ServerReadClientPredictionMessage
 * let the guest lead, as long as both sides nearly agree.
 */
#include "player/PlayerSync.h"

#include "entities/combat/EffectList.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerDrawing.h"
#include "player/PlayerExperience.h"
#include "player/PlayerHealth.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSkills.h"
#include "player/PlayerSurvival.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"

#include <algorithm>

namespace tolvaren {

namespace {

// Used on both sides: the host accepts a guest's position up to this distance, and the guest takes
// the host's beyond it. Different values would leave a gap or an overlap between the two rules.
constexpr float predictionThreshold = 1;

// In the order of EffectMessage.
constexpr CoreSyncMessage effectMessages[] = {CoreSyncMessage::NewEffect, CoreSyncMessage::SameEffectSync,
	CoreSyncMessage::SyncEffect, CoreSyncMessage::SyncOtherEffect, CoreSyncMessage::RemoveEffect,
	CoreSyncMessage::EffectDataUpdate};

} // namespace

// The first list is what guests read before the kind of message: the player's id, then PlayerCore,
// which ReceiveServerPlayerMessage switches on.
PlayerSync::PlayerSync(PlayerCharacter &player)
	: Sync({ClientActions::SyncPlayers, player.id, SyncMessageType::PlayerCore},
		  {ServerActions::ClientPlayerCoreMessage}),
	  _player(player) {}

Sync PlayerSync::ForEffects(EffectMessage kind) const {
	// The value of `kind` is the index, so a new EffectMessage needs its entry at the same place
	// in the table.
	return Inside(effectMessages[static_cast<std::size_t>(kind)]);
}

void PlayerSync::ReceiveServerPlayerMessage(IDataContainer &message) {
	switch (message.Read<SyncMessageType>()) {
	case SyncMessageType::PlayerInventory:
		return _player.inventory.ReceiveServerInventoryMessage(message);
	case SyncMessageType::PlayerCore:
		return ReceiveServerPlayerCoreMessage(message);
	}
}

void PlayerSync::ReceiveServerPlayerCoreMessage(IDataContainer &message) {
	using enum CoreSyncMessage;
	PlayerCharacter &player = _player;
	const auto kind = message.Read<CoreSyncMessage>();
	// Goes the way of ForEffects backwards: RemoveEffect is found at index 4, and 4 becomes the
	// EffectMessage again.
	if (const auto *effect = std::ranges::find(effectMessages, kind); effect != std::end(effectMessages))
		return player.Effects().Receive(static_cast<EffectMessage>(effect - effectMessages), message);

	switch (kind) {
	case SetHealth:
		// What is announced for a kind must match the parameters of the function named here.
		// SetMana, for one, announces a single std::int32_t and takes the same.
		return Replay(message, player.health, &PlayerHealth::SetHealth);
	case Damage:
		return Replay(message, player.health, &PlayerHealth::Damage);
	case Heal:
		return Replay(message, player.health, &PlayerHealth::Heal);
	case Kill:
		return Replay(message, player.health, &PlayerHealth::Kill);
	case KillResidual:
		return Replay(message, player.health, &PlayerHealth::KillResidual);
	case Respawn:
		return player.health.Respawn();
	case SetImunityFrames:
		return Replay(message, player.health, &PlayerHealth::SetImunityFrames);
	case SetHungerPoint:
		return Replay(message, player.survival, &PlayerSurvival::SetHungerPoint);
	case SetThirstPoint:
		return Replay(message, player.survival, &PlayerSurvival::SetThirstPoint);
	case SetMana:
		return Replay(message, player.survival, &PlayerSurvival::SetMana);
	case Knock:
		return Replay(message, player.movement, &PlayerMovement::Knock);
	case Dash:
		// Not TryDash: the host has already decided that the player can dash, and the guest only
		// shows it.
		return Replay(message, player.movement, &PlayerMovement::ClientDash);
	case SetExperience:
		return Replay(message, player.experience, &PlayerExperience::SetExperience);
	case GainExperience:
		return Replay(message, player.experience, &PlayerExperience::GainExperience);
	case ExperienceLevelUpgrade:
		return Replay(message, player.experience, &PlayerExperience::OnLevelChanged);
	case ChangePlayerCharacterType:
		return Replay(message, player.skills, &PlayerSkills::ChangePlayerCharacterType);
	default:
		return; // ignores gains and losses: the new value comes in a SetHungerPoint or the like
	}
}

void PlayerSync::ReceiveClientPlayerCoreMessage(IDataContainer &message) {
	// TryDash expects length 1, and a guest's message may hold any length. Whether the player can
	// dash is decided here on the host.
	if (message.Read<ToServerCoreSyncMessage>() == ToServerCoreSyncMessage::Dash)
		_player.movement.TryDash(message.ReadPosition().Normalized());
}

// ---- In every step

void PlayerSync::AnnounceExtra() const {
	// ReceiveServerPlayerExtraMessage reads these values in the same order, so a change here needs
	// the same change there. The message may get lost, since the next step sends all of it again.
	const PlayerDrawing &drawing = _player.drawing;
	Sync({ClientActions::SyncPlayersExtra, _player.id})
		.Lossy()
		.Announce(_player.GetPosition(), _player.movement.lookRotation, drawing.flipX, _player.movement.isMoving,
			drawing.lockingFlipTime, drawing.lockingFlipX, _player.survival.temperature,
			_player.survival.temperatureIndex);
}

void PlayerSync::ReceiveServerPlayerExtraMessage(IDataContainer &message) {
	PlayerMovement &movement = _player.movement;
	PlayerDrawing &drawing = _player.drawing;
	const Vector2 position = message.ReadPosition();
	message.ReadInto(movement.lookRotation);
	if (_player.IsLocal()) {
		// A small difference is normal, as the host runs behind the guest's input. At 0.8 the
		// guest keeps its own position; at 1.5 it jumps to the host's.
		if (Distance(position, movement.Position()) > predictionThreshold)
			movement.SetPosition(position);
		// Skips how the local player faces and walks: this device knows better.
		bool flag;
		float time;
		// The values must be read even though they are dropped, because the temperature comes
		// after them.
		message.ReadInto(flag, flag, time, flag);
	} else {
		movement.MoveTo(position);
		message.ReadInto(drawing.flipX, movement.isMoving, drawing.lockingFlipTime, drawing.lockingFlipX);
	}
	message.ReadInto(_player.survival.temperature);
	// Keeps the index in the range from 0 to 6, whatever number arrives.
	_player.survival.temperatureIndex =
		std::clamp(message.ReadInt(), PlayerSurvival::freezingIndex, PlayerSurvival::overheatedIndex);
}

void PlayerSync::SendPrediction() const {
	// Lossy will do: a later step sends a newer position.
	tolvaren::AskHost(ServerActions::ClientPlayerPrediction, PacketFlag::Lossy, _player.GetPosition());
}

void PlayerSync::ServerReadClientPredictionMessage(IDataContainer &message) {
	// The host moves the player only if the guest's position is near its own and in a cell of the
	// map. Otherwise its own position stands, and AnnounceExtra brings the guest back to it.
	const auto position = message.Read<Vector2>();
	const Vector2Int cell = World::GetWorldPositionIndex(position);
	// A position with NaN fails this test too.
	if (Distance(position, _player.GetPosition()) <= predictionThreshold && _player.world.WithinBounds(cell.x, cell.y))
		_player.movement.SetPosition(position);
}

} // namespace tolvaren
