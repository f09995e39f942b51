/*
 * Turns compounds into scrambled bytes with their count in front and puts them in the data folder,
 * either at once or through one worker thread. WriteLater leaves the bytes in a map with one entry
 * per file, and the worker takes out entry after entry until the map is empty. Write and Read
 * first wait for the worker, so that an older late write can neither land on top of newer content
 * nor be missed by a reader.
 */
#include "model/device/DeviceFile.h"

#include "engine/App.h"
#include "engine/system/Files.h"
#include "foundation/Format.h"
#include "foundation/threads/FixedThreadRunner.h"
#include "io/DataContainer.h"
#include "io/FileUtility.h"
#include "io/TagCompound.h"

#include <map>
#include <mutex>
#include <utility>

namespace tolvaren {

namespace {

// Keeps the files from being read at a glance; it is no secret.
constexpr std::uint8_t configEncryptionKey = 0x5A;

// The count covers the scrambled part alone: a compound of 100 bytes gives a file of 104. Read
// needs it to know where the compound must end.
std::vector<std::uint8_t> ToDeviceFileBytes(const TagCompound &tag) {
	DataContainer container(512);
	TagSerializerIO::WriteTag(container, tag);
	container.Encrypt(configEncryptionKey);
	const std::span<const std::uint8_t> scrambled = container.ToArraySegment();
	DataContainer whole(static_cast<std::int32_t>(scrambled.size()) + 4);
	whole.WriteInt(static_cast<std::int32_t>(scrambled.size()));
	whole.WriteBytes(scrambled);
	return {whole.ToArraySegment().begin(), whole.ToArraySegment().end()};
}

struct LateWrites {
	struct Job {
		std::vector<std::uint8_t> bytes;
		void (*onFailure)(const std::exception &);
	};

	std::mutex lock;                    // guards `waiting` and `isWriting`
	std::map<std::string, Job> waiting; // by file
	// True from the WriteLater call that starts the worker until TakeNext finds nothing left.
	bool isWriting = false;
	std::unique_ptr<FixedThreadRunner> thread;

	// None when nothing waits; the next WriteLater then starts the worker again.
	auto TakeNext() {
		// Looking for work and clearing the flag happen under one lock. Otherwise a job added
		// between the two would wait with no worker to write it.
		const std::lock_guard guard(lock);
		isWriting = !waiting.empty();
		return isWriting ? waiting.extract(waiting.begin()) : decltype(waiting)::node_type();
	}
	void WriteAll() {
		while (const auto job = TakeNext())
			try {
				engine::Files::Replace(DeviceFile::Path(job.key().c_str()), job.mapped().bytes);
			} catch (const std::exception &error) {
				// The failure goes to the job's own handler and the loop goes on, so one bad file
				// does not hold up the others.
				job.mapped().onFailure(error);
			}
	}
} lateWrites;

} // namespace

std::string DeviceFile::Path(const char *file) {
	return engine::App::DataFolder() + "/" + file;
}

void DeviceFile::Write(const char *file, const TagCompound &tag) {
	AwaitWrites();
	engine::Files::Replace(Path(file), ToDeviceFileBytes(tag));
}

void DeviceFile::WriteLater(const char *file, const TagCompound &tag, void (*onFailure)(const std::exception &)) {
	// The compound becomes bytes on the caller's thread, so the caller may change or drop it right
	// after the call.
	LateWrites::Job job{ToDeviceFileBytes(tag), onFailure};
	{
		const std::lock_guard guard(lateWrites.lock);
		lateWrites.waiting[file] = std::move(job);
		// If the flag was already set, the running worker will still find this job before it
		// stops.
		if (std::exchange(lateWrites.isWriting, true))
			return;
	}
	if (!lateWrites.thread)
		lateWrites.thread =
			std::make_unique<FixedThreadRunner>([] { lateWrites.WriteAll(); }, engine::ThreadPriority::Normal);
	lateWrites.thread->Wait(); // waits briefly: the last run has nothing left to write
	lateWrites.thread->Run();
}

void DeviceFile::AwaitWrites() {
	if (lateWrites.thread)
		lateWrites.thread->Wait();
}

std::shared_ptr<TagCompound> DeviceFile::Read(const char *file) {
	AwaitWrites();
	const std::string path = Path(file);
	if (!engine::Files::Exists(path))
		return nullptr;
	std::vector<std::uint8_t> bytes = engine::Files::Read(path);
	try {
		DataContainer whole(std::move(bytes));
		whole.SeekBegin();
		const std::int32_t count = whole.ReadInt();
		DataContainer container(whole.ReadBytes(count)); // ignores further bytes in files of older versions
		container.Decrypt(configEncryptionKey, count);
		container.SeekBegin();
		std::shared_ptr<TagCompound> tag = TagSerializerIO::ReadTag(container);
		// A compound that parses but ends elsewhere than the count says is treated as damaged too.
		if (container.position != count)
			throw Error(Format("The compound ends at byte {0} of {1}", container.position, count));
		return tag;
	} catch (const std::exception &error) {
		FileUtility::KeepDamaged(file, error.what());
		return nullptr;
	}
}

DateTime DeviceFile::ReadDate(const TagCompound &tag, const char *key) {
	std::int64_t data;
	tag.TryGetDeserialize(key, data);
	try {
		return DateTime::FromData(data);
	} catch (const OutOfRangeError &) {
		return {};
	}
}

} // namespace tolvaren
