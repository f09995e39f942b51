#pragma once

#include "entities/combat/IEffectUser.h"
#include "net/Sync.h"

namespace tolvaren {

class PlayerCharacter;

// What follows the player's id in a SyncPlayers message.
enum class SyncMessageType : std::uint8_t { PlayerInventory, PlayerCore };

// What follows PlayerCore. Most carry the arguments of the function of the same name.
enum class CoreSyncMessage : std::uint8_t {
	SetHealth,
	Damage,
	Heal,
	Kill,
	Respawn,
	SetHungerPoint,
	SetThirstPoint,
	GainHunger,
	GainThirst,
	DamageHunger,
	DamageThirst,
	KillResidual,
	Knock,
	NewEffect,
	SameEffectSync,
	SyncEffect,
	SyncOtherEffect,
	RemoveEffect,
	SetImunityFrames,
	EffectDataUpdate,
	SetExperience,
	GainExperience,
	ExperienceLevelUpgrade,
	ChangePlayerCharacterType,
	Dash,
	SetMana,
	UseMana,
	GainMana,
};

enum class ToServerCoreSyncMessage : std::uint8_t { Dash };

// Messages about one player; inventory and skills send their own. Host and guest both move the guest's player. While
// the two positions are at most a tile apart, the guest's counts, otherwise the host's.
class PlayerSync : public Sync {
public:
	explicit PlayerSync(PlayerCharacter &player);

	Sync ForEffects(EffectMessage kind) const;

	// In each step: the host sends the player's position, pose and temperature, a guest its own position.
	void AnnounceExtra() const;
	void SendPrediction() const;

	// On a guest: these read what follows the player's id.
	void ReceiveServerPlayerMessage(IDataContainer &message);
	void ReceiveServerPlayerExtraMessage(IDataContainer &message);
	// On the host: these read what a guest has sent.
	void ReceiveClientPlayerCoreMessage(IDataContainer &message);
	void ServerReadClientPredictionMessage(IDataContainer &message);

private:
	void ReceiveServerPlayerCoreMessage(IDataContainer &message);

	PlayerCharacter &_player;
};

} // namespace tolvaren
