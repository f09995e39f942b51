#pragma once

#include "foundation/DateTime.h"

#include <exception>
#include <memory>
#include <string>

namespace tolvaren {

class TagCompound;

// The small files of the device, in the data folder: a byte count, then one scrambled compound.
struct DeviceFile {
	static std::string Path(const char *file);
	static void Write(const char *file, const TagCompound &tag);
	// The same without waiting for the disk: a worker writes, and tells of a failure. What waits for its turn gives
	// way to something newer for the same file. Write and Read wait until the worker is done.
	static void WriteLater(const char *file, const TagCompound &tag, void (*onFailure)(const std::exception &));
	static void AwaitWrites();
	// None when there is no such file. A damaged one counts as missing too, but is kept beside. One that cannot be
	// read throws.
	static std::shared_ptr<TagCompound> Read(const char *file);

	// "Never" when it is missing or lies outside the calendar.
	static DateTime ReadDate(const TagCompound &tag, const char *key);
};

} // namespace tolvaren
