/*
 * Reads and writes UTF-8 one character at a time. Next is the decoder on which Length and Repaired
 * are built; it moves on by at least one byte even in broken text, so their loops end. Callers
 * must keep the position below the size of the text.
 */
#include "engine/base/Utf8.h"

namespace engine::utf8 {

namespace {

constexpr char32_t replacementCharacter = 0xFFFD;

} // namespace

char32_t Next(std::string_view text, std::size_t &position) {
	const auto byte = [&](std::size_t index) { return static_cast<unsigned char>(text[index]); };
	const unsigned char lead = byte(position++);
	if (lead < 0x80)
		return lead;
	// Continuation bytes, 0xC0, 0xC1 and all from 0xF5 cannot start a character.
	const int following = lead >= 0xC2 && lead < 0xE0 ? 1
		: lead >= 0xE0 && lead < 0xF0                 ? 2
		: lead >= 0xF0 && lead < 0xF5                 ? 3
													  : 0;
	if (following == 0)
		return replacementCharacter;
	// Keeps the payload of the first byte: E2 82 AC starts with 2, then becomes 0x82 and 0x20AC.
	char32_t character = lead & (0x3F >> following);
	for (int i = 0; i < following; i++) {
		// Narrower ranges of the second byte keep out overlong sequences, surrogates and all beyond U+10FFFF.
		const unsigned char lowest = i > 0 ? 0x80 : lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
		const unsigned char highest = i > 0 ? 0xBF : lead == 0xED ? 0x9F : lead == 0xF4 ? 0x8F : 0xBF;
		// The unfitting byte is not consumed, as it may start the next character.
		if (position >= text.size() || byte(position) < lowest || byte(position) > highest)
			return replacementCharacter;
		character = character << 6 | (byte(position++) & 0x3F);
	}
	return character;
}

void Append(std::string &text, char32_t character) {
	if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
		character = replacementCharacter;
	if (character < 0x80) {
		text.push_back(static_cast<char>(character));
		return;
	}
	const int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
	// The cast keeps the low byte, whose leading ones count the bytes: 0xC0, 0xE0 or 0xF0 before
	// the payload.
	text.push_back(static_cast<char>((0xFF00 >> (following + 1)) | character >> (6 * following)));
	for (int i = following - 1; i >= 0; i--)
		text.push_back(static_cast<char>(0x80 | (character >> (6 * i) & 0x3F)));
}

int Length(std::string_view text) {
	int length = 0;
	for (std::size_t position = 0; position < text.size(); length++)
		Next(text, position);
	return length;
}

std::string Repaired(std::string text) {
	std::string repaired;
	std::size_t copied = 0;
	for (std::size_t position = 0; position < text.size();) {
		const std::size_t start = position;
		// A genuine U+FFFD is copied like everything else.
		if (Next(text, position) != replacementCharacter || text.compare(start, position - start, "\xEF\xBF\xBD") == 0)
			continue;
		// Copies the intact stretch since the last repair.
		repaired.append(text, copied, start - copied);
		Append(repaired, replacementCharacter);
		copied = position;
	}
	// `copied` is still 0 only if nothing was broken.
	return copied == 0 ? text : repaired.append(text, copied);
}

} // namespace engine::utf8
