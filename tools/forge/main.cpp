// The forge: draws every picture and makes every sound of the game during the build.
//     forge SOURCE TARGET
//     forge --sounds FOLDER [NAME]    writes the sounds whose name contains NAME and measures them
#include "sound/Sounds.h"

#include <cstdio>
#include <exception>
#include <filesystem>
#include <string_view>

int main(int argc, char **argv) try {
	if (argc >= 3 && std::string_view(argv[1]) == "--sounds") {
		forge::MeasureSounds(argv[2], argc > 3 ? argv[3] : "");
		return 0;
	}
	if (argc != 3) {
		std::fprintf(stderr, "usage: forge SOURCE TARGET\n");
		return 2;
	}
	std::filesystem::create_directories(argv[2]);
	forge::WriteSounds(argv[1], argv[2]);
} catch (const std::exception &error) {
	std::fprintf(stderr, "%s\n", error.what());
	return 1;
}
