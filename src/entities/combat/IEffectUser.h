#pragma once

#include <cstdint>

namespace tolvaren {

class EffectList;
class Sync;

// What a host tells of effects. Creatures and players each have their own numbers for these.
enum class EffectMessage : std::uint8_t {
	NewEffect,
	SameEffectSync,
	SyncEffect,
	SyncOtherEffect,
	RemoveEffect,
	EffectDataUpdate,
};

// Whoever carries effects: creatures and players.
class IEffectUser {
public:
	virtual ~IEffectUser() = default;

	virtual EffectList &Effects() = 0;

	// For the EffectList.
	virtual bool CanTakeEffects() const = 0;
	virtual void SetNeedStatsRefreshed() = 0;
	// The holder's envelope, with its number for that kind of message inside.
	virtual Sync EffectSync(EffectMessage kind) const = 0;
};

} // namespace tolvaren
