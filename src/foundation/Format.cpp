/*
 * Writes numbers as text, fills numbered placeholders and parses numbers, all independent of the
 * locale. A finite floating-point number becomes a Decimal, loses digits in Round or by dropping
 * zeros at its end, and is laid out by Write. Parsing goes through ParseWhole, which changes the
 * target only on success.
 */
#include "foundation/Format.h"

#include "foundation/Errors.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace tolvaren {

namespace {

// A number as 0.DIGITS x 10^exponent.
struct Decimal {
	// 12.5 has the digits "125" and the exponent 2; 0.05 has "5" and -1.
	std::string digits;
	int exponent;
	bool isNegative;
};

Decimal ToDecimal(double value, int digits) {
	char text[40];
	std::snprintf(text, sizeof text, "%.*e", digits - 1, std::abs(value));
	Decimal result{{}, 0, std::signbit(value)};
	const char *character = text;
	for (; *character != 'e'; character++)
		if (*character >= '0' && *character <= '9') // skips the decimal sign, which depends on the locale
			result.digits.push_back(*character);
	// printf puts the point after the first digit, Decimal before it, hence one more: 1.25e+01
	// gets the exponent 2.
	result.exponent = std::atoi(character + 1) + 1;
	return result;
}

// Keeps that many digits and rounds half away from zero. Zero or fewer may be asked for: at 0 the
// first digit still decides, so 0.6 becomes 1, and below 0 nothing is left.
void Round(Decimal &number, int digits) {
	if (digits >= static_cast<int>(number.digits.size()))
		return;
	const bool up = digits >= 0 && number.digits[digits] >= '5';
	number.digits.resize(digits > 0 ? digits : 0);
	if (!up)
		return;
	for (int i = digits - 1; i >= 0; i--) {
		if (number.digits[i]++ != '9')
			return;
		number.digits[i] = '0';
	}
	// The carry has run through all digits: 0.96 with one digit kept goes from "9" to "0" and then
	// to "10" with exponent 1, which is 1.0.
	number.digits.insert(0, 1, '1');
	number.exponent++;
}

std::string Write(const Decimal &number, int decimals) {
	// Places before the first digit and after the last count as zeros.
	const auto digit = [&](int index) {
		return index >= 0 && index < static_cast<int>(number.digits.size()) ? number.digits[index] : '0';
	};
	std::string text;
	// Below 1 it starts one place early, to write the zero before the point: 0.05 comes out as 0,
	// point, 0, 5.
	for (int i = number.exponent < 1 ? number.exponent - 1 : 0; i < number.exponent + decimals; i++) {
		if (i == number.exponent)
			text.push_back('.');
		text.push_back(digit(i));
	}
	// A number rounded to nothing loses its sign, so -0.001 with one decimal is 0.0.
	if (number.isNegative && text.find_first_not_of("0.") != std::string::npos)
		text.insert(0, 1, '-');
	return text;
}

std::string WriteNonFinite(double value) {
	return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
}

template<class T> bool ParseWhole(std::string_view text, T &value) {
	// from_chars takes no plus sign. "+-5" keeps its plus and therefore fails.
	if (text.size() > 1 && text[0] == '+' && text[1] != '-')
		text.remove_prefix(1);
	T result{};
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
	if (error != std::errc() || end != text.data() + text.size())
		return false;
	// from_chars also accepts "inf" and "nan", which are refused here.
	if constexpr (std::is_floating_point_v<T>)
		if (!std::isfinite(result))
			return false;
	value = result;
	return true;
}

} // namespace

std::string ToText(std::int64_t value) {
	return std::to_string(value);
}

std::string ToText(std::uint64_t value) {
	return std::to_string(value);
}

std::string ToText(double value, int digits) {
	if (!std::isfinite(value))
		return WriteNonFinite(value);
	Decimal number = ToDecimal(value, digits);
	// For zero nothing is found, and npos + 1 leaves no digits; Write then fills in the single 0.
	number.digits.resize(number.digits.find_last_not_of('0') + 1);
	// Negative for round numbers: 100 has one digit and exponent 3, and gets no decimals.
	const int decimals = static_cast<int>(number.digits.size()) - number.exponent;
	return Write(number, decimals > 0 && !number.digits.empty() ? decimals : 0);
}

std::string ToText(float value, std::string_view format) {
	const bool hasPoint = format.substr(0, 2) == "0.";
	const std::string_view decimals = hasPoint ? format.substr(2) : std::string_view();
	if ((!hasPoint && format != "0") || decimals.find_first_not_of('0') != std::string_view::npos)
		throw Error("Unknown number format: " + std::string(format));
	if (!std::isfinite(value))
		return WriteNonFinite(value);
	Decimal number = ToDecimal(value, 7);
	// The digits before the point plus the decimals are kept: 12.345 with "0.0" keeps 3 and gives
	// 12.3.
	Round(number, number.exponent + static_cast<int>(decimals.size()));
	return Write(number, static_cast<int>(decimals.size()));
}

std::string Format(std::string_view format, std::span<const FormatArgument> arguments) {
	std::string result;
	for (std::size_t i = 0; i < format.size(); i++) {
		const char character = format[i];
		if (character != '{' && character != '}') {
			result.push_back(character);
			continue;
		}
		// A doubled brace stands for a single one.
		if (i + 1 < format.size() && format[i + 1] == character) {
			result.push_back(character);
			i++;
			continue;
		}
		const std::size_t end = format.find('}', i);
		std::uint16_t index = 0;
		// Only a plain index may stand between the braces, so "{}", "{-1}" and "{0:0.0}" throw, as
		// does a lone closing brace.
		if (character == '}' || end == std::string_view::npos || !TryParse(format.substr(i + 1, end - i - 1), index))
			throw Error("Broken placeholder in the text: " + std::string(format));
		if (index >= arguments.size())
			throw Error("Too few values for the text: " + std::string(format));
		result += arguments[index].text;
		// Stops on the closing brace, which the loop then steps over.
		i = end;
	}
	return result;
}

bool TryParse(std::string_view text, float &value) {
	return ParseWhole(text, value);
}
bool TryParse(std::string_view text, std::int16_t &value) {
	return ParseWhole(text, value);
}
bool TryParse(std::string_view text, std::uint16_t &value) {
	return ParseWhole(text, value);
}
bool TryParse(std::string_view text, std::int32_t &value) {
	return ParseWhole(text, value);
}

} // namespace tolvaren
