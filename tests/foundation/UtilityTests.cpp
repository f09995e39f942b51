/*
 * Covers a group of independent helpers: angles and throws, bits and colours, identity numbers,
 * noise and the catalogue of content classes. Most checks compare with worked values; the noise is
 * judged by statistics over a large grid, and the catalogue by a class registered here for the
 * purpose.
 */
#include "foundation/Errors.h"
#include "foundation/ExceptionHelper.h"
#include "foundation/IdentityNumber.h"
#include "foundation/Noise2D.h"
#include "foundation/TypeCatalogue.h"
#include "foundation/Utility.h"
#include "model/tiles/ParticleColors.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <cmath>
#include <set>

using namespace tolvaren;

TEST_CASE("utility: angles and throws") {
	// Degrees, measured at the first point towards the second: straight up is 90, to the left is
	// 180.
	CHECK(Utility::GetAngle({0, 0}, {0, 1}) == doctest::Approx(90));
	CHECK(Utility::GetAngle({1, 1}, {0, 1}) == doctest::Approx(180));
	CHECK(Utility::GetDirection(90).y == doctest::Approx(1));
	CHECK(Utility::CalculateSmoothParabola({0, 0}, {30, 0}, 10, 5, 9.8f) == doctest::Approx(9.725));
}

TEST_CASE("utility: small conversions") {
	// 5 has bits 0 and 2 set. Bit numbers wrap at 32, so 34 means bit 2 again.
	CHECK((Utility::CheckBitsActive(5, 2) && !Utility::CheckBitsActive(5, 1) && Utility::CheckBitsActive(5, 34)));
	// 15 lies 5 above the lower end of a range that is 20 wide, which makes 25 percent.
	CHECK(Utility::Percentage(15, 10, 30) == 25);
	const MinMax<Color32> range = Utility::CreateColor32MinMax({10, 250, 128, 77}, 20);
	// Each channel moves by 20 both ways and stops at 0 and 255, so 10 gives 0 to 30 and 250 gives
	// 230 to 255. Alpha keeps its 77.
	CHECK((range.min == Color32{0, 230, 108, 77} && range.max == Color32{30, 255, 148, 77}));
	CHECK(ParticleColors::brickBlockParticleColor.max == Color32{153, 94, 81, 255});
	CHECK(
		(Utility::ContainsItem(std::vector{1, 2}, 2) && !Utility::ContainsItem(std::vector{1, 2}, std::vector{3, 4})));
	CHECK_THROWS_WITH(ExceptionHelper::ThrowMultiplayerUnAuthorizedException(nullptr),
		"Unauthorized call! client is not a host! caller : unknown");
}

TEST_CASE("identity numbers: one each, also for a copy") {
	std::set<std::int32_t> numbers;
	bool hasNegative = false;
	std::vector<IdentityNumber> objects(1000);
	// Copying an object gives the copy a number of its own. With it, 1001 different numbers are
	// expected, some of them negative.
	objects.push_back(objects[0]);
	for (const std::int32_t number : objects) {
		numbers.insert(number);
		hasNegative |= number < 0;
	}
	CHECK((numbers.size() == objects.size() && hasNegative));
}

TEST_CASE("noise: smooth hills that span the whole range") {
	const Noise2D lakes{.seed = 5, .frequency = 0.0215f};
	const Noise2D climate{.seed = 5, .frequency = 0.00275f, .octaves = 2, .gain = 0.2f, .weightedStrength = -3.5f};
	// Each extreme starts at the opposite end, so that the first samples replace it.
	float lowest = 1, highest = -1, steepest = 0;
	int hot = 0, cells = 0;
	for (int x = -1024; x < 1024; x += 2)
		for (int y = -1024; y < 1024; y += 2, cells++) {
			const float height = lakes.Get(static_cast<float>(x), static_cast<float>(y));
			lowest = std::min(lowest, height);
			highest = std::max(highest, height);
			// The neighbour one step to the right must be close in height, which plain random
			// values would not be.
			steepest =
				std::max(steepest, std::abs(height - lakes.Get(static_cast<float>(x + 1), static_cast<float>(y))));
			hot += climate.Get(static_cast<float>(x), static_cast<float>(y)) < -0.5f;
		}
	// The hills must nearly reach both ends, and may pass them only by a rounding error.
	CHECK((lowest < -0.95f && lowest >= -1.001f && highest > 0.95f && highest <= 1.001f));
	CHECK(steepest < 0.2f);
	// Between 8 and 35 percent of the samples have to lie below -0.5.
	CHECK((hot > cells * 0.08 && hot < cells * 0.35));
	CHECK(lakes.Get(3, 4) != Noise2D{.seed = 6, .frequency = 0.0215f}.Get(3, 4));
}

namespace {

struct CatalogueTestItem : ContentObject {};
// Being a global, it enters the catalogue before any test runs.
const ContentClass<CatalogueTestItem> catalogueTestItem{"Tolvaren.Tests.Items.CatalogueTestItem"};

} // namespace

TEST_CASE("catalogue: finds classes and makes objects of them") {
	const ContentType &type = catalogueTestItem;
	// Compared by address: the catalogue lists this very object, and lists it once.
	CHECK(std::ranges::count(TypeCatalogue::All(), &type) == 1);
	CHECK((type.Namespace() == "Tolvaren.Tests.Items" && type.Name() == "CatalogueTestItem"));
	const std::unique_ptr<ContentObject> object = type.Create();
	CHECK(dynamic_cast<CatalogueTestItem *>(object.get()));
	// The created object leads back to the same type object, not to an equal one.
	CHECK(&object->Type() == &type);
}
