#pragma once

#include "model/actors/CallerWorld.h"

namespace tolvaren {

class DataContainer;
class Effect;

// An effect in a save, or in the PlayerInfo for a guest. A save holds the effect's own state; a guest gets the message
// that starts the effect there.
struct EffectSave {
	std::uint16_t effectId = 0;
	float effectDuration = 0; // seconds left
	float effectStartDuration = 0;
	CallerWorld effectCurrentCaller; // who caused it last
	std::shared_ptr<TagCompound> effectTag;
	std::shared_ptr<DataContainer> effectClientSpawnMessage;

	static EffectSave Create(Effect &effect, bool includeMessage);
	// The effect, still without its owner.
	std::shared_ptr<Effect> Read() const;

	void WriteContainer(IDataContainer &container) const;
	static EffectSave CreateFromContainer(IDataContainer &container);
};

} // namespace tolvaren
