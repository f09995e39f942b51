#pragma once

#include "io/Json.h"

#include <vector>

namespace tolvaren {

// Records as JSON files in the data folder, such as "settings.json".
struct FileUtility {
	template<class T> static void PersistentJsonWrite(const std::string &path, const T &value) {
		WriteText(path, Json::Write(value));
	}

	// None when the file is missing, holds "null" or is damaged. A damaged file is kept as a copy (see KeepDamaged).
	// Throws when the file cannot be read or copied.
	template<class T> static std::optional<T> PersistentJsonRead(const std::string &path) {
		const std::optional<std::string> text = ReadText(path);
		if (!text)
			return std::nullopt;
		try {
			return Json::Read<T>(*text);
		} catch (const std::exception &error) {
			KeepDamaged(path, error.what());
			return std::nullopt;
		}
	}

	static bool Exists(const std::string &path);

	// Call this before a damaged file is overwritten: it copies the file to one that ends in ".damaged". Earlier copies
	// stay, as they may be better; the new one then ends in ".damaged2" and so on.
	static void KeepDamaged(const std::string &path, const std::string &reason);
	// The files found damaged since the last call, to tell the player about them.
	static std::vector<std::string> TakeDamagedFiles();

private:
	static void WriteText(const std::string &path, const std::string &text);
	static std::optional<std::string> ReadText(const std::string &path);
};

} // namespace tolvaren
