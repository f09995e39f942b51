#pragma once

#include <cstddef>

namespace bench {

// How often this thread has called the plain `operator new`.
std::size_t AllocationsSoFar();

} // namespace bench
