/*
 * Runs the long jobs on a world and turns their errors into a request to quit that world.
 * Creating, loading, repairing and migrating share one path: Start runs a job on the job thread,
 * Attempt catches what it throws, and the result is posted to the main thread. Saving a loaded
 * world is split: the caller's thread collects the state, and the save thread writes the file.
 * Worlds are passed to the threads by reference, so they must outlive the work.
 */
#include "app/worlds/WorldLoader.h"

#include "engine/system/Files.h"
#include "foundation/ExceptionHelper.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/threads/MainThread.h"
#include "io/Deflate.h"
#include "io/TagWorldSave.h"
#include "model/Assets.h"
#include "model/TranslationContainer.h"
#include "model/world/WorldGenerationContent.h"
#include "world/IWorldOwner.h"
#include "world/World.h"
#include "world/WorldGenerationConfig.h"

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>

namespace tolvaren {

namespace {

// If the work throws, quits the world with `sentence` and the error's text, and returns false.
template<class Work> bool Attempt(World &world, const char *sentence, Work &&work) {
	try {
		work();
		return true;
	} catch (const std::exception &error) {
		const std::string text = Format("{0}, ex : {1}", sentence, error.what());
		TolvarenDebug::Log(text);
		// The error flag keeps the quit from saving a world that the failed work may have left
		// half done.
		world.Owner().QuitWorld(text, true);
		return false;
	}
}

// The save document without its tiles. On failure, logs and returns null.
std::shared_ptr<ByteWriter> SerializeCompounds(World &world, std::string &reason) {
	try {
		// Shared, so that the save thread can keep the bytes after WriteWorldSave has returned.
		const auto compounds = std::make_shared<ByteWriter>();
		world.CachedSave().SerializeAll();
		world.CachedSave().Write(*compounds);
		return compounds;
	} catch (const std::exception &error) {
		reason = Format("Error when serializing save, ex : {0}", error.what());
		TolvarenDebug::Log(Format("Error saving, ex : {0}", reason));
		return nullptr;
	}
}

// Runs on the job's worker, while no other thread uses the world.
bool WriteDocument(World &world, std::string &reason) {
	// Without compounds, WriteWorld is not called and the files stay untouched.
	const std::shared_ptr<ByteWriter> compounds = SerializeCompounds(world, reason);
	return compounds && WorldFiles::WriteWorld(world, *compounds, reason);
}

// Opens and inflates the file in the same way for loading, repairing and migrating; `read` picks
// the World method that takes the data.
void ReadDocument(World &world, const std::string &path, void (World::*read)(ByteReader &)) {
	std::ifstream file(path, std::ios::binary);
	if (!file)
		throw Error(Format("cannot read {0}: {1}", path, std::strerror(errno)));
	InflateReader reader(file);
	(world.*read)(reader);
}

// The reverse of GetWorldPath: "worlds/Home.world" gives "Home". Only the last extension is cut,
// so "a.b.world" gives "a.b".
std::string SaveNameOf(const std::string &path) {
	return std::filesystem::path(path).stem().string();
}

// ---- Making a world

void SetUpGeneration(World &world, const WorldGenerationConfig &config) {
	world.loadingText->Set(TranslationContainer::GetTranslation("tolvaren:generation#setuping_world_generation"));
	if (std::string reason; Assets::IsIllegalName(config.name) || !WorldFiles::ConfigIsValid(config, reason))
		throw Error(TranslationContainer::GetTranslation("tolvaren:exception.world_generation_config_not_valid"));
	world.Create(config);
	world.isGenerating = true;
	// The passes are shared by successive worlds, so what an earlier generation left in them must
	// go before the first stage.
	for (WorldGeneration *pass : WorldGenerationContent::All())
		pass->Clear();
}

void RunPasses(World &world) {
	// Each stage runs through the passes before the next stage begins, so OnGenerate of the first
	// pass can rely on PreGenerate of the last.
	for (const auto stage :
		{&WorldGeneration::PreGenerate, &WorldGeneration::OnGenerate, &WorldGeneration::PostGenerate})
		for (WorldGeneration *pass : WorldGenerationContent::All())
			(pass->*stage)(world, *world.loadingText);
}

void ExitPasses(World &world, bool succeed) {
	for (WorldGeneration *pass : WorldGenerationContent::All())
		pass->ExitGenerate(world, succeed, *world.loadingText);
}

bool SaveNewWorld(World &world) {
	world.loadingText->Set(TranslationContainer::GetTranslation("tolvaren:saving"));
	world.canSave = true;
	std::string reason;
	// World::Save has to come before the document is serialized. WriteDocument reports its failure
	// through `reason` instead of throwing, so Attempt does not notice it and the quit below is
	// needed.
	const bool isSaved = Attempt(world, "Error saving", [&] { world.Save(); }) && WriteDocument(world, reason);
	world.canSave = false; // so that the quit does not save it again
	if (!isSaved)
		world.Owner().QuitWorld(WorldLoader::SavingFailure(reason), true);
	return isSaved;
}

bool Generate(World &world) {
	const bool isGenerated = Attempt(world, "Error when generating world", [&] { RunPasses(world); });
	// Runs after a failed generation too, so that the passes can clean up; they are told the
	// result. The world is saved only if both steps succeeded.
	const bool isFinished =
		Attempt(world, "Error when exiting world generation", [&] { ExitPasses(world, isGenerated); });
	const bool succeed = isGenerated && isFinished && SaveNewWorld(world);
	world.isGenerating = false;
	return succeed;
}

// ---- Opening a world

bool LoadFile(World &world, const std::string &path) try {
	world.loadingText->Set("Loading File");
	ReadDocument(world, path, &World::Load);
	// Taken from the file and not from the name in its header, so a renamed file is saved back to
	// itself.
	world.saveName = SaveNameOf(path);
	// Set only after the whole file has been read, so that a partly loaded world cannot overwrite
	// its file.
	world.canSave = true;
	return true;
} catch (const std::exception &error) {
	TolvarenDebug::Log(Format("Error loading world, ex : {0}", error.what()));
	// Marked before the quit is requested, so that the menu finds the mark when it lists the
	// worlds again. The error is handled here because Start does not know the path; returning
	// false keeps Attempt from quitting a second time.
	WorldFiles::AddWorldNeedFixing(path);
	world.Owner().QuitWorld(
		Format("Error loading world, ex : {0}: {1}", ExceptionHelper::KindOf(error), error.what()), true);
	return false;
}

// For a repaired or migrated world.
void WriteMended(World &world, const std::string &path) {
	world.saveName = SaveNameOf(path);
	world.loadingText->Set("Saving");
	if (std::string reason; !WriteDocument(world, reason))
		throw Error(WorldLoader::SavingFailure(reason));
}

} // namespace

// The destructor must not leave a thread working on a world that its owner may destroy next.
WorldLoader::~WorldLoader() {
	_jobThread.Wait();
	_saveThread.Wait();
}

void WorldLoader::Start(World &world, const char *sentence, std::function<bool(World &)> job, Callback callback) {
	_jobThread.Wait(); // the last job has called back, but may not have returned yet
	// Only the pointer to the sentence is captured, so it must be a literal or live as long as the
	// job.
	_jobThread.Run([&world, sentence, job = std::move(job), callback = std::move(callback)] {
		// Stays false if the job throws, so the callback comes in that case as well.
		bool succeed = false;
		Attempt(world, sentence, [&] { succeed = job(world); });
		MainThread::Post([callback, succeed] { callback(succeed); });
	});
}

void WorldLoader::Create(World &world, const WorldGenerationConfig &config, Callback callback) {
	// The set-up runs on the caller's thread, and the job does not use the config, so the caller
	// may drop it after this call. A failure is posted like any other result, so the callback does
	// not run inside Create.
	if (Attempt(world, "Error when setupping world generation", [&] { SetUpGeneration(world, config); }))
		Start(world, "Error when generating world", Generate, std::move(callback));
	else
		MainThread::Post([callback = std::move(callback)] { callback(false); });
}

void WorldLoader::Load(World &world, const std::string &path, Callback callback) {
	world.loadingText->Set("Setup loading world");
	Start(
		world, "Error loading world", [path](World &loaded) { return LoadFile(loaded, path); }, std::move(callback));
}

void WorldLoader::Fix(World &world, const std::string &path, Callback callback) {
	world.loadingText->Set("Analyzing");
	const auto job = [path](World &damaged) {
		// Reading comes first, so a file that cannot be repaired leaves no backup behind. The
		// copies must be made before WriteMended, which overwrites both the scratch copy and the
		// world's file.
		ReadDocument(damaged, path, &World::Fix);
		KeepBeforeRepair(path);
		WriteMended(damaged, path);
		// Reached only when the mended file has been written; after a failure the repair is still
		// offered.
		RemoveWorldNeedFixing(path);
		return true;
	};
	Start(world, "Error fixing world", job, std::move(callback));
}

void WorldLoader::Migrate(World &world, const std::string &path, Callback callback) {
	world.loadingText->Set("Analyzing");
	const auto job = [path](World &old) {
		// If the copy throws, the job ends before the world's file is changed.
		KeepBeforeMigration(path);
		ReadDocument(old, path, &World::Migrate);
		WriteMended(old, path);
		return true;
	};
	Start(world, "Error migrating world", job, std::move(callback));
}

void WorldLoader::WriteWorldSave(World &world, SaveCallback callback) {
	// The running save still reads the world's CachedSave, which is about to be serialized anew.
	WaitForThreadSaving();
	std::string reason;
	if (!world.canSave)
		return callback(false, reason);
	// This and the serializing stay on the caller's thread, so the compounds show the state at the
	// moment of the call. Only writing the file is left to the worker.
	world.Save();
	const std::shared_ptr<ByteWriter> compounds = SerializeCompounds(world, reason);
	if (!compounds)
		return callback(false, reason);
	_saveThread.Run([&world, compounds, callback = std::move(callback)] {
		std::string failure;
		const bool succeed = WriteWorld(world, *compounds, failure);
		callback(succeed, failure);
	});
}

std::string WorldLoader::SavingFailure(const std::string &reason) {
	return Format("Error on world saving.\n{0}", reason);
}

bool WorldLoader::SaveAndWait(World &world, std::string &reason) {
	bool succeed = false;
	try {
		// The callback writes to locals of this function, so the wait below must come before they
		// are read or go out of scope. If World::Save throws, no callback comes, and the handler
		// fills in the reason.
		WriteWorldSave(world, [&](bool result, const std::string &failure) {
			succeed = result;
			reason = failure;
		});
	} catch (const std::exception &error) {
		reason = error.what();
		TolvarenDebug::Log(Format("Error saving, ex : {0}", reason));
	}
	WaitForThreadSaving();
	return succeed;
}

} // namespace tolvaren
