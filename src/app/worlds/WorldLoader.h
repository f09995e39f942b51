#pragma once

#include "app/worlds/WorldFiles.h"
#include "foundation/threads/ThreadRunner.h"

namespace tolvaren {

// Does the slow work on world files in the background. One worker makes, loads, repairs and migrates worlds, one at a
// time; another writes the saves of a loaded world. The caller must keep a world until the work on it has ended.
class WorldLoader : public WorldFiles {
public:
	using Callback = std::function<void(bool succeed)>;
	using SaveCallback = std::function<void(bool succeed, const std::string &reason)>;

	// Waits for running work.
	~WorldLoader();

	// Each takes a new world, writes its progress into that world's loadingText, and calls back later, on the main
	// thread. A failure is logged and quits the world with the error's text. Only Load gives a world to play; after the
	// others, the world must be closed.
	void Create(World &world, const WorldGenerationConfig &config, Callback callback);
	void Load(World &world, const std::string &path, Callback callback);
	void Fix(World &world, const std::string &path, Callback callback);
	void Migrate(World &world, const std::string &path, Callback callback);

	// Waits for an earlier save, takes the world's present state, and writes it on the worker. The callback comes on
	// the main thread or on the worker; it gets false if the save fails or canSave is not set. Throws, without a
	// callback, when World::Save does.
	void WriteWorldSave(World &world, SaveCallback callback);
	// As WriteWorldSave, but waits until the file is written, and never throws.
	bool SaveAndWait(World &world, std::string &reason);
	// A message to the player about a failed save.
	static std::string SavingFailure(const std::string &reason);
	void WaitForThreadSaving() { _saveThread.Wait(); }

private:
	// If the job throws, quits the world with `sentence` and the error's text.
	void Start(World &world, const char *sentence, std::function<bool(World &)> job, Callback callback);

	ThreadRunner _jobThread;
	ThreadRunner _saveThread{engine::ThreadPriority::Lowest};
};

} // namespace tolvaren
