#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace tolvaren {

// Players and persistent entities have one.
struct Guid {
	// The first three groups of the text with the least significant byte first, the rest in the text's order.
	std::array<std::uint8_t, 16> bytes{};

	static Guid New();

	// Reads any case, with or without hyphens; with hyphens also in braces or parentheses. Parse throws on other texts.
	static Guid Parse(std::string_view text);
	static bool TryParse(std::string_view text, Guid &guid);

	// Lower case, with hyphens.
	std::string ToText() const;

	constexpr bool IsEmpty() const { return *this == Guid{}; }
	constexpr auto operator<=>(const Guid &) const = default;
};

std::uint32_t HashOf(const Guid &guid);

} // namespace tolvaren
