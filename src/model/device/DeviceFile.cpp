#include "model/device/DeviceFile.h"

#include "engine/App.h"
#include "engine/system/Files.h"
#include "io/DataContainer.h"
#include "io/FileUtility.h"
#include "io/TagCompound.h"

namespace tolvaren {

namespace {

// Keeps the files from being read at a glance; it is no secret.
constexpr std::uint8_t configEncryptionKey = 0x5A;

} // namespace

std::string DeviceFile::Path(const char *file) {
	return engine::App::DataFolder() + "/" + file;
}

void DeviceFile::Write(const char *file, const TagCompound &tag) {
	DataContainer container(512);
	TagSerializerIO::WriteTag(container, tag);
	container.Encrypt(configEncryptionKey);
	const std::span<const std::uint8_t> scrambled = container.ToArraySegment();
	DataContainer whole(static_cast<std::int32_t>(scrambled.size()) + 4);
	whole.WriteInt(static_cast<std::int32_t>(scrambled.size()));
	whole.WriteBytes(scrambled);
	engine::Files::Replace(Path(file), {whole.ToArraySegment().begin(), whole.ToArraySegment().end()});
}

std::shared_ptr<TagCompound> DeviceFile::Read(const char *file) {
	if (!engine::Files::Exists(Path(file)))
		return nullptr;
	try {
		DataContainer whole(engine::Files::Read(Path(file)));
		whole.SeekBegin();
		const std::int32_t count = whole.ReadInt();
		DataContainer container(whole.ReadBytes(count)); // older versions left more bytes behind these
		container.Decrypt(configEncryptionKey, count);
		container.SeekBegin();
		std::shared_ptr<TagCompound> tag = TagSerializerIO::ReadTag(container);
		if (container.position != count)
			throw Error("The compound ends before its file does");
		return tag;
	} catch (const std::exception &error) {
		FileUtility::KeepDamaged(file, error.what());
		return nullptr;
	}
}

} // namespace tolvaren
