#pragma once

#include "sound/Clips.h"

#include <cstdint>
#include <vector>

namespace forge {

// The bytes of a WAV file: 16 bit samples, or IMA ADPCM (a quarter of the size) for clips of three seconds and more.
std::vector<std::uint8_t> ToWaveFile(const Clip &clip);

} // namespace forge
