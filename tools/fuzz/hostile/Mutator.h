#pragma once

#include "foundation/TolvarenRandom.h"

#include <iterator>

namespace tolvaren {

using Bytes = std::vector<std::uint8_t>;

// Spoils real bytes a little, so that much of the code reads them before it finds an error. Most changes keep the
// length, and many put in tricky numbers, such as 0, -1 and NaN.
class Mutator {
public:
	explicit Mutator(std::int32_t seed) : random(seed) {}

	TolvarenRandom random;

	// SpoilAll spoils the header too. SpoilPackedMessage unpacks the content, spoils it and packs it again.
	Bytes SpoilMessage(Bytes packet);
	Bytes SpoilPackedMessage(Bytes packet);
	Bytes SpoilAll(Bytes bytes);
	// A datagram of random bytes, sometimes empty.
	Bytes Noise();
	// Spoils an inflated world file, whose last `tileBytes` bytes are the tiles.
	Bytes SpoilFile(Bytes file, std::size_t tileBytes);

	template<class List> auto &AnyOf(const List &list) { return *std::next(list.begin(), Below(list.size())); }

private:
	void SpoilAt(Bytes &bytes, std::size_t place);
	void SpoilFrom(Bytes &bytes, std::size_t start);
	std::size_t Below(std::size_t end) { return random.NextInt(static_cast<std::int32_t>(end)); }
};

} // namespace tolvaren
