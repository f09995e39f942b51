#pragma once

#include "entities/combat/ICombat.h"
#include "entities/combat/IEffectUser.h"
#include "entities/combat/IFamilyListener.h"
#include "entities/combat/IGroundHumanoid.h"
#include "entities/combat/IProjectileOwnerExtra.h"
#include "model/actors/Actor.h"
#include "model/actors/CompleteStats.h"
#include "model/items/IItemUser.h"

#include <string>
#include <vector>

namespace tolvaren {

class PlayerCharacterType;
class PlayerDrawing;
class PlayerExperience;
class PlayerHealth;
class PlayerInput;
class PlayerInventory;
class PlayerMovement;
class PlayerSkills;
class PlayerSurvival;
class PlayerSync;
class SpriteBatch;
class World;
struct PlayerInfo;
struct PlayerSpawnInfo;

// One player in a world; every device has all of them. The host decides what happens to a player and announces it.
// A guest does not wait for that when its own player walks or dashes. The parts do the work, and this class calls them
// in order.
class PlayerCharacter final : public Actor,
							  public ICombat,
							  public IItemUser,
							  public IEffectUser,
							  public IProjectileOwnerExtra,
							  public IGroundHumanoid,
							  public IFamilyListener {
public:
	// WorldPlayer makes it with make_shared.
	PlayerCharacter(World &world, const PlayerSpawnInfo &info, std::int32_t spawnId);
	~PlayerCharacter() override;

	World &world;
	const std::int32_t id;
	const std::int32_t spawnId;
	const Guid guid;
	const std::string guidString;
	// Both come from the player's own device.
	const std::shared_ptr<TagCompound> gameData;
	const std::vector<std::uint16_t> avalaiblePlayerCharacterTypes;

	bool isDestroyed = false; // the player has left the world

	// Raised on every device.
	Event<const DamageProperties &> onPlayerDamaged;
	Event<const CallerWorld &> onPlayerKilled;

private:
	struct Parts;
	const std::unique_ptr<Parts> _parts;

public:
	PlayerSync &sync;
	PlayerInput &input;
	PlayerInventory &inventory;
	PlayerMovement &movement;
	PlayerHealth &health;
	PlayerSurvival &survival;
	PlayerExperience &experience;
	PlayerSkills &skills;
	PlayerDrawing &drawing;

	// ---- For WorldPlayer

	void OnSpawn(const PlayerSpawnInfo &info);
	void PostSpawn(); // called when WorldPlayer has added and announced the player
	void FixedUpdate();
	void Destroy();
	// includeMessage: true for a guest, false for the save.
	PlayerInfo GetPlayerInfo(bool includeMessage) const;

	// ---- Who it is

	bool IsLocal() const;
	CallerWorld Caller() const { return CallerWorld::Create(*this); }
	const PlayerCharacterType &CharacterType() const;
	CallerWorldType GetCallerType() const override { return CallerWorldType::Player; }
	std::int32_t GetCallerId() const override { return spawnId; }
	Guid GetCallerGuid() const override { return guid; }
	bool ContainsFamily(std::string_view family) const override;
	bool CurrentAgroAt(const CallerWorld &, AgroType agro) const override { return agro == AgroType::Neutral; }

	// ---- Where it is

	Vector2 GetPosition() const override;
	Vector2Int GetPositionIndex() const override;
	Vector2 GetInterpolatedPosition() const override;
	bool IsGroundHumanoid() const override { return true; }
	float GetGroundVerticalPoint() const override { return GetPosition().y - 0.5f; }
	float GetCurrentDashVelocity() const;
	float GetLookRotation() const; // direction to the pointer
	// Makes the player face left if `flipX`, else right, wherever it walks.
	void LockPlayerFlip(bool flipX, float seconds);

	// ---- Fighting

	bool Damage(DamageProperties hit, Vector2 hitPosition, Vector2 impulse, const CallerWorld &caller) override;
	void Heal(HealProperties amount, Vector2 healPosition, const CallerWorld &caller) override;
	void Knock(Vector2 impulse, const CallerWorld &caller) override;
	void Kill(const CallerWorld &caller) override;
	bool IsDead() const override;
	std::int32_t GetHealth() const override;
	void SetHealth(std::int32_t amount) override;
	const CompleteStats &GetStats() const override;
	void OnProjectileSpawn(ProjectileEntity &projectile) override;

	EffectList &Effects() override;
	bool CanTakeEffects() const override { return !IsDead(); }
	void SetNeedStatsRefreshed() override;
	Sync EffectSync(EffectMessage kind) const override;

	// ---- Living. Gains and losses keep within the limits, and change nothing on a guest.

	void GainHunger(std::int32_t value, const CallerWorld &caller);
	void GainThirst(std::int32_t value, const CallerWorld &caller);
	std::int32_t GetMana() const;
	void UseMana(std::int32_t mana, const CallerWorld &caller);
	void GainExperience(std::int32_t value);
	std::int32_t GetExperienceLevel() const;
	// While the stats are rebuilt: AddGrowthTo adds what the levels bring, then ClampToStats applies the new limits.
	void AddGrowthTo(CompleteStats &stats) const;
	void ClampToStats();

	// ---- Using items

	void SetPointerBusy() override;
	bool GetIsPointerTickDown() const override;
	Vector2 GetPointerPosition() const override;
	Vector2Int GetPointerPositionIndex() const override;
	Vector2 GetPointerPositionDirection() const override;
	float GetItemHoldDelta() const override;
	IInventory &GetInventory() override;
};

} // namespace tolvaren
