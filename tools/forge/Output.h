#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <vector>

namespace forge {

// Writes the file with its folders, unless it already holds these very bytes. Any thread.
void WriteIfChanged(const std::filesystem::path &file, const std::vector<std::uint8_t> &bytes);

// Calls work(0) to work(count - 1) on all cores. The first exception is thrown again here.
void OnAllCores(int count, const std::function<void(int)> &work);

} // namespace forge
