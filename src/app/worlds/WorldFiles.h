#pragma once

#include "foundation/DateTime.h"
#include "io/WorldFileHeader.h"

#include <string>
#include <vector>

namespace tolvaren {

class ByteWriter;
class World;
struct WorldGenerationConfig;

// The worlds in the data folder: "worlds/" has one file for each, "tempsave/" the scratch copy of its last save, and
// "backups/" dated copies. Any thread may call these functions.
class WorldFiles {
public:
	// How long a repair is offered after a world has failed to load.
	static constexpr TimeSpan fixingTimeSpan = TimeSpan::FromMinutes(20);

	static std::string GetWorldPath(const std::string &saveName);

	// Sorted by name. A file whose header cannot be read is logged and left out.
	static std::vector<WorldFileHeader> ReadWorldHeaders();
	// False only when there are surely none, readable or not.
	static bool HasWorlds();
	// Deletes the scratch copy too, but no backups. A failure is logged.
	static void DeleteWorld(const std::string &path);
	static bool ConfigIsValid(const WorldGenerationConfig &config, std::string &exceptionText);

	// Writes `compounds` and the world's tiles. The old file is only replaced by a complete new one. On failure, logs
	// and sets `reason`.
	static bool WriteWorld(World &world, const ByteWriter &compounds, std::string &reason);
	// Copies the world's file to the backups, unless an earlier call has left an up-to-date copy there. A failure is
	// ignored.
	static void CreateWorldBackup(const World &world);
	// Copies the file to the backups. When that throws, the caller must not write the file.
	static void KeepBeforeMigration(const std::string &path);
	// As KeepBeforeMigration, but also copies the scratch copy, which may be the only good one and is overwritten by
	// the next save.
	static void KeepBeforeRepair(const std::string &path);

	// The worlds that failed to load less than fixingTimeSpan ago. Not saved.
	static void AddWorldNeedFixing(const std::string &path, DateTime failedAt = DateTime::UtcNow());
	static void RemoveWorldNeedFixing(const std::string &path);
	static bool IsWorldNeedFixing(const std::string &path);
};

} // namespace tolvaren
