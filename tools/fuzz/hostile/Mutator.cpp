#include "tools/fuzz/hostile/Mutator.h"

#include "io/Deflate.h"
#include "io/TagWorldSave.h"
#include "net/Message.h"

#include <algorithm>
#include <cctype>
#include <cstring>
#include <limits>
#include <map>

namespace tolvaren {

namespace {

template<class T> std::vector<T> OddNumbers() {
	using Limits = std::numeric_limits<T>;
	if constexpr (Limits::is_integer)
		return {0, 1, -1, 2, 5, 63, 127, Limits::max(), Limits::max() - 1, Limits::max() / 2 + 1, Limits::min()};
	else
		return {0, -1, 127.9f, 1e6f, -1e6f, 3e9f, -3e9f, 1e19f, Limits::max(), Limits::lowest(), Limits::min(),
			Limits::infinity(), -Limits::infinity(), Limits::quiet_NaN()};
}

template<class T> void Overwrite(Bytes &bytes, std::size_t place, T value) {
	std::memcpy(&bytes[place], &value, std::min(sizeof value, bytes.size() - place));
}

struct StoredValue {
	std::uint8_t kind;
	std::size_t place;
};

// In the file, a value comes after its kind, the length of its name and the name.
std::map<std::string, std::vector<StoredValue>> FindValues(std::span<const std::uint8_t> compounds) {
	std::map<std::string, std::vector<StoredValue>> values;
	for (std::size_t i = 2; i < compounds.size(); i++) {
		const std::uint8_t kind = compounds[i - 2], length = compounds[i - 1];
		if (kind == 0 || kind > tagKinds || length == 0 || i + length >= compounds.size())
			continue;
		const std::span<const std::uint8_t> name = compounds.subspan(i, length);
		if (std::ranges::all_of(name, [](std::uint8_t letter) { return std::isalpha(letter) || letter == '_'; }))
			values[{name.begin(), name.end()}].push_back({kind, i + length});
	}
	return values;
}

// Keeps the value's type, so that the file stays readable. False if the value is neither a number nor a bool.
bool SpoilNumber(Mutator &mutator, Bytes &file, StoredValue value) {
	return WithTagKind<bool>(value.kind, [&]<class T>() {
		if constexpr (std::is_floating_point_v<T>)
			Overwrite(file, value.place, mutator.AnyOf(OddNumbers<T>()));
		else if constexpr (std::is_same_v<T, bool>)
			file[value.place] ^= 1;
		else if constexpr (std::is_integral_v<T>)
			Overwrite(file, value.place, static_cast<T>(mutator.AnyOf(OddNumbers<std::make_signed_t<T>>())));
		return std::is_arithmetic_v<T>;
	});
}

} // namespace

void Mutator::SpoilAt(Bytes &bytes, std::size_t place) {
	switch (random.NextInt(12)) {
	case 0:
		return Overwrite(bytes, place, random.NextByte());
	case 1:
		return Overwrite(bytes, place, random.NextByte(0, 16));
	case 2:
		return Overwrite<std::uint8_t>(bytes, place, bytes[place] + random.NextInt(-2, 3));
	case 3:
		return Overwrite<std::uint16_t>(bytes, place, random.NextInt(300));
	case 4:
		return Overwrite(bytes, place, AnyOf(OddNumbers<std::int16_t>()));
	case 5:
	case 6:
	case 7:
		return Overwrite(bytes, place, AnyOf(OddNumbers<std::int32_t>()));
	case 8:
		return random.NextBool(2) ? Overwrite(bytes, place, AnyOf(OddNumbers<double>()))
								  : Overwrite(bytes, place, AnyOf(OddNumbers<std::int64_t>()));
	default:
		return Overwrite(bytes, place, AnyOf(OddNumbers<float>()));
	}
}

void Mutator::SpoilFrom(Bytes &bytes, std::size_t start) {
	if (random.NextBool(20))
		bytes.resize(start + Below(bytes.size() - start + 32), random.NextByte(0, 3));
	if (bytes.size() == start)
		return;
	do
		SpoilAt(bytes, start + Below(bytes.size() - start));
	while (random.NextBool(3));
}

Bytes Mutator::SpoilMessage(Bytes packet) {
	SpoilFrom(packet, Message::MESSAGE_OFFSET);
	return packet;
}

Bytes Mutator::SpoilPackedMessage(Bytes packet) {
	Bytes body = DeflateDecompress(std::span(packet).subspan(Message::MESSAGE_OFFSET));
	SpoilFrom(body, 0);
	body = DeflateCompress(body);
	body.insert(body.begin(), packet.begin(), packet.begin() + Message::MESSAGE_OFFSET);
	return body;
}

Bytes Mutator::SpoilAll(Bytes bytes) {
	SpoilFrom(bytes, 0);
	return bytes;
}

Bytes Mutator::Noise() {
	Bytes bytes(Below(1 << Below(14)));
	std::ranges::generate(bytes, [this] { return random.NextByte(); });
	return bytes;
}

Bytes Mutator::SpoilFile(Bytes file, std::size_t tileBytes) {
	const std::size_t tileStart = file.size() - tileBytes;
	// Picks a name first, so that a value saved once has the same chance as one saved for each slot.
	const auto values = FindValues(std::span(file).first(tileStart));
	for (int count = random.NextInt(1, 4); count > 0; count--)
		if (const StoredValue value = AnyOf(AnyOf(values).second);
			!SpoilNumber(*this, file, value) && random.NextBool(12))
			SpoilAt(file, value.place + Below(32));
	// A tile is an id, a texture and a health. Of the id only the low byte changes, to a value from 0 to 3, so that the
	// id still exists.
	constexpr std::size_t tileSize = TagWorldSave::worldTilemapBufferSize;
	for (int count = random.NextBool(4) ? 1 << Below(14) : 0; count > 0; count--) {
		const std::size_t place = Below(tileBytes);
		if (place % tileSize != 1)
			file[tileStart + place] = place % tileSize == 0 ? random.NextByte(0, 4) : random.NextByte();
	}
	return file;
}

} // namespace tolvaren
