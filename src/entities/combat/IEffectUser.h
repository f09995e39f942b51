#pragma once

#include <cstdint>

namespace tolvaren {

class EffectList;
class Sync;

// Creatures and players send these under different numbers.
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
	// The Sync that sends messages of that kind to the guests' copies of this creature or player.
	virtual Sync EffectSync(EffectMessage kind) const = 0;
};

} // namespace tolvaren
