// Feeds random bytes to the readers of files and messages. tools/fuzz/run builds and starts it.
#include "foundation/Guid.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/Vector3Int.h"
#include "foundation/containers/OrderedSet.h"
#include "io/ByteReader.h"
#include "io/TagCompound.h"
#include "io/TagWorldSave.h"
#include "io/TranslationJSON.h"

#include <cstdlib>

using namespace tolvaren;

namespace {

// Gives its bytes in pieces, as when a file is unpacked.
class PieceReader : public ByteReader {
public:
	// The reader keeps only a view, so the bytes have to outlive it.
	explicit PieceReader(std::span<const std::uint8_t> bytes) : _bytes(bytes) {}

protected:
	// Takes up to 7 bytes off the front: 20 bytes come as 7, 7 and 6, and from then on each piece
	// is empty. An eight-byte value is longer than a piece, so it has to be put together from at
	// least two.
	std::span<const std::uint8_t> NextPiece() override {
		const std::span<const std::uint8_t> piece = _bytes.first(std::min<std::size_t>(_bytes.size(), 7));
		_bytes = _bytes.subspan(piece.size());
		return piece;
	}

private:
	std::span<const std::uint8_t> _bytes;
};

// Tries each entry as each of the types, whatever kind it was stored as. What converts is
// serialised again and thrown away, since only a crash or an exception matters here.
template<class... T> void ConvertToEach(const TagCompound &compound) {
	for (const TagCompound::Entry &entry : compound) {
		const auto convert = [&]<class V>(V restored) {
			if (compound.TryGetDeserialize(entry.tag, restored))
				TagSerializerIO::Serialize(restored);
		};
		(convert(T{}), ...);
	}
}

// Returns a copy, which stays valid when the writer is gone.
std::vector<std::uint8_t> InFileForm(const TagCompound &compound) {
	ByteWriter writer;
	TagSerializerIO::WriteTag(writer, compound);
	const std::span<const std::uint8_t> bytes = writer.bytes.ToArraySegment();
	return {bytes.begin(), bytes.end()};
}

// Compares two written forms and not the input, which may differ from what the writer would
// produce. What was written once has to read back and give the same bytes again. A difference
// aborts, because an exception might be taken for a refusal.
void CheckCompound(const TagCompound &compound) {
	ConvertToEach<Guid, Vector2, Vector2Int, Vector3Int, OrderedSet<std::string>,
		UnsafeDictionary<Vector2Int, Vector2Int>, UnsafeDictionary<Vector2Int, OrderedSet<Vector2Int>>,
		UnsafeDictionary<Vector2Int, std::int32_t>, UnsafeDictionary<Guid, std::shared_ptr<TagCompound>>,
		TagList<Vector2>>(compound);
	const std::vector<std::uint8_t> written = InFileForm(compound);
	ByteReader reader(written);
	if (InFileForm(*TagSerializerIO::ReadTag(reader)) != written)
		std::abort();
}

void ReadOne(std::uint8_t which, std::span<const std::uint8_t> bytes) {
	// Any byte picks a reader: 8 picks case 2, and 5 or 11 the JSON. Cases 0 to 2 read the same
	// format from three kinds of source.
	switch (which % 6) {
	case 0: {
		ByteReader reader(bytes);
		const std::shared_ptr<TagCompound> compound = TagSerializerIO::ReadTag(reader);
		return CheckCompound(*compound);
	}
	case 1: {
		PieceReader reader(bytes);
		const std::shared_ptr<TagCompound> compound = TagSerializerIO::ReadTag(reader);
		return CheckCompound(*compound);
	}
	case 2: {
		DataContainer container(std::vector<std::uint8_t>(bytes.begin(), bytes.end()));
		container.SeekBegin();
		const std::shared_ptr<TagCompound> compound = TagSerializerIO::ReadTag(container);
		return CheckCompound(*compound);
	}
	case 3: {
		PieceReader reader(bytes);
		return TagWorldSave().ReadReplaceAll(reader, true);
	}
	case 4: {
		DataContainer container(std::vector<std::uint8_t>(bytes.begin(), bytes.end()));
		return container.Decompress();
	}
	default:
		Json::Read<TranslationJSON>(std::string(bytes.begin(), bytes.end()));
	}
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *data, std::size_t size) {
	// Without a first byte there is nothing to choose a reader by.
	if (size == 0)
		return 0;
	try {
		// The first byte is the choice and the rest the input, so a single byte tests a reader
		// with no input.
		ReadOne(data[0], {data + 1, size - 1});
	} catch (const Error &) {
		// Readers refuse bad bytes by throwing an Error. Any other exception is a fault.
	}
	return 0;
}
