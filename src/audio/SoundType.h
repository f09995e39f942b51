#pragma once

#include <cstdint>

namespace tolvaren {

// Each has its own volume.
enum class SoundType : std::uint8_t { Music, Ambience, Sound, UI };

} // namespace tolvaren
