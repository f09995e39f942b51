#pragma once

#include "foundation/DateTime.h"

#include <exception>
#include <memory>
#include <string>

namespace tolvaren {

class TagCompound;

// The ".dat" files in the data folder: a byte count, then one scrambled compound.
struct DeviceFile {
	static std::string Path(const char *file);
	static void Write(const char *file, const TagCompound &tag);
	// Does not wait for the disk. On a failure, the worker thread calls onFailure. Newer content for the same file
	// replaces what still waits. Write and Read wait until the worker is done.
	static void WriteLater(const char *file, const TagCompound &tag, void (*onFailure)(const std::exception &));
	static void AwaitWrites();
	// None when the file is missing or damaged. A damaged file is kept as a copy. Throws when the file cannot be read
	// or copied.
	static std::shared_ptr<TagCompound> Read(const char *file);

	// Gives the smallest date when the stored one is missing or invalid.
	static DateTime ReadDate(const TagCompound &tag, const char *key);
};

} // namespace tolvaren
