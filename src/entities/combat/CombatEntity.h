#pragma once

#include "engine/base/Handle.h"
#include "entities/IPersistentEntity.h"
#include "entities/IThreadPathfindEntity.h"
#include "entities/combat/CombatControllerEntityAI.h"
#include "entities/combat/CreatureValues.h"
#include "entities/combat/EffectList.h"
#include "entities/combat/ICombat.h"
#include "entities/combat/IGroundHumanoid.h"
#include "entities/combat/IProjectileOwnerExtra.h"
#include "foundation/Countdown.h"
#include "foundation/Vector2Int.h"
#include "model/actors/CoreStats.h"
#include "model/actors/Entity.h"

#include <typeinfo>

namespace tolvaren {

class EntityAlwaysActiveBox;
class EntityBody;
class EntityHitbox;
class EntityInteractionHitbox;
class PlayerCharacter;

// A creature. Its controllers make it act and draw it. The host decides everything; a guest shows what the messages
// say. Most kinds have no class of their own, only CreatureValues.
class CombatEntity : public Entity,
					 public ICombat,
					 public IEffectUser,
					 public IFamilyListener,
					 public IGroundHumanoid,
					 public IPersistentEntity,
					 public IProjectileOwnerExtra,
					 public IThreadPathfindEntity {
public:
	using Values = CreatureValues;

	static constexpr float interactingMaximumDistance = 2;

	// `values` must outlive the creature.
	explicit CombatEntity(const Values &values);
	~CombatEntity() override;

	CoreStats baseStats;
	CoreStats stats; // baseStats, changed by the effects
	std::int32_t health;
	bool isDead = false;

	// These exist from its spawn until it is removed.
	engine::Handle<EntityBody> body;
	engine::Handle<EntityHitbox> hitbox;

	// What its controllers share.
	Vector2 entityVelocity; // what its controllers want, without knocks
	bool flipX = false;     // it faces left
	std::optional<Vector2Int> villagePosition;

	// ---- Controllers

	template<class T, class... Arguments> T &AddAI(Arguments &&...arguments) {
		return static_cast<T &>(Adopt(std::make_unique<T>(std::forward<Arguments>(arguments)...)));
	}
	template<class T> T *TryGetAI() const {
		for (const std::unique_ptr<CombatControllerEntityAI> &controller : _controllers)
			if (T *found = dynamic_cast<T *>(controller.get()))
				return found;
		return nullptr;
	}
	template<class T> T &GetAI() const {
		T *found = TryGetAI<T>();
		if (!found)
			FailMissingAI(typeid(T));
		return *found;
	}
	int GetAICount() const { return static_cast<int>(_controllers.size()); }

	// ---- Fighting

	bool Damage(DamageProperties hit, Vector2 hitPosition, Vector2 impulse, const CallerWorld &caller) override;
	void Heal(HealProperties amount, Vector2 healPosition, const CallerWorld &caller) override;
	void Knock(Vector2 impulse, const CallerWorld &caller) override;
	void Kill(const CallerWorld &caller) override;
	bool IsDead() const override { return isDead; }
	std::int32_t GetHealth() const override { return health; }
	void SetHealth(std::int32_t amount) override;
	const CoreStats &GetStats() const override { return stats; }

	EffectList &Effects() override { return _effects; }
	bool CanTakeEffects() const override { return isInitialized && !isDead; }
	void SetNeedStatsRefreshed() override { _statsNeedRefreshed = true; }
	Sync EffectSync(EffectMessage kind) const override;

	bool ContainsFamily(std::string_view family) const override { return !family.empty() && family == _values.family; }
	bool CurrentAgroAt(const CallerWorld &caller, AgroType type) const override;
	// Lets its projectiles pass through a creature of its family, unless CurrentAgroAt calls one hostile to the other.
	bool OnProjectileSkipCasting(const Actor &target) const override;

	// ---- Its place

	// The body's position; `position` is set to it in each step.
	Vector2 GetPosition() const override;
	Vector2 GetInterpolatedPosition() const override;
	// Teleports it, within the map.
	void SetPosition(Vector2 place);
	// Like Body::MoveTo, but within the map.
	void GlideTo(Vector2 place);
	// entityVelocity and the knocks, as of the last step.
	Vector2 GetVelocity() const { return _velocity; }
	bool IsGroundHumanoid() const override { return true; }
	float GetGroundVerticalPoint() const override { return position.y - 0.5f; }

	// ---- What is seen and heard

	// Squashes it for a moment: its drawer adds SquishAdder to the size.
	void PlaySquishAnimation();
	Vector2 SquishAdder() const { return _squish; }
	// An empty name plays nothing.
	void PlaySound(std::string_view group) const;

	// ---- Talking to it, on the host

	void ServerOnInteract(PlayerCharacter &player);
	void CloseInteracting();
	// The player who has its window open. Whoever closes the window resets this.
	std::optional<std::int32_t> interactingPlayerId;

	// ---- For the world

	void OnLoadPhaseOne() override;
	std::shared_ptr<Entity> CreateNewInstance(std::int32_t worldId, Vector2 initialPosition) const override;
	void PreSpawnScaling() override;
	void OnPreClientSpawn(IDataContainer &message) override;
	void OnSpawn() override;
	void OnServerSpawnWriteMessage(IDataContainer &message) override;
	void PostSpawn() override;
	void PrePathfind() override;
	void OnThreadPathfind() override;
	void PostPathfind() override;
	void FixedUpdate() override;
	void Draw(SpriteBatch &batch) override;
	void OnDestroy() override;
	void ReadServerEntityMessage(IDataContainer &message) override;
	void ReadServerOptionalEntityMessage(IDataContainer &message) override;

	PersistentEntityType GetPersistType() const override { return _values.persistType; }
	void OnSavingEntity(TagCompound &data) override;
	void OnReadingSaveEntity(const TagCompound &data) override;

protected:
	// Calls CreatureValues::ai; a class may add its own controllers instead.
	virtual void OnNewInstanceAddCombatAI();
	// Drops the loot, on the host.
	virtual void OnDrop();
	// A creature with a window sets _isInteractable in its constructor and overrides these. OpenInterface returns false
	// if the window stays shut.
	virtual bool OpenInterface(PlayerCharacter &) { return false; }
	virtual void CloseInterface() {}

	bool _isInteractable = false;
	std::string_view _killParticle = "entity_kill_particle";

private:
	CombatControllerEntityAI &Adopt(std::unique_ptr<CombatControllerEntityAI> controller);
	CombatControllerEntityAI &ReadController(IDataContainer &message) const;
	[[noreturn]] void FailMissingAI(const std::type_info &type) const;
	template<class... Arguments, class... Given>
	void CallActive(void (CombatControllerEntityAI::*hook)(Arguments...), Given &...arguments);

	void Die(const CallerWorld &caller);
	void SetImunityFrames(float seconds);
	void ServerFixedUpdate(float seconds);
	void RefreshStats();
	void Move(float seconds);
	void DespawnFarFromPlayers(float seconds);
	void ReadUpdate(IDataContainer &message);

	const Values &_values;
	const LootTable *_lootDrop = nullptr;
	std::vector<std::unique_ptr<CombatControllerEntityAI>> _controllers;
	EffectList _effects{*this, *this};
	engine::Handle<EntityAlwaysActiveBox> _alwaysActiveBox;
	engine::Handle<EntityInteractionHitbox> _interactionHitbox;

	Vector2 _knockImpulse;
	Vector2 _velocity;
	float _imunityLeft = 0;
	bool _statsNeedRefreshed = false;
	Countdown _despawnCheck{1, 0};
	Vector2 _squish;
	float _squishTimeLeft = 0;
};

} // namespace tolvaren
