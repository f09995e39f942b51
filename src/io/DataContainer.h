#pragma once

#include "io/IDataContainer.h"

namespace tolvaren {

// The plain byte buffer, for files, stored collections and parts of messages.
class DataContainer : public IDataContainer {
public:
	explicit DataContainer(std::int32_t initialCount = 0);

	// `position` starts at the end of the bytes; to read them, call SeekBegin first.
	explicit DataContainer(std::vector<std::uint8_t> bytes);

	// Encrypt scrambles what was written; Decrypt restores `length` bytes from the start. This only keeps the small
	// user files from being read at a glance.
	void Encrypt(std::uint8_t key);
	void Decrypt(std::uint8_t key, std::int32_t length);
};

} // namespace tolvaren
