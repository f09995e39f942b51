/*
 * Makes, reads and writes 16-byte identifiers. Parse leans on TryParse and adds the exception.
 * TryParse and ToText go through the same table from digit pairs to bytes, so a written text reads
 * back as the same bytes.
 */
#include "foundation/Guid.h"

#include "foundation/Errors.h"
#include "foundation/containers/Hash.h"

#include <cstring>
#include <random>

namespace tolvaren {

namespace {

// Which byte the n-th pair of digits of the text stands for.
constexpr int guidByteOfPair[16] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};

bool IsBeforeHyphen(int pair) {
	return pair == 3 || pair == 5 || pair == 7 || pair == 9;
}

int HexValue(char digit) {
	if (digit >= '0' && digit <= '9')
		return digit - '0';
	// Setting bit 0x20 turns 'A' into 'a' and leaves lower-case letters alone.
	const char lower = static_cast<char>(digit | 0x20);
	return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

} // namespace

Guid Guid::New() {
	Guid guid;
	std::random_device random;
	for (std::size_t i = 0; i < guid.bytes.size(); i += 4) {
		const std::uint32_t bits = random();
		std::memcpy(&guid.bytes[i], &bits, 4);
	}
	// Byte 7 holds the seventh digit pair, so the third group of the text starts with 4; the next
	// line makes the fourth group start with 8, 9, a or b.
	guid.bytes[7] = static_cast<std::uint8_t>((guid.bytes[7] & 0x0F) | 0x40); // version 4: random
	guid.bytes[8] = static_cast<std::uint8_t>((guid.bytes[8] & 0x3F) | 0x80);
	return guid;
}

Guid Guid::Parse(std::string_view text) {
	Guid guid;
	if (!TryParse(text, guid))
		throw Error("Not a GUID: " + std::string(text));
	return guid;
}

bool Guid::TryParse(std::string_view text, Guid &guid) {
	if (text.size() == 38 &&
		((text.front() == '{' && text.back() == '}') || (text.front() == '(' && text.back() == ')')))
		text = text.substr(1, 36);
	const bool hasHyphens = text.size() == 36;
	if (!hasHyphens && text.size() != 32)
		return false;
	// Filled apart from the caller's guid, which therefore keeps its value when a bad digit turns
	// up halfway.
	Guid result;
	std::size_t position = 0;
	for (int pair = 0; pair < 16; pair++) {
		const int high = HexValue(text[position]), low = HexValue(text[position + 1]);
		if (high < 0 || low < 0)
			return false;
		result.bytes[guidByteOfPair[pair]] = static_cast<std::uint8_t>(high << 4 | low);
		position += 2;
		// The test also steps over the hyphen: after pair 3 it stands at position 8, and the next
		// pair starts at 9.
		if (hasHyphens && IsBeforeHyphen(pair) && text[position++] != '-')
			return false;
	}
	guid = result;
	return true;
}

std::string Guid::ToText() const {
	std::string text;
	for (int pair = 0; pair < 16; pair++) {
		const std::uint8_t byte = bytes[guidByteOfPair[pair]];
		text.push_back("0123456789abcdef"[byte >> 4]);
		text.push_back("0123456789abcdef"[byte & 15]);
		if (IsBeforeHyphen(pair))
			text.push_back('-');
	}
	return text;
}

std::uint32_t HashOf(const Guid &guid) {
	return HashOf(std::string_view(reinterpret_cast<const char *>(guid.bytes.data()), guid.bytes.size()));
}

} // namespace tolvaren
