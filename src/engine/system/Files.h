#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// Any thread may call these. Whatever fails throws an error that names the file.
struct Files {
	// False only when there is surely no such file. True for a link to a missing file.
	static bool Exists(const std::string &path);
	static std::vector<std::uint8_t> Read(const std::string &path);

	// A crash leaves the old content or the new one, never a part. A file that holds these bytes already is left alone:
	// flushing takes long. A link stays, and the file that it leads to is replaced; throws if that is missing.
	static void Replace(const std::string &path, const std::vector<std::uint8_t> &bytes);
	// Copies `source` just as safely, piece by piece.
	static void ReplaceWithCopy(const std::string &path, const std::string &source);

	// Throws when `to` exists.
	static void Copy(const std::string &from, const std::string &to);

	// A missing file is no error.
	static void Delete(const std::string &path);

	// Makes missing parents too.
	static void MakeFolder(const std::string &path);

	// The sorted paths of the files whose names fit a pattern such as "*.world"; none for a missing folder. Files that
	// cannot be examined, such as broken links, are among them, and fail when they are read.
	static std::vector<std::string> List(const std::string &folder, const std::string &pattern);
};

} // namespace engine
