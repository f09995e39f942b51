/*
 * Passes names to SoundAssets, which decides between null and an exception.
 */
#include "audio/SoundId.h"

#include "audio/SoundAssets.h"

namespace tolvaren {

const SoundGroup *SoundId::Find(std::string_view name) {
	return SoundAssets::GetSoundGroup(name);
}

} // namespace tolvaren
