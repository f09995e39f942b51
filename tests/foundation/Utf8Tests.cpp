/*
 * Checks that characters are encoded, counted and, where their bytes are broken, replaced by
 * U+FFFD.
 */
#include "foundation/Utf8.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("utf-8: characters, whatever their bytes") {
	std::string text;
	for (const char32_t character : {U'a', U'\u00e9', U'\u20ac', U'\U0001F600'})
		utf8::Append(text, character);
	CHECK(text == "a\u00e9\u20ac\U0001F600");
	CHECK(utf8::Length(text) == 4);
	CHECK(utf8::Repaired(text) == text);
}

TEST_CASE("utf-8: what is broken becomes one mark each") {
	// A character cut short becomes one mark, however many of its bytes are there. Overlong forms,
	// surrogates and values above U+10FFFF give one mark for each byte. A mark already in the text
	// stays.
	const struct {
		const char *bytes, *text;
	} cases[] = {{"a\xC3", "a\uFFFD"}, {"\xE2\x82x", "\uFFFDx"}, {"\xC0\x80", "\uFFFD\uFFFD"},
		{"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"}, {"\xF4\x90\x80\x80z", "\uFFFD\uFFFD\uFFFD\uFFFDz"},
		{"\x80ok\uFFFD\xFF", "\uFFFDok\uFFFD\uFFFD"}};
	for (const auto &[bytes, text] : cases)
		CHECK(utf8::Repaired(bytes) == text);
}
