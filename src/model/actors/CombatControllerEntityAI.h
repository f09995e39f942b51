#pragma once

#include <cstdint>

namespace tolvaren {

class Entity;
class ICombatControllerAIEntity;
class IDataContainer;
class SpriteBatch;
class TagCompound;
struct CallerWorld;

// Whom a creature attacks.
enum class AgroType : std::uint8_t { Friendly, Neutral, Hostile };

// One part of a creature's behaviour: finding targets, moving, attacking, drawing. A creature has a
// list of them and hands its own calls on. Parts that are switched off get no Draw, FixedUpdate and
// path-finding, but everything else.
class CombatControllerEntityAI {
public:
	virtual ~CombatControllerEntityAI() = default;

	ICombatControllerAIEntity *controller = nullptr;
	Entity *entity = nullptr;  // the same creature
	std::int32_t localId = -1; // place in the creature's list

	bool IsActive() const { return _isActive; }
	void SetActive(bool activate) {
		if (activate != _isActive)
			OnActivateChange(_isActive = activate);
	}

	virtual void OnActivateChange(bool /*isActive*/) {}
	// Keeps the three fields above.
	virtual void OnCreated(ICombatControllerAIEntity &caller, Entity &callerEntity, std::int32_t id) {
		controller = &caller;
		entity = &callerEntity;
		localId = id;
	}
	virtual void OnSpawn() {}
	virtual void Draw(SpriteBatch &) {}
	virtual void FixedUpdate() {}
	virtual void OnKill() {}
	virtual void OnDestroy() {}

	// The middle one runs on a worker: it touches only this part and reads the world.
	virtual void PrePathfind() {}
	virtual void OnThreadPathfind() {}
	virtual void PostPathfind() {}

	// The host writes, a joined phone reads.
	virtual void OnServerSpawnWriteMessage(IDataContainer &) {}
	virtual void OnPreClientSpawn(IDataContainer &) {}
	virtual void ServerWriteControllerUpdateOptionalMessage(IDataContainer &) {} // may be lost on the way
	virtual void ClientReadControllerUpdateOptionalMessage(IDataContainer &) {}
	virtual void ReceiveServerControllerAIMessage(IDataContainer &) {}
	virtual void ReceiveServerOptionalControllerAIMessage(IDataContainer &) {}

	virtual void OnSaving(TagCompound &) {}
	virtual void ReadSaving(TagCompound &) {}

	// The creature is aggressive as soon as one part says so.
	virtual bool CurrentAgroAt(const CallerWorld &, AgroType) { return false; }

private:
	bool _isActive = true;
};

} // namespace tolvaren
