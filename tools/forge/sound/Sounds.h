#pragma once

#include <filesystem>
#include <string>

namespace forge {

// Writes every sound that source/sounds.tsv lists below the target folder, as WAV files at the
// paths the game asks for. Throws when no family makes a listed sound, or when one is not listed.
// Does nothing while this program and the list are those of the last time.
void WriteSounds(const std::filesystem::path &source, const std::filesystem::path &target);

// For people who make sounds: writes those whose name contains the filter into the folder, always,
// and prints their length, levels and colour.
void MeasureSounds(const std::filesystem::path &folder, const std::string &filter);

} // namespace forge
