#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// All texts of the game are UTF-8. What a player counts as a letter may be several bytes.
namespace engine::utf8 {

// Reads the character at a position and moves the position to the next one. A broken sequence reads as U+FFFD.
char32_t Next(std::string_view text, std::size_t &position);

void Append(std::string &text, char32_t character);

// How many characters the text has.
int Length(std::string_view text);

// The text with every broken sequence replaced by U+FFFD: for bytes from files and peers.
std::string Repaired(std::string text);

} // namespace engine::utf8
