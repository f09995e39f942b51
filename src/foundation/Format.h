#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

namespace tolvaren {

// Values as the game shows them, the same in every country: floats with up to 7 significant digits (doubles 15),
// without needless zeros or an exponent.
std::string ToText(std::int64_t value);
std::string ToText(std::uint64_t value);
std::string ToText(double value, int digits = 15);
inline std::string ToText(float value) {
	return ToText(value, 7);
}
template<std::integral T> std::string ToText(T value) {
	if constexpr (std::same_as<T, bool>)
		return value ? "True" : "False";
	else if constexpr (std::signed_integral<T>)
		return ToText(static_cast<std::int64_t>(value));
	else
		return ToText(static_cast<std::uint64_t>(value));
}

// A format is "0", or "0." and a zero for each decimal; others throw. Halves round away from zero.
std::string ToText(float value, std::string_view format);

struct FormatArgument {
	std::string text;

	FormatArgument(std::string text) : text(std::move(text)) {}
	FormatArgument(std::string_view text) : text(text) {}
	FormatArgument(const char *text) : text(text) {}
	template<class T>
	requires(std::is_arithmetic_v<T> && !std::same_as<T, char>) FormatArgument(T value) : text(ToText(value)) {}
};

// Puts the arguments in place of "{0}", "{1}"...; "{{" and "}}" stand for braces. A missing
// argument and a broken placeholder throw, surplus arguments are ignored.
std::string Format(std::string_view format, std::span<const FormatArgument> arguments);

template<class... Args>
requires(std::convertible_to<const Args &, FormatArgument> &&...) std::string
	Format(std::string_view format, const Args &...args) {
	if constexpr (sizeof...(Args) == 0)
		return Format(format, std::span<const FormatArgument>());
	else {
		const FormatArgument arguments[] = {args...};
		return Format(format, std::span<const FormatArgument>(arguments));
	}
}

// Reads a number from the whole text, with a decimal point whatever the country. On failure the
// value stays as it was.
bool TryParse(std::string_view text, float &value);
bool TryParse(std::string_view text, std::int16_t &value);
bool TryParse(std::string_view text, std::uint16_t &value);
bool TryParse(std::string_view text, std::int32_t &value);

} // namespace tolvaren
