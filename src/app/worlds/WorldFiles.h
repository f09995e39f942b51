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
// "backups/" dated copies from when something went wrong. Any thread may call.
class WorldFiles {
public:
	// For so long a world that failed to load is offered for repair.
	static constexpr TimeSpan fixingTimeSpan = TimeSpan::FromMinutes(20);

	static std::string GetWorldPath(const std::string &saveName);

	// Sorted by name. A file whose header cannot be read is logged and left out.
	static std::vector<WorldFileHeader> ReadWorldHeaders();
	// Its scratch copy goes too, its backups stay. A failure is logged.
	static void DeleteWorld(const std::string &path);
	// If not, the text tells the player why.
	static bool ConfigIsValid(const WorldGenerationConfig &config, std::string &exceptionText);

	// Packs the compounds and the world's tiles. The old file stays as it is until the new one is whole. A failure is
	// logged, and the text gets its reason.
	static bool WriteWorld(World &world, const ByteWriter &compounds, std::string &reason);
	// Copies its last good file, called by the name and the time, unless there is a copy since the last save that
	// succeeded. Does what it can and says nothing.
	static void CreateWorldBackup(const World &world);
	// Throws when it cannot, and then the file is not to be written.
	static void KeepBeforeMigration(const std::string &path);
	// The same, also for the scratch copy, which may be the only good one and is overwritten by the next save.
	static void KeepBeforeRepair(const std::string &path);

	// Remembered only while the program runs.
	static void AddWorldNeedFixing(const std::string &path, DateTime failedAt = DateTime::UtcNow());
	static void RemoveWorldNeedFixing(const std::string &path);
	static bool IsWorldNeedFixing(const std::string &path);
};

} // namespace tolvaren
