/*
 * Checks how numbers become text and how text becomes numbers. Format fills placeholders, ToText
 * applies a digit pattern and TryParse reads a number back; broken patterns throw, while
 * unreadable numbers only give false.
 */
#include "foundation/Errors.h"
#include "foundation/Format.h"

#include <doctest/doctest.h>

#include <vector>

using namespace tolvaren;

TEST_CASE("format: values look the same in every country") {
	CHECK(Format("{0} {1} {2}", 0.1f, 22.5f, -3.f) == "0.1 22.5 -3");
	// Seven significant digits are kept and the rest become zeros, without an exponent even for
	// very large or small values.
	CHECK(Format("{0} {1} {2}", 1234567.f, 123456789.f, 0.00001f) == "1234567 123456800 0.00001");
	CHECK(Format("{0} {1} {2}", 0.1f + 0.2f, 100.f / 3, -0.f) == "0.3 33.33333 0");
	CHECK(Format("{0} {1} {2}", true, std::uint8_t{200}, std::int64_t{-5}) == "True 200 -5");

	// Halves round away from zero, so 2.5 gives 3 and -2.5 gives -3. The float nearest to 0.35
	// lies slightly below it and must still give 0.4, so rounding the exact binary value would
	// fail here. A negative number that rounds to zero loses its sign.
	const struct {
		float value;
		const char *format, *text;
	} cases[] = {{0.05f, "0.0", "0.1"}, {0.35f, "0.0", "0.4"}, {9.96f, "0.0", "10.0"}, {100, "0.0", "100.0"},
		{0.5f, "0", "1"}, {2.5f, "0", "3"}, {-2.5f, "0", "-3"}, {0.04f, "0", "0"}, {-0.04f, "0.0", "0.0"},
		{99.949f, "0.0", "99.9"}};
	for (const auto &[value, format, text] : cases)
		CHECK(ToText(value, format) == text);
	CHECK_THROWS_AS(ToText(1.f, "#.0"), Error);
}

TEST_CASE("format: placeholders") {
	// Doubled braces stand for one brace, and an argument that no placeholder names is ignored.
	CHECK(Format("{1}{{{0}}}{1}", "a", std::string("b"), 3) == "b{a}b");
	const std::vector<FormatArgument> arguments{"gold", 12};
	CHECK(Format("{1} x {0}", arguments) == "12 x gold");
	for (const char *broken : {"{1}", "{", "a}", "{}", "{x}", "{0"})
		CHECK_THROWS_AS(Format(broken, 1), Error);
}

TEST_CASE("numbers from text: all of it or nothing") {
	float number = 7;
	CHECK((TryParse("-12.5", number) && number == -12.5f));
	CHECK((TryParse("+3", number) && number == 3));
	for (const char *text : {"", "1,5", " 1", "1 ", "1x", "+-1", "nan", "inf", "1e99"})
		CHECK_FALSE(TryParse(text, number));
	// The last successful value is still there, so a failed parse leaves its target alone.
	CHECK(number == 3);
	std::int16_t small = 0;
	CHECK((TryParse("-32768", small) && small == -32768));
	CHECK_FALSE(TryParse("32768", small));
}
