/*
 * Converts between calendar dates, ticks and text. FromData and the constructor from a date both
 * go through the constructor that takes ticks, which holds the range check. std::chrono does the
 * calendar work by counting days, and the time of day is the rest of the ticks.
 */
#include "foundation/DateTime.h"

#include "engine/Clock.h"
#include "foundation/Errors.h"

#include <chrono>

namespace tolvaren {

namespace {

constexpr std::int64_t ticksPerDay = 86400 * TimeSpan::ticksPerSecond;

// January 1 of year 1 gives 0 and February 1 gives 31. A date such as February 29, 2023 throws.
constexpr std::int64_t DaysSinceYearOne(int year, int month, int day) {
	using namespace std::chrono;
	const year_month_day date = std::chrono::year(year) / month / day;
	if (!date.ok())
		throw OutOfRangeError(
			"There is no date " + std::to_string(year) + "-" + std::to_string(month) + "-" + std::to_string(day));
	return (sys_days(date) - sys_days(std::chrono::year(1) / 1 / 1)).count();
}

// The first tick after the year 9999, so it is itself out of range.
constexpr std::int64_t endOfCalendar = DaysSinceYearOne(10000, 1, 1) * ticksPerDay;
constexpr std::int64_t startOfUnixTime = DaysSinceYearOne(1970, 1, 1) * ticksPerDay;

} // namespace

DateTime::DateTime(std::int64_t ticks, Kind kind)
	: _data(static_cast<std::uint64_t>(ticks) | static_cast<std::uint64_t>(kind) << 62) {
	// A negative count would also spill into the two bits of the kind.
	if (ticks < 0 || ticks >= endOfCalendar)
		throw OutOfRangeError("The calendar has no tick " + std::to_string(ticks));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
	: DateTime(DaysSinceYearOne(year, month, day) * ticksPerDay +
		  (hour * 3600 + minute * 60 + second) * TimeSpan::ticksPerSecond) {}

DateTime DateTime::Now() {
	return DateTime(engine::Clock::LocalNow(), Kind::Local);
}

DateTime DateTime::UtcNow() {
	return DateTime(engine::Clock::UtcNow(), Kind::Utc);
}

DateTime DateTime::FromData(std::int64_t data) {
	const std::uint64_t bits = static_cast<std::uint64_t>(data);
	// The shifts work on an unsigned number, so the top two bits come back as 0 and not as copies
	// of a sign.
	return DateTime(static_cast<std::int64_t>(bits << 2 >> 2), static_cast<Kind>(bits >> 62));
}

std::string DateTime::ToText(std::string_view format) const {
	// Negative before 1970, which sys_days accepts.
	const std::chrono::days sinceUnixStart(Ticks() / ticksPerDay - startOfUnixTime / ticksPerDay);
	const std::chrono::year_month_day date{std::chrono::sys_days(sinceUnixStart)};
	const int second = static_cast<int>(Ticks() % ticksPerDay / TimeSpan::ticksPerSecond);
	std::string text;
	for (std::size_t i = 0; i < format.size();) {
		// A run of the same letter is one part, and its length is the smallest number of digits.
		std::size_t end = format.find_first_not_of(format[i], i);
		end = end == std::string_view::npos ? format.size() : end;
		int part = 0;
		switch (format[i]) {
		case 'd':
			part = static_cast<int>(static_cast<unsigned>(date.day()));
			break;
		case 'M':
			part = static_cast<int>(static_cast<unsigned>(date.month()));
			break;
		case 'y':
			part = static_cast<int>(date.year());
			break;
		case 'H':
			part = second / 3600;
			break;
		case 'm':
			part = second / 60 % 60;
			break;
		case 's':
			part = second % 60;
			break;
		default:
			text.append(format, i, end - i);
			i = end;
			continue;
		}
		const std::string digits = std::to_string(part);
		// Only pads and never cuts: for the year 2024, "yy" still gives 2024, while hour 7 gives 7
		// for "H" and 07 for "HH".
		if (digits.size() < end - i)
			text.append(end - i - digits.size(), '0');
		text += digits;
		i = end;
	}
	return text;
}

} // namespace tolvaren
