#include "audio/SoundId.h"

#include "content/Assets.h"

namespace tolvaren {

const SoundGroup *SoundId::Find(std::string_view name) {
	return Assets::GetSoundGroup(name);
}

} // namespace tolvaren
