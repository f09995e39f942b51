#include <doctest/doctest.h>
#include <zlib.h>

#include <array>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>
#include <string>
#include <vector>

namespace {

// The build puts the forge and the pictures beside this program.
const std::filesystem::path buildFolder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
const std::filesystem::path artFolder = std::filesystem::path(TEST_DATA).parent_path().parent_path() / "resources/art";

void WriteText(const std::filesystem::path &file, const std::string &text) {
	std::filesystem::create_directories(file.parent_path());
	std::ofstream(file) << text;
}

// What the forge says about a folder with this one sprite file.
std::string CheckArt(const std::string &text) {
	const std::filesystem::path folder = std::filesystem::path(std::getenv("TOLVAREN_DATA")) / "art-test";
	WriteText(folder / "art/palette.txt", "iron 000000 111111 222222 333333 444444 555555\n");
	WriteText(folder / "art/pictures.tsv",
		"path\twidth\theight\tcell\tcells\tkind\tshows\nPair\t4\t2\t2\t2\titem\ttwo dots\n");
	WriteText(folder / "art/sprites/new.txt", text);
	FILE *forge = popen(((buildFolder / "forge").string() + " --missing " + folder.string() + " 2>&1").c_str(), "r");
	std::string said;
	for (int letter = std::fgetc(forge); letter != EOF; letter = std::fgetc(forge))
		said += static_cast<char>(letter);
	pclose(forge);
	const std::string file = (folder / "art/sprites/").string();
	for (std::size_t at = said.find(file); at != std::string::npos; at = said.find(file))
		said.erase(at, file.size());
	return said;
}

struct PictureFile {
	std::uint32_t width = 0, height = 0;
	std::vector<std::uint8_t> rows; // each with a leading byte for its filter, which the forge never uses

	int Alpha(int x, int y) const { return rows[y * (width * 4 + 1) + 1 + x * 4 + 3]; }
};

// Reads what the forge writes: one packed chunk behind the header.
PictureFile ReadPicture(const std::filesystem::path &path) {
	std::ifstream in(path, std::ios::binary);
	const std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(in), {}};
	REQUIRE_MESSAGE(bytes.size() > 57, path.string());
	const auto number = [&bytes](int at) {
		return std::uint32_t(bytes[at]) << 24 | bytes[at + 1] << 16 | bytes[at + 2] << 8 | bytes[at + 3];
	};
	PictureFile picture{number(16), number(20), {}};
	uLongf size = picture.height * (picture.width * 4 + 1);
	picture.rows.resize(size);
	REQUIRE(uncompress(picture.rows.data(), &size, bytes.data() + 41, number(33)) == Z_OK);
	REQUIRE(size == picture.rows.size());
	return picture;
}

} // namespace

TEST_CASE("The forge names file and line of a mistake") {
	const std::string dot = "grid dot\n33\n33\n\n";
	const std::array<std::array<std::string, 2>, 16> cases = {{
		{"grod x\n33\n", "new.txt:1: unknown first word 'grod'"},
		{"grid x\n33\n333\n", "new.txt:3: row is 3 wide, the first one 2"},
		{"grid x\n3!\n", "new.txt:2: unknown character '!'"},
		{dot + dot, "new.txt:5: grid 'dot' is defined twice"},
		{dot + "sprite a dot gold\n", "new.txt:5: unknown ramp 'gold'"},
		{dot + "sprite a dit iron\n", "new.txt:5: unknown drawing 'dit'"},
		{dot + "sprite a dot\n", "new.txt:5: lacks ramp 1, for the character '3'"},
		{dot + "sprite a dot iron outlin=none\n", "new.txt:5: unknown option 'outlin='"},
		{dot + "rig r 4 4 2\nput dot 0 0 dx=1,2,3\n", "new.txt:6: '1,2,3' has 3 values for 2 frames"},
		{dot + "rig r 4 4 2\nput dot 0 0 fast\n", "new.txt:6: unknown option 'fast'"},
		{dot + "rig r 4 4 2\nput $head 0 0\n\nsprite a r iron\n", "new.txt:8: lacks head=GRID"},
		{dot + "rig r 4 4 2\nput dot 0 1.5\n", "new.txt:6: '1.5' is not a whole number"},
		{"ramp x 000000 111111 222222 333333 444444 55555\n", "new.txt:1: '55555' is not a colour like 8bcf6a"},
		{dot + "sprite a dot iron\npicture Pair 2 2 a\n", "new.txt:6: Pair fills 1 of 2 cells"},
		{dot + "sprite a dot iron\npicture Pair 2 2 a\na:1\n", "new.txt:7: 'a' has 1 frames, not one numbered 1"},
		{"picture Pear 2 2 - -\n", "new.txt:1: the game asks for no picture 'Pear'"},
	}};
	for (const auto &[text, message] : cases)
		CHECK(CheckArt(text) == message + "\n");
	// All of them at once, and silence when all is well.
	CHECK(CheckArt("grid x\n3!\n\ngrid y\n3?\n") ==
		"new.txt:2: unknown character '!'\nnew.txt:5: unknown character '?'\n");
	CHECK(CheckArt(dot + "sprite a dot iron\npicture Pair 2 2 a\na<+a%50\n") == "");
}

TEST_CASE("Every picture of the list is there in its size, and floors have no holes") {
	std::ifstream list(artFolder / "pictures.tsv");
	std::string line;
	std::getline(list, line);
	int count = 0;
	while (std::getline(list, line)) {
		std::istringstream fields(line);
		std::string path;
		std::uint32_t width = 0, height = 0;
		fields >> path >> width >> height;
		const PictureFile picture = ReadPicture(buildFolder / "resources" / (path + ".png"));
		CHECK_MESSAGE((picture.width == width && picture.height == height), path);
		count++;
		if (!path.starts_with("Content/Tile/Floors/") || width != 128)
			continue;
		// Nothing is drawn under a floor, so a hole would show the void.
		int holes = 0;
		for (int y = 0; y < 112; y++)
			for (int x = 0; x < 128; x++) {
				const int cell = y / 16 * 8 + x / 16;
				holes += (cell < 47 || cell > 51) && picture.Alpha(x, y) != 255;
			}
		CHECK_MESSAGE(holes == 0, path);
	}
	CHECK(count > 0);
}
