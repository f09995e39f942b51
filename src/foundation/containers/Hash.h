#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string_view>
#include <type_traits>

namespace tolvaren {

// Hashes of map keys. To use a type of the game as a key, declare a function HashOf beside it. No hash is stored or
// sent, and no order depends on one, so they may differ from build to build.

// Spreads 64 bits over 32.
constexpr std::uint32_t MixBits(std::uint64_t bits) {
	bits = (bits ^ bits >> 32) * 0x9E3779B97F4A7C15u;
	return static_cast<std::uint32_t>(bits ^ bits >> 32);
}

constexpr std::uint32_t HashNumbers(std::int32_t x, std::int32_t y, std::int32_t z = 0) {
	const std::uint64_t plane =
		static_cast<std::uint64_t>(static_cast<std::uint32_t>(x)) << 32 | static_cast<std::uint32_t>(y);
	return MixBits(plane * 0xD6E8FEB86659FD93u + static_cast<std::uint32_t>(z));
}

template<class T>
requires std::integral<T> || std::is_enum_v<T>
constexpr std::uint32_t HashOf(T number) {
	return MixBits(static_cast<std::uint64_t>(number));
}

inline std::uint32_t HashOf(std::string_view text) {
	return MixBits(std::hash<std::string_view>()(text));
}

template<class T> std::uint32_t HashOf(T *object) {
	return MixBits(reinterpret_cast<std::uintptr_t>(object));
}

template<class T> std::uint32_t HashOf(const std::shared_ptr<T> &object) {
	return HashOf(object.get());
}

// For std::unordered_map and std::unordered_set.
struct KeyHash {
	template<class Key> std::size_t operator()(const Key &key) const { return HashOf(key); }
};

} // namespace tolvaren
