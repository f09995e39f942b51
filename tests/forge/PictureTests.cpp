/*
 * Checks the forge from both ends: what it says about faulty sprite files, and what it has drawn
 * in the build. CheckArt writes a tiny art folder, runs the forge on it and returns its words for
 * an exact comparison. ReadPictures joins the rows of the list with the finished PNG files, and
 * the last two tests walk through their cells with ForEachPixel. Those tests therefore need the
 * pictures to be built first.
 */
#include <doctest/doctest.h>
#include <zlib.h>

#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>
#include <vector>

namespace {

// The build puts the forge and the pictures beside this program.
const std::filesystem::path buildFolder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
const std::filesystem::path artFolder = std::filesystem::path(RESOURCES) / "art";

// The stream is a temporary that closes at the end of its statement, so the forge finds the whole
// text on disk.
void WriteText(const std::filesystem::path &file, const std::string &text) {
	std::filesystem::create_directories(file.parent_path());
	std::ofstream(file) << text;
}

// The forge's output for a folder with this text as its only sprite file.
std::string CheckArt(const std::string &text) {
	const std::filesystem::path folder = std::filesystem::path(std::getenv("TOLVAREN_DATA")) / "art-test";
	WriteText(folder / "art/palette.txt", "iron 000000 111111 222222 333333 444444 555555\n");
	// Pair is 4 wide with cells of 2, so it has two cells, and a sprite file can leave one of them
	// unfilled.
	WriteText(folder / "art/pictures.tsv",
		"path\twidth\theight\tcell\tcells\tkind\tshows\nPair\t4\t2\t2\t2\titem\ttwo dots\n");
	WriteText(folder / "art/sprites/new.txt", text);
	FILE *forge =
		popen(("'" + (buildFolder / "forge").string() + "' --check '" + folder.string() + "' 2>&1").c_str(), "r");
	std::string said;
	// The letter stays an int until it is compared, because as a char a byte of 255 could look
	// like EOF.
	for (int letter = std::fgetc(forge); letter != EOF; letter = std::fgetc(forge))
		said += static_cast<char>(letter);
	pclose(forge);
	// The longer path goes first. If art/ were removed before it, "sprites/" would remain in front
	// of new.txt.
	for (const std::filesystem::path &part : {folder / "art/sprites/", folder / "art/"})
		for (std::size_t at = said.find(part); at != std::string::npos; at = said.find(part))
			said.erase(at, part.string().size());
	return said;
}

// A row takes width * 4 + 1 bytes. In a picture 4 wide, At(1, 1) is byte 17 + 1 + 4 = 22. At does
// not check its arguments, so they must lie inside the picture.
struct PictureFile {
	std::uint32_t width = 0, height = 0;
	std::vector<std::uint8_t> rows; // each begins with a byte for its PNG filter, always 0 (none)

	// Red, green, blue, alpha
	const std::uint8_t *At(int x, int y) const { return &rows[y * (width * 4 + 1) + 1 + x * 4]; }
};

// Reads a PNG file of the forge, which has all pixels in one chunk behind the header.
PictureFile ReadPicture(const std::filesystem::path &path) {
	std::ifstream in(path, std::ios::binary);
	const std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(in), {}};
	// A PNG without pixel data has 57 bytes: 8 of signature, 25 of header chunk, 12 around the
	// data and 12 for the end. A file that cannot be opened gives 0 bytes and also stops here.
	REQUIRE_MESSAGE(bytes.size() > 57, path.string());
	const auto number = [&bytes](int at) {
		return std::uint32_t(bytes[at]) << 24 | bytes[at + 1] << 16 | bytes[at + 2] << 8 | bytes[at + 3];
	};
	// The header's fields begin after 8 bytes of signature and 8 of chunk length and type. The
	// data chunk follows at 33 with its length, and its content at 41.
	PictureFile picture{number(16), number(20), {}};
	uLongf size = picture.height * (picture.width * 4 + 1);
	picture.rows.resize(size);
	// uncompress reads size as the room there is and overwrites it with the bytes written, so the
	// next line notices data that ends too early.
	REQUIRE(uncompress(picture.rows.data(), &size, bytes.data() + 41, number(33)) == Z_OK);
	REQUIRE(size == picture.rows.size());
	return picture;
}

// A row of pictures.tsv, and what the forge has drawn for it.
struct ListedPicture {
	std::string path, kind, shows;
	int columns = 1, cells = 1, cellWidth = 0, cellHeight = 0;
	PictureFile file;

	// Calls use(x, y, pixel) for all pixels of the cell that are not empty.
	template<typename Use> void ForEachPixel(int cell, Use use) const {
		// With 4 columns, cell 5 is the second in the second row.
		const int left = cell % columns * cellWidth, top = cell / columns * cellHeight;
		for (int y = 0; y < cellHeight; y++)
			for (int x = 0; x < cellWidth; x++)
				if (const std::uint8_t *pixel = file.At(left + x, top + y); pixel[3] > 0)
					use(x, y, pixel);
	}
};

std::vector<ListedPicture> ReadPictures() {
	std::vector<ListedPicture> pictures;
	std::ifstream list(artFolder / "pictures.tsv");
	std::string line;
	std::getline(list, line);
	while (std::getline(list, line)) {
		std::array<std::string, 7> fields;
		std::size_t at = 0;
		for (std::string &field : fields) {
			// The last field has no tab behind it, so find gives npos, which min turns into the
			// end of the line. With at held at that end, fields that are missing become empty and
			// substr does not throw.
			const std::size_t end = std::min(line.find('\t', at), line.size());
			field = line.substr(at, end - at);
			at = std::min(end + 1, line.size());
		}
		const int width = std::stoi(fields[1]), height = std::stoi(fields[2]);
		const int cell = fields[3].empty() ? 0 : std::stoi(fields[3]);
		// The values follow the order of the struct's fields. An empty cell size means that the
		// whole picture is one cell.
		ListedPicture picture{fields[0], fields[5], fields[6], cell ? width / cell : 1, std::stoi(fields[4]),
			cell ? cell : width, cell ? cell : height, ReadPicture(buildFolder / "resources" / (fields[0] + ".png"))};
		CHECK_MESSAGE((int(picture.file.width) == width && int(picture.file.height) == height), picture.path);
		pictures.push_back(std::move(picture));
	}
	return pictures;
}

// The standard deviation of the pixels' brightness.
double BrightnessSpread(const ListedPicture &picture, int cell) {
	// The variance is the mean of the squares minus the square of the mean: lights of 0 and 10
	// give 50 - 25, a spread of 5. Without pixels the division gives NaN, for which max returns
	// its first argument, 0.
	double count = 0, sum = 0, squares = 0;
	picture.ForEachPixel(cell, [&](int, int, const std::uint8_t *pixel) {
		const double light = 0.299 * pixel[0] + 0.587 * pixel[1] + 0.114 * pixel[2];
		count++;
		sum += light;
		squares += light * light;
	});
	return std::sqrt(std::max(0.0, squares / count - sum / count * (sum / count))); // rounding may give less than 0
}

} // namespace

TEST_CASE("forge: a mistake is named with its file and line") {
	const std::string dot = "grid dot\n33\n33\n\n";
	const std::array<std::array<std::string, 2>, 22> cases = {{
		{"grod x\n33\n", "new.txt:1: unknown first word 'grod'"},
		{"grid x\n33\n333\n", "new.txt:3: row is 3 wide, the first one 2"},
		{"grid x\n3!\n", "new.txt:2: unknown character '!'"},
		{dot + dot, "new.txt:5: drawing 'dot' is defined twice"},
		{dot + "rig dot 4 4 1\nput dot 1 1\n", "new.txt:5: drawing 'dot' is defined twice"},
		{dot + "sprite a dot gold\n", "new.txt:5: unknown ramp 'gold'"},
		{dot + "sprite a dit iron\n", "new.txt:5: unknown drawing 'dit'"},
		{dot + "sprite a dot\n", "new.txt:5: lacks ramp 1, for the character '3'"},
		{dot + "sprite a dot iron outlin=none\n", "new.txt:5: unknown option 'outlin='"},
		{dot + "rig r 4 4 2\nput dot 0 0 dx=1,2,3\n", "new.txt:6: '1,2,3' has 3 values for 2 frames"},
		{dot + "sprite a dot iron\n",
			"new.txt:5: frame 0 runs over the border of its cell at 0,-1 (cut=yes allows it)"},
		{dot + "rig r 4 4 2\nput dot 0 0 fast\n", "new.txt:6: unknown option 'fast'"},
		{dot + "rig r 4 4 2\nput $head 0 0\n\nsprite a r iron\n", "new.txt:8: lacks head=GRID"},
		{dot + "rig r 4 4 2\nput dot 0 1.5\n", "new.txt:6: '1.5' is not a whole number"},
		{"ramp x 000000 111111 222222 333333 444444 55555\n", "new.txt:1: '55555' is not a colour like 8bcf6a"},
		{dot + "sprite a dot iron outline=none\npicture Pair 2 2 a\n", "new.txt:6: Pair fills 1 of 2 cells"},
		{dot + "sprite a dot iron outline=none\npicture Pair 2 2 a\na:1\n",
			"new.txt:7: 'a' has 1 frames, not one numbered 1"},
		{"picture Pear 2 2 - -\n", "new.txt:1: the game asks for no picture 'Pear'"},
		{"letters A B\n#.#\n", "new.txt:2: 1 grids for 2 letters"},
		{"letters A\n#\n", "new.txt:1: 1 rows do not fit into the line"},
		{"above AÁ\n#\n", "new.txt:1: 'AÁ' is no letter that somebody has drawn, and what it becomes"},
		{dot, "pictures.tsv:2: nobody draws Pair, 4x2, cells 2: two dots"},
	}};
	// Most of these files leave Pair undrawn, yet one message is expected: the forge complains
	// about missing pictures only when the sprite files have no mistake themselves.
	for (const auto &[text, message] : cases)
		CHECK(CheckArt(text) == message + "\n");
	// Several mistakes are reported together.
	CHECK(CheckArt("grid x\n3!\n\ngrid y\n3?\n") ==
		"new.txt:2: unknown character '!'\nnew.txt:5: unknown character '?'\n");
	CHECK(CheckArt(dot + "sprite a dot iron outline=none\npicture Pair 2 2 a\na<+a%50\n") == "");
}

TEST_CASE("forge: every picture of the list is drawn, cell by cell") {
	const std::vector<ListedPicture> pictures = ReadPictures();
	// An unreadable list would give no pictures, and the loop would then pass without a check.
	CHECK(pictures.size() > 400);
	for (const ListedPicture &picture : pictures) {
		CAPTURE(picture.path);
		const bool standing = picture.kind == "creature" || picture.kind == "character" || picture.kind == "object";
		// y grows downwards, so the largest y is the lowest pixel. It is taken from cell 0 alone,
		// and in a cell 16 high it must be at least 13.
		int lowest = 0;
		for (int cell = 0; cell < picture.cells; cell++) {
			int seen = 0;
			picture.ForEachPixel(cell, [&](int, int y, const std::uint8_t *) {
				seen++;
				lowest = cell == 0 ? std::max(lowest, y) : lowest;
			});
			// The list says where a cell stays empty.
			CHECK_MESSAGE((seen > 0 || picture.shows.find("empty") != std::string::npos), "cell " << cell);
		}
		// The shadow is drawn at the lower edge of the cell, so what ends higher would float.
		CHECK((!standing || lowest >= picture.cellHeight - 3));
	}
}

TEST_CASE("forge: floors have no holes and stay quiet, walls are seen") {
	for (const ListedPicture &picture : ReadPictures()) {
		if (picture.cells != 56)
			continue;
		CAPTURE(picture.path);
		const double spread = BrightnessSpread(picture, 13);
		CHECK(spread < (picture.kind == "floor" ? 18 : 35));
		if (picture.kind == "block") {
			CHECK(spread > 5);
			continue;
		}
		// Nothing is drawn under a floor, so a hole would show the void.
		int solid = 0;
		for (int cell = 0; cell < 56; cell++)
			picture.ForEachPixel(cell, [&](int, int, const std::uint8_t *pixel) { solid += pixel[3] == 255; });
		// Of the 56 cells, 51 must be filled, 51 * 256 = 13056 pixels. A pixel that is only partly
		// transparent is missing from the sum like a hole.
		CHECK(solid == (47 + 4) * 16 * 16);
	}
}
