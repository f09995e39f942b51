/*
 * Stores and looks up bytes by key, and takes one step off every lifetime in FixedUpdate.
 */
#include "world/WorldBuffer.h"

namespace tolvaren {

std::uint8_t WorldBuffer::GetByteTickBuffer(const std::string &key, std::uint8_t defaultValue) const {
	const Entry *entry = _entries.Find(key);
	return entry ? entry->value : defaultValue;
}

void WorldBuffer::WriteByteTickBuffer(const std::string &key, std::uint8_t value, int frameLifetime) {
	_entries.Add(key, {value, frameLifetime});
}

void WorldBuffer::FixedUpdate() {
	// A lifetime of 2 outlasts one call; 0 expires in the first, as 1 does.
	for (auto &[key, entry] : _entries)
		if (--entry.stepsLeft <= 0)
			_entries.Remove(key);
}

} // namespace tolvaren
