/*
 * Checks the calendar arithmetic, the text patterns and the stored form of DateTime, including the
 * errors at the edges of its range.
 */
#include "foundation/DateTime.h"
#include "foundation/Errors.h"

#include <doctest/doctest.h>

#include <ctime>

using namespace tolvaren;

TEST_CASE("date: ticks, parts and text") {
	const DateTime date(2024, 2, 29, 7, 5, 9);
	CHECK(date.Ticks() == 638'447'871'090'000'000);
	CHECK(date.ToText("dd_MM_yyyy_H_mm_ss") == "29_02_2024_7_05_09");
	CHECK((date + TimeSpan::FromDays(1)).ToText("d.M.y HH:mm") == "1.3.2024 07:05");
	CHECK(date - TimeSpan::FromHours(36) < date);
	// From 07:05:09 to midnight are 16 h 54 min 51 s: 57600 + 3240 + 51 = 60891.
	CHECK((DateTime(2024, 3, 1) - date).TotalSeconds() == 60891);
	CHECK(DateTime().ToText("yyyy-MM-dd") == "0001-01-01");
	CHECK_THROWS_AS(DateTime(2023, 2, 29), OutOfRangeError);
	// The default date is the first day of year 1, so nothing earlier can be represented.
	CHECK_THROWS_AS(DateTime() - TimeSpan::FromSeconds(1), OutOfRangeError);
}

TEST_CASE("date: the kind is stored with the ticks") {
	const auto before = static_cast<double>(std::time(nullptr));
	const DateTime now = DateTime::UtcNow();
	const auto after = static_cast<double>(std::time(nullptr));
	CHECK(now.GetKind() == DateTime::Kind::Utc);
	const double seconds = (now - DateTime(1970, 1, 1)).TotalSeconds();
	// std::time gives whole seconds while now may carry a fraction, hence the margin on both
	// sides.
	CHECK((seconds > before - 1 && seconds < after + 2));
	const DateTime read = DateTime::FromData(now.Data());
	CHECK((read == now && read.GetKind() == DateTime::Kind::Utc));
	CHECK(DateTime::FromData(0) == DateTime());
	CHECK_THROWS_AS(DateTime::FromData(-1), OutOfRangeError);
}
