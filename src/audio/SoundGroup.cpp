/*
 * Builds the numbered clip names of a sound and draws one of them at random.
 */
#include "audio/SoundGroup.h"

#include "foundation/Errors.h"
#include "foundation/TolvarenRandom.h"

namespace tolvaren {

void SoundGroup::AddSound(const std::string &id, int startId, int lowerThanId) {
	// The upper end is left out, so equal bounds add nothing.
	for (int number = startId; number < lowerThanId; number++)
		soundIds.push_back(id + "_" + std::to_string(number));
}

const std::string &SoundGroup::GetRandomizedId() const {
	if (soundIds.empty())
		throw Error("A sound group without sounds cannot be played!");
	return soundIds[TolvarenRandom::instanceRandom.NextInt(0, static_cast<int>(soundIds.size()))];
}

} // namespace tolvaren
