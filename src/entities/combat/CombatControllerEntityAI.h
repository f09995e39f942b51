#pragma once

#include "entities/combat/IFamilyListener.h"

#include <cstdint>

namespace tolvaren {

class CombatEntity;
class IDataContainer;
class SpriteBatch;
class Sync;
class TagCompound;

// One part of a creature's behaviour, such as moving or drawing. The creature passes its own calls on to its parts;
// parts that are switched off get all except Draw, FixedUpdate and path-finding.
class CombatControllerEntityAI {
public:
	virtual ~CombatControllerEntityAI() = default;

	// Set by CombatEntity::AddAI.
	CombatEntity *entity = nullptr;
	std::int32_t localId = -1; // place in the creature's list

	bool IsActive() const { return _isActive; }
	void SetActive(bool activate) {
		if (activate != _isActive)
			OnActivateChange(_isActive = activate);
	}

	virtual void OnActivateChange(bool /*isActive*/) {}
	// All parts exist by now: find the others with CombatEntity::GetAI.
	virtual void OnSpawn() {}
	virtual void Draw(SpriteBatch &) {}
	virtual void FixedUpdate() {}
	virtual void OnKill() {}
	virtual void OnDestroy() {}

	// On the host only. OnThreadPathfind may run on a worker: it must change only this part, and not query physics.
	virtual void PrePathfind() {}
	virtual void OnThreadPathfind() {}
	virtual void PostPathfind() {}

	// Messages to this part's copies on the guests.
	virtual void OnServerSpawnWriteMessage(IDataContainer &) {}
	virtual void OnPreClientSpawn(IDataContainer &) {}
	virtual void ServerWriteControllerUpdateOptionalMessage(IDataContainer &) {} // may be lost on the way
	virtual void ClientReadControllerUpdateOptionalMessage(IDataContainer &) {}
	virtual void ReceiveServerControllerAIMessage(IDataContainer &) {} // sent with GetSync
	// Reads a CreatureOptionalMessage::ControllerSync, after its index.
	virtual void ReceiveServerOptionalControllerAIMessage(IDataContainer &) {}

	virtual void OnSaving(TagCompound &) {}
	virtual void ReadSaving(const TagCompound &) {}

	// Whether this part gives its creature that attitude towards the caller. No part in the game does, not even those
	// that hunt.
	virtual bool CurrentAgroAt(const CallerWorld &, AgroType) const { return false; }

protected:
	// Sends messages to this part's copies on the guests.
	Sync GetSync() const;

private:
	bool _isActive = true;
};

} // namespace tolvaren
