#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace tolvaren {

// A length of time in ticks of 100 nanoseconds.
struct TimeSpan {
	static constexpr std::int64_t ticksPerSecond = 10'000'000;

	std::int64_t ticks = 0;

	static constexpr TimeSpan FromSeconds(double seconds) {
		return {static_cast<std::int64_t>(seconds * ticksPerSecond)};
	}
	static constexpr TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
	static constexpr TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
	static constexpr TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

	constexpr double TotalSeconds() const { return static_cast<double>(ticks) / ticksPerSecond; }

	constexpr TimeSpan operator-() const { return {-ticks}; }
	constexpr auto operator<=>(const TimeSpan &) const = default;
};

constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) {
	return {a.ticks + b.ticks};
}
constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) {
	return {a.ticks - b.ticks};
}

// A moment in the calendar, from the year 1 to 9999. The default is the smallest, and stands for "none".
class DateTime {
public:
	enum class Kind : std::uint8_t { NotGiven, Utc, Local };

	constexpr DateTime() = default;
	// `ticks` count from the start of the year 1. Both constructors throw outside the calendar.
	explicit DateTime(std::int64_t ticks, Kind kind = Kind::NotGiven);
	DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

	static DateTime Now();
	static DateTime UtcNow();

	// The stored form: ticks in the low 62 bits, the kind in the top two. Throws outside the calendar.
	static DateTime FromData(std::int64_t data);
	constexpr std::int64_t Data() const { return static_cast<std::int64_t>(_data); }

	constexpr std::int64_t Ticks() const { return static_cast<std::int64_t>(_data & ~(std::uint64_t{3} << 62)); }
	constexpr Kind GetKind() const { return static_cast<Kind>(_data >> 62); }

	// A format looks like "dd_MM_yyyy_H_mm_ss"; each part gets at least as many digits as it has letters.
	std::string ToText(std::string_view format) const;

	// Both ignore the kind.
	constexpr bool operator==(const DateTime &other) const { return Ticks() == other.Ticks(); }
	constexpr auto operator<=>(const DateTime &other) const { return Ticks() <=> other.Ticks(); }

private:
	std::uint64_t _data = 0;
};

constexpr TimeSpan operator-(DateTime a, DateTime b) {
	return {a.Ticks() - b.Ticks()};
}
inline DateTime operator+(DateTime a, TimeSpan b) {
	return DateTime(a.Ticks() + b.ticks, a.GetKind());
}
inline DateTime operator-(DateTime a, TimeSpan b) {
	return a + -b;
}

} // namespace tolvaren
