#pragma once

#include <cstddef>

namespace bench {

// How often this thread has called `new`.
std::size_t AllocationsSoFar();

} // namespace bench
