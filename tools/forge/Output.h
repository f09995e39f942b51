#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <vector>

namespace forge {

// Writes the file, unless it already holds these bytes, so that its time stays. Makes its folders. Any thread.
void WriteIfChanged(const std::filesystem::path &file, const std::vector<std::uint8_t> &bytes);

// Calls work(0) to work(count - 1) on all cores and waits. An exception ends the work and is thrown again here.
void OnAllCores(int count, const std::function<void(int)> &work);

} // namespace forge
