#pragma once

#include <cstdint>

namespace tolvaren {

class EffectList;
class Sync;

// The messages about effects. Creatures and players each send them under numbers of their own.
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

	// Called by the EffectList.
	virtual bool CanTakeEffects() const = 0;
	virtual void SetNeedStatsRefreshed() = 0;
	// The way to the holder's copies on the guests, with the holder's number for that kind of message.
	virtual Sync EffectSync(EffectMessage kind) const = 0;
};

} // namespace tolvaren
