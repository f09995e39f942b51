#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// All texts of the game are UTF-8.
namespace engine::utf8 {

// Reads a character and moves `position` behind it. A broken sequence reads as U+FFFD.
char32_t Next(std::string_view text, std::size_t &position);

void Append(std::string &text, char32_t character);

// In characters, not bytes.
int Length(std::string_view text);

// Replaces broken sequences by U+FFFD: for texts from files and peers.
std::string Repaired(std::string text);

} // namespace engine::utf8
