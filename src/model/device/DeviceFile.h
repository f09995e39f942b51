#pragma once

#include <memory>
#include <string>

namespace tolvaren {

class TagCompound;

// The small files of the device, in the data folder: a byte count, then one scrambled compound.
struct DeviceFile {
	static std::string Path(const char *file);
	static void Write(const char *file, const TagCompound &tag);
	// None when there is no such file. A damaged one counts as missing too, but is kept beside.
	static std::shared_ptr<TagCompound> Read(const char *file);
};

} // namespace tolvaren
