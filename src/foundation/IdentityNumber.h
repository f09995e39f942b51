#pragma once

#include <atomic>
#include <cstdint>

namespace tolvaren {

// A number that no other IdentityNumber has, spread over all 32 bits. A copy gets a number of its own.
class IdentityNumber {
public:
	IdentityNumber() : _number(Next()) {}
	IdentityNumber(const IdentityNumber &) : IdentityNumber() {}
	IdentityNumber &operator=(const IdentityNumber &) { return *this; }

	operator std::int32_t() const { return _number; }

private:
	static std::int32_t Next() {
		static std::atomic<std::uint32_t> count = 0;
		// Multiplying by an odd number and folding give every count a different result.
		std::uint32_t number = ++count * 0x9E3779B1u;
		number ^= number >> 16;
		return static_cast<std::int32_t>(number * 0x85EBCA6Bu);
	}

	std::int32_t _number;
};

} // namespace tolvaren
