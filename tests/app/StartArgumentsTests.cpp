/*
 * Reads command lines as main would get them, with the program's name in front, and checks what is
 * accepted and stored.
 */
#include "app/StartArguments.h"

#include <doctest/doctest.h>

#include <vector>

using tolvaren::StartArguments;

TEST_CASE("StartArguments: the game starts as it was told, and not at all when it does not understand") {
	const auto read = [](std::vector<const char *> arguments) {
		arguments.insert(arguments.begin(), "tolvaren");
		return StartArguments::Read(static_cast<int>(arguments.size()), arguments.data());
	};
	CHECK(read({}));
	CHECK_FALSE(StartArguments::isDeveloper);
	CHECK(read({"--developer", "--scene", "BatcherTest"}));
	CHECK(StartArguments::isDeveloper);
	CHECK(StartArguments::scene == "BatcherTest");
	CHECK_FALSE(read({"--scene"}));
	CHECK_FALSE(read({"BatcherTest"}));
	// The values are static, and games that later tests fork would inherit them.
	StartArguments::isDeveloper = false;
	StartArguments::scene.clear();
}
