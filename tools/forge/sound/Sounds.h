#pragma once

#include <filesystem>
#include <string>

namespace forge {

// Writes all sounds of the list source/sounds.tsv as WAV files into the target folder. Throws when no code makes a
// listed sound, or when code makes a sound that is not listed. Does nothing if all files are there, and neither this
// program nor the list has changed.
void WriteSounds(const std::filesystem::path &source, const std::filesystem::path &target);

// For people who design sounds. Writes all clips whose name contains `filter` into the folder, and prints
// measurements of them. Of a loop it measures only the left channel.
void MeasureSounds(const std::filesystem::path &folder, const std::string &filter);

} // namespace forge
