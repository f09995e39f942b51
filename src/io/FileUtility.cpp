/*
 * Reads and writes whole files below the data folder. A file that could not be parsed is copied
 * aside, and its path stays in a list until TakeDamagedFiles hands it out.
 */
#include "io/FileUtility.h"

#include "engine/App.h"
#include "engine/system/Files.h"
#include "foundation/TolvarenDebug.h"

#include <utility>

namespace tolvaren {

namespace {

std::vector<std::string> damagedFiles;

std::string InDataFolder(const std::string &path) {
	return engine::App::DataFolder() + "/" + path;
}

} // namespace

bool FileUtility::Exists(const std::string &path) {
	return engine::Files::Exists(InDataFolder(path));
}

void FileUtility::KeepDamaged(const std::string &path, const std::string &reason) {
	std::string copy = path + ".damaged";
	// Looks for the first free name: "a.json.damaged", then "a.json.damaged2", "a.json.damaged3".
	for (int number = 2; engine::Files::Exists(InDataFolder(copy)); number++)
		copy = path + ".damaged" + std::to_string(number);
	engine::Files::Replace(InDataFolder(copy), engine::Files::Read(InDataFolder(path)));
	// Lists the original path, not the copy, and only once the copy is written: an exception above
	// leaves the list as it was.
	damagedFiles.push_back(path);
	TolvarenDebug::LogWarning("Kept the damaged file " + copy + ", ex : " + reason);
}

std::vector<std::string> FileUtility::TakeDamagedFiles() {
	// Empties the list as well, so each find is reported once.
	return std::exchange(damagedFiles, {});
}

void FileUtility::WriteText(const std::string &path, const std::string &text) {
	engine::Files::Replace(InDataFolder(path), std::vector<std::uint8_t>(text.begin(), text.end()));
}

std::optional<std::string> FileUtility::ReadText(const std::string &path) {
	if (!Exists(path))
		return std::nullopt;
	const std::vector<std::uint8_t> bytes = engine::Files::Read(InDataFolder(path));
	return std::string(bytes.begin(), bytes.end());
}

} // namespace tolvaren
