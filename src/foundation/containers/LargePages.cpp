/*
 * Advises the kernel to use huge pages for the whole 2 MiB stretches inside a block.
 */
#include "foundation/containers/LargePages.h"

#include <sys/mman.h>

namespace tolvaren {

void PreferLargePages([[maybe_unused]] void *block, [[maybe_unused]] std::size_t bytes) {
#ifdef MADV_HUGEPAGE
	constexpr std::size_t largePage = 2 << 20;
	// Moves the local block up to a 2 MiB boundary and shrinks bytes to match; null if no whole
	// page fits.
	if (std::align(largePage, largePage, block, bytes))
		madvise(block, bytes / largePage * largePage, MADV_HUGEPAGE);
#endif
}

} // namespace tolvaren
