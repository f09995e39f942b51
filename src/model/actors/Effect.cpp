/*
 * Clones an effect for a holder and changes its times while it runs: by renewal, from a tag or
 * through a message to a guest.
 */
#include "model/actors/Effect.h"

#include "io/IDataContainer.h"
#include "io/TagCompound.h"

#include <algorithm>

namespace tolvaren {

void Effect::OnSameEffectOverride(Effect &effect) {
	// A renewal never shortens the effect: with 8 seconds left, a new 5 gives 8 and a new 20 gives
	// 20. startDuration follows, even if it was higher before.
	startDuration = duration = std::max(duration, effect.duration);
	currentAdder = effect.currentAdder;
}

void Effect::OnEffectDataUpdate(const TagCompound &tagCompound) {
	// The current value is also the fallback, so entries that the tag lacks stay as they are.
	tagCompound.TryGetDeserialize("start_duration", startDuration, startDuration);
	tagCompound.TryGetDeserialize("duration", duration, duration);
	tagCompound.TryGetDeserialize("current_adder", currentAdder, currentAdder);
}

void Effect::ServerWriteEffectDataUpdate(IDataContainer &message) {
	// currentAdder is not part of this message, so a guest's value stays unchanged.
	message.WriteFloat(startDuration);
	message.WriteFloat(duration);
}

void Effect::ClientReadEffectDataUpdate(IDataContainer &message) {
	startDuration = message.ReadFloat();
	duration = message.ReadFloat();
}

std::shared_ptr<Effect> Effect::CreateNewInstance() const {
	std::shared_ptr<Effect> instance = CreateSameClass<Effect>();
	instance->duration = duration;
	instance->displayTexture = displayTexture;
	return instance;
}

} // namespace tolvaren
