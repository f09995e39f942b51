#pragma once

#include <cstdint>
#include <fstream>
#include <string>
#include <vector>

namespace engine {

// The files of the device. Any thread may use them. Whatever fails throws an error that names the file.
struct Files {
	// False only when there is no such file; throws when that cannot be found out. A link counts, even a broken one.
	static bool Exists(const std::string &path);
	static std::vector<std::uint8_t> Read(const std::string &path);

	// Writes beside the file, flushes and renames, so that a crash leaves the old content or the
	// new one, never a part. A file that holds these bytes already is left alone: flushing takes long.
	static void Replace(const std::string &path, const std::vector<std::uint8_t> &bytes);
	// Writes the content of another file just as safely, without having all of it in memory.
	static void ReplaceWithCopy(const std::string &path, const std::string &source);

	// Throws when `to` exists already.
	static void Copy(const std::string &from, const std::string &to);

	// A missing file is no error.
	static void Delete(const std::string &path);

	// Makes the missing parents too.
	static void MakeFolder(const std::string &path);

	// The sorted paths of the files in the folder whose names fit a pattern such as "*.world"; none for a missing
	// folder. What cannot be examined, such as a link that leads nowhere, is among them, and fails when it is read.
	static std::vector<std::string> List(const std::string &folder, const std::string &pattern);

	// Starts at the first byte. A missing file is made, an existing one keeps its content.
	static std::fstream OpenReadWrite(const std::string &path);
};

} // namespace engine
