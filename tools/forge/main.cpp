// The forge: draws every picture and makes every sound of the game during the build.
//     forge SOURCE TARGET
#include <cstdio>
#include <filesystem>

int main(int argc, char **argv) {
	if (argc != 3) {
		std::fprintf(stderr, "usage: forge SOURCE TARGET\n");
		return 2;
	}
	std::filesystem::create_directories(argv[2]);
}
