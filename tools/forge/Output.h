#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <vector>

namespace forge {

// Also makes the folders. A file that already holds these bytes keeps its old date. Any thread.
void WriteIfChanged(const std::filesystem::path &file, const std::vector<std::uint8_t> &bytes);

// Calls work(0) to work(count - 1) on all cores and waits. An exception ends the work and is thrown again here.
void OnAllCores(int count, const std::function<void(int)> &work);

} // namespace forge
