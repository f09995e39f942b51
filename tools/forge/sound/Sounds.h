#pragma once

#include <filesystem>
#include <string>

namespace forge {

// Writes all sounds of the list source/sounds.tsv as WAV files into the target folder, at the paths the game asks for.
// Throws when no code makes a listed sound, or when code makes a sound that is not listed. Does nothing if all files
// are there, and neither this program nor the list has changed since the last time.
void WriteSounds(const std::filesystem::path &source, const std::filesystem::path &target);

// For people who design sounds. Makes all clips whose name contains the filter, writes them into the folder and prints
// their length, peak, loudness, fade, average frequency and seam. Of a loop it measures only the left channel.
void MeasureSounds(const std::filesystem::path &folder, const std::string &filter);

} // namespace forge
