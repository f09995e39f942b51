#pragma once

#include <cstdint>

namespace tolvaren {

// The kinds of sound, each with its own volume.
enum class SoundType : std::uint8_t { Music, Ambience, Sound, UI };

} // namespace tolvaren
