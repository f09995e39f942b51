#pragma once

#include "foundation/containers/UnsafeDictionary.h"

#include <cstdint>
#include <string>

namespace tolvaren {

// Bytes under keys that expire after a number of steps. Content, which has no state of its own, keeps here what it
// wants to compare in the next step: the biome in which a player wore an item, say.
class WorldBuffer {
public:
	std::uint8_t GetByteTickBuffer(const std::string &key, std::uint8_t defaultValue) const;
	// With a lifetime of 1, the value expires at the end of this step.
	void WriteByteTickBuffer(const std::string &key, std::uint8_t value, int frameLifetime);

	// Call it at the end of every step.
	void FixedUpdate();

private:
	struct Entry {
		std::uint8_t value = 0;
		int stepsLeft = 0;
	};

	UnsafeDictionary<std::string, Entry> _entries;
};

} // namespace tolvaren
