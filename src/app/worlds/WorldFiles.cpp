/*
 * Keeps the world files on disk: it lists them, writes them, copies them to the backups and
 * deletes them. A save goes first to a scratch copy and only then over the real file, so a failure
 * while writing leaves the old world intact. Two tables in memory, each behind its own lock,
 * remember which worlds lately failed to load and which backups are still up to date. Both are
 * keyed by the path of the world as text, so a path must be spelled the same way wherever it is
 * used. The menu functions log their errors, while the copies made before a repair or migration
 * throw, because the caller must then stop.
 */
#include "app/worlds/WorldFiles.h"

#include "engine/App.h"
#include "engine/system/Files.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/Utf8.h"
#include "io/Deflate.h"
#include "io/TagWorldSave.h"
#include "model/Assets.h"
#include "world/World.h"
#include "world/WorldGenerationConfig.h"

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>

namespace tolvaren {

namespace {

// The slash at the end is needed, since file names are appended to these without a separator.
constexpr const char *savePath = "worlds/", *tempSavePath = "tempsave/", *backupSavePath = "backups/";
constexpr const char *backupTime = "dd_MM_yyyy_H_mm_ss";

// File names may have 255 bytes, and a backup being written adds a date and a suffix.
constexpr std::size_t longestName = 255 - std::string_view("31_12_2026_23_59_59.world.new-XXXXXX").size();

std::mutex fixingLock;
std::map<std::string, DateTime> recentWorldNeedFixing;

// Also held while a backup is being copied, so that a second caller waits and then finds the
// finished copy instead of making another.
std::mutex backupLock;
std::map<std::string, std::string> lastBackups; // from a world's path to that of the backup made since its last save

std::string FolderPath(const char *folder) {
	return engine::App::DataFolder() + "/" + folder;
}

// "worlds/Home.world" gives "tempsave/Home.world", the file that WriteScratchCopy makes for the
// saveName "Home".
std::string GetScratchPath(const std::string &worldPath) {
	return FolderPath(tempSavePath) + std::filesystem::path(worldPath).filename().string();
}

// Makes the folder, too.
std::string NewFilePath(const char *folder, const std::string &name) {
	engine::Files::MakeFolder(FolderPath(folder));
	return FolderPath(folder) + name + ".world";
}

std::vector<std::string> ListWorlds() {
	engine::Files::MakeFolder(FolderPath(savePath));
	return engine::Files::List(FolderPath(savePath), "*.world");
}

WorldFileHeader ReadWorldHeader(const std::string &path) {
	std::ifstream file(path, std::ios::binary);
	// The stream does not throw by itself when opening fails, so the reason is taken from errno
	// before another call can change it.
	if (!file)
		throw Error(std::strerror(errno));
	InflateReader reader(file);
	TagWorldSave save;
	save.ReadReplaceHeader(reader, false);
	// The values are passed by position, so their order must not change.
	return {save.HeaderGetDeserializeCompound<std::string>("world_name"),
		save.HeaderGetDeserializeCompound<std::string>("world_seed"),
		save.HeaderGetDeserializeCompound<std::int32_t>("world_width"),
		save.HeaderGetDeserializeCompound<std::int32_t>("world_height"), path, WorldFiles::IsWorldNeedFixing(path),
		save.HeaderGetDeserializeCompound<std::int32_t>("world_version_id")};
}

// Ignores the case of ASCII letters, so "apple" comes before "Banana". Names that differ only in
// case count as equal, and the stable sort then keeps their listed order.
bool IsNamedBefore(const WorldFileHeader &a, const WorldFileHeader &b) {
	// The parameter is unsigned because std::tolower is undefined for negative values, which the
	// bytes of non-ASCII letters can have as plain char.
	const auto lower = [](unsigned char letter) { return std::tolower(letter); };
	return std::ranges::lexicographical_compare(a.name, b.name, {}, lower, lower);
}

// Knows only the spaces that keyboards usually type.
bool IsBlank(std::string_view text) {
	constexpr std::u32string_view blanks = U" \u00A0\u202F\u3000";
	// The loop has no step of its own, because utf8::Next moves the position past the character it
	// reads. Empty text skips the loop and counts as blank.
	for (std::size_t position = 0; position < text.size();)
		if (blanks.find(utf8::Next(text, position)) == blanks.npos)
			return false;
	return true;
}

// Never replaces an older copy.
std::string KeepCopy(const std::string &source, const std::string &name) {
	std::string copy = NewFilePath(backupSavePath, name);
	// A taken name "x" is followed by "x_2", then "x_3", until one is free.
	for (int number = 2; engine::Files::Exists(copy); number++)
		copy = NewFilePath(backupSavePath, Format("{0}_{1}", name, number));
	engine::Files::Copy(source, copy);
	return copy;
}

std::string WriteScratchCopy(World &world, const ByteWriter &compounds) {
	const std::string path = NewFilePath(tempSavePath, world.saveName);
	// Another user may own the old copy, even an empty one. A first one is private, like the world.
	engine::Files::ReplaceWithCopy(path, "/dev/null");
	std::error_code ignored; // if the copy stays write-protected, opening it says so
	using std::filesystem::perms;
	std::filesystem::permissions(
		path, perms::owner_read | perms::owner_write, std::filesystem::perm_options::add, ignored);
	std::ofstream file(path, std::ios::binary);
	if (file)
		world.CachedSave().WriteFile(file, compounds);
	// Closing writes out what is still buffered, so a full disk may show only here. The check
	// below therefore covers opening, writing and closing together.
	if (file)
		file.close();
	if (!file)
		throw Error(Format("cannot write {0}: {1}", path, std::strerror(errno)));
	return path;
}

} // namespace

// Must give the same text as NewFilePath does in WriteWorld, or a save would not clear the entry
// that CreateWorldBackup has made in lastBackups. Unlike NewFilePath, it does not make the folder.
std::string WorldFiles::GetWorldPath(const std::string &saveName) {
	return FolderPath(savePath) + saveName + ".world";
}

std::vector<WorldFileHeader> WorldFiles::ReadWorldHeaders() {
	std::vector<std::string> paths;
	try {
		paths = ListWorlds();
	} catch (const std::exception &error) {
		TolvarenDebug::Log(Format("Error listing worlds, ex : {0}.", error.what()));
	}
	std::vector<WorldFileHeader> headers;
	for (const std::string &path : paths)
		try {
			headers.push_back(ReadWorldHeader(path));
		} catch (const std::exception &error) {
			TolvarenDebug::Log(Format("Error reading world header {0}, ex : {1}.", path, error.what()));
		}
	std::ranges::stable_sort(headers, IsNamedBefore);
	return headers;
}

bool WorldFiles::HasWorlds() {
	try {
		return !ListWorlds().empty();
	} catch (const std::exception &) {
		return true;
	}
}

void WorldFiles::DeleteWorld(const std::string &path) {
	try {
		// The world goes first: if deleting it throws, its repair mark and its scratch copy stay
		// with it.
		engine::Files::Delete(path);
		RemoveWorldNeedFixing(path); // a new world may get the same path
		engine::Files::Delete(GetScratchPath(path));
	} catch (const std::exception &error) {
		TolvarenDebug::Log(Format("Error deleting file, ex : {0}", error.what()));
	}
}

// The first check that fails sets the text, and an empty text means valid. Names are limited to
// 219 bytes, which is 255 less the 36 of the longest date and suffix; the limit counts bytes, so a
// name with accented letters may have fewer characters. Length is tested before the file is looked
// up, as a lookup with an overlong name can itself fail.
bool WorldFiles::ConfigIsValid(const WorldGenerationConfig &config, std::string &exceptionText) try {
	if (config.width % WorldTilemap::CHUNK_SIZE != 0 || config.height % WorldTilemap::CHUNK_SIZE != 0)
		exceptionText = Format("World size must be {0} range", WorldTilemap::CHUNK_SIZE);
	else if (IsBlank(config.name))
		exceptionText = "World name cannot be empty";
	else if (config.name.size() > longestName)
		exceptionText = "World name is too long";
	else if (engine::Files::Exists(GetWorldPath(config.name)))
		exceptionText = "A world save is located with the same name";
	else
		exceptionText.clear();
	return exceptionText.empty();
} catch (const std::exception &error) {
	exceptionText = error.what();
	return false;
}

bool WorldFiles::WriteWorld(World &world, const ByteWriter &compounds, std::string &reason) {
	std::string scratchCopy;
	try {
		scratchCopy = WriteScratchCopy(world, compounds);
	} catch (const std::exception &error) {
		reason = error.what();
		TolvarenDebug::Log(Format("Fatal error while saving, {0}", reason));
		// The real file has not been touched yet, so this keeps the last complete save.
		CreateWorldBackup(world);
		return false;
	}
	try {
		const std::string path = NewFilePath(savePath, world.saveName);
		engine::Files::ReplaceWithCopy(path, scratchCopy);
		// The backup is now older than the file, so forgetting it makes the next CreateWorldBackup
		// copy again. After a failed save the entry stays, and repeated failures do not fill the
		// folder.
		const std::lock_guard guard(backupLock);
		lastBackups.erase(path);
		return true;
	} catch (const std::exception &error) {
		reason = error.what();
		TolvarenDebug::Log(Format("Error saving, ex : {0}", reason));
		return false;
	}
}

void WorldFiles::CreateWorldBackup(const World &world) {
	try {
		const std::string path = GetWorldPath(world.saveName);
		// The name comes from the file's header, and could contain a path to another folder.
		const std::string &name = Assets::IsIllegalName(world.name) ? world.saveName : world.name;
		const std::lock_guard guard(backupLock);
		// A path without an entry gets an empty one here. It is filled only after the copy has
		// succeeded, so a failed attempt is tried again by the next call.
		std::string &last = lastBackups[path];
		if (!last.empty() && engine::Files::Exists(last)) // the player may have deleted it
			return;
		const std::string backup = NewFilePath(backupSavePath, name + DateTime::Now().ToText(backupTime));
		engine::Files::Copy(path, backup);
		last = backup;
	} catch (const std::exception &) {
		// The caller reports the error that made the backup necessary.
	}
}

void WorldFiles::KeepBeforeMigration(const std::string &path) {
	KeepCopy(path, DateTime::Now().ToText(backupTime));
}

void WorldFiles::KeepBeforeRepair(const std::string &path) {
	const std::string time = DateTime::Now().ToText(backupTime);
	// Both copies carry the same time, which shows that they belong together. Either both are kept
	// or the call throws.
	const std::string kept = KeepCopy(path, time);
	try {
		if (engine::Files::Exists(GetScratchPath(path)))
			KeepCopy(GetScratchPath(path), "tempsave" + time);
	} catch (const std::exception &) {
		engine::Files::Delete(kept); // the disk may be full, and other worlds need the space
		throw;
	}
}

void WorldFiles::AddWorldNeedFixing(const std::string &path, DateTime failedAt) {
	const std::lock_guard guard(fixingLock);
	// A repeated failure replaces the time, so the repair is offered for the full span again.
	recentWorldNeedFixing[path] = failedAt;
}

void WorldFiles::RemoveWorldNeedFixing(const std::string &path) {
	const std::lock_guard guard(fixingLock);
	recentWorldNeedFixing.erase(path);
}

bool WorldFiles::IsWorldNeedFixing(const std::string &path) {
	const std::lock_guard guard(fixingLock);
	const auto failure = recentWorldNeedFixing.find(path);
	// An old entry stays in the table but no longer counts: after a failure at 12:00 this is true
	// at 12:19 and false from 12:20. The stored times must be UTC, too.
	return failure != recentWorldNeedFixing.end() && DateTime::UtcNow() - failure->second < fixingTimeSpan;
}

} // namespace tolvaren
