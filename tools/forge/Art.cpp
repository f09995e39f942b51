/*
 * Loads a folder of text files into named tables of ramps, drawings, sprites, textures and tiles,
 * then draws the sprites. Files are cut into blocks, a head line with the lines that belong to it,
 * and the first word of the head picks the reader. Mistakes are collected block by block, so one
 * run can report many of them. Drawing starts only after reading has succeeded as a whole, because
 * a sprite may name things from any file.
 */
#include "Art.h"

#include <algorithm>

namespace forge {

namespace {

constexpr std::string_view blockWords[] = {
	"ramp", "grid", "crown", "rig", "sprite", "texture", "floor", "block", "picture", "letters", "above", "below"};

// Asks for a second word, so a row of a drawing that consists of a single word is never taken for
// a head.
bool BeginsBlock(const Line &line) {
	return line.words.size() > 1 && std::ranges::find(blockWords, line.words[0]) != std::end(blockWords);
}

PictureLine ReadPictureLine(const Line &head, std::span<const Line> body) {
	PictureLine picture;
	picture.place = head.place;
	picture.path = head.words[1];
	// `16x24` splits into two parts and `16` into one. With one part, front and back are the same,
	// which gives a square cell.
	const std::vector<std::string> cell = Split(head.Word(2, "cell size"), 'x');
	if (cell.size() > 2)
		Fail(head.place, "a cell is SIZE or WIDTHxHEIGHT, not '" + head.words[2] + "'");
	picture.cellWidth = ToInt(head.place, cell.front());
	picture.cellHeight = ToInt(head.place, cell.back());
	picture.columns = ToInt(head.place, head.Word(3, "number of columns"));
	if (picture.cellWidth < 1 || picture.cellHeight < 1 || picture.columns < 1)
		Fail(head.place, "cell size and columns are at least 1");
	// Picture words may start on the head line and go on below it. Each keeps the place of its own
	// line, so that a later error points there.
	for (std::size_t i = 4; i < head.words.size(); i++)
		picture.words.push_back({head.place, head.words[i]});
	for (const Line &line : body)
		for (const std::string &word : line.words)
			picture.words.push_back({line.place, word});
	return picture;
}

} // namespace

Art::Art(const std::filesystem::path &folder) {
	ErrorList errors;
	// A palette line is a name and its colours, without the word `ramp` in front.
	for (const Line &line : ReadLines(folder / "palette.txt"))
		if (!line.words.empty())
			errors.Try(
				[&] { ramps.Add(line.place, line.words[0], ReadRamp(line.place, std::span(line.words).subspan(1))); });
	std::vector<std::filesystem::path> files;
	for (const auto &entry : std::filesystem::recursive_directory_iterator(folder)) {
		const std::filesystem::path inside = entry.path().lexically_relative(folder);
		if (inside.extension() == ".txt" && inside != "palette.txt" && *inside.begin() != "look")
			files.push_back(entry.path());
	}
	// The order of a directory iterator is unspecified. Sorting gives pictures and errors the same
	// order on each run.
	std::ranges::sort(files);
	for (const std::filesystem::path &file : files)
		ReadFile(file, errors);
	errors.Try([&] { letters.Compose(); });
	// Stops here after any mistake in reading, as drawing with missing names would only add errors
	// that follow from it.
	errors.ThrowIfAny();
	std::deque<Sprite> &all = sprites.All();
	errors.TryAll(all.size(), [&](int i) { all[i].frames = DrawSprite(*this, all[i]); });
	errors.ThrowIfAny();
}

void Art::ReadFile(const std::filesystem::path &file, ErrorList &errors) {
	const std::vector<Line> lines = ReadLines(file);
	for (std::size_t start = 0; start < lines.size();) {
		if (lines[start].words.empty()) {
			start++;
			continue;
		}
		// A block ends before an empty line, the next head or the end of the file. With a head at
		// 0, rows at 1 to 3 and an empty line at 4, end is 4 and the body has 3 lines.
		std::size_t end = start + 1;
		while (end < lines.size() && !lines[end].words.empty() && !BeginsBlock(lines[end]))
			end++;
		errors.Try([&] { ReadBlock(lines[start], std::span(lines).subspan(start + 1, end - start - 1)); });
		start = end;
	}
}

void Art::ReadBlock(const Line &head, std::span<const Line> body) {
	const std::string &kind = head.words[0];
	// ReadFile starts a block at any line with words, so a misspelt first word arrives here.
	if (std::ranges::find(blockWords, kind) == std::end(blockWords))
		Fail(head.place, "unknown first word '" + kind + "'");
	const Place &place = head.place;
	const std::string &name = head.Word(1, "name");
	// The kinds tested before the check for an empty body may have lines below the head. The
	// others are a single line, so a line that follows them is reported as an unknown word.
	if (kind == "grid")
		drawings.Add(place, name, ReadGrid(head, body));
	else if (kind == "crown")
		drawings.Add(place, name, Crown(head, body));
	else if (kind == "rig")
		drawings.Add(place, name, ReadRig(head, body));
	else if (kind == "texture")
		textures.Add(place, name, ReadTexture(head, body));
	else if (kind == "picture")
		pictures.push_back(ReadPictureLine(head, body));
	else if (Letters::IsBlock(kind))
		letters.Read(head, body);
	else if (!body.empty())
		Fail(body[0].place, "unknown first word '" + body[0].words[0] + "'");
	else if (kind == "ramp")
		ramps.Add(place, name, ReadRamp(place, std::span(head.words).subspan(2)));
	else if (kind == "sprite")
		sprites.Add(place, name, ReadSprite(head));
	else if (kind == "floor")
		floors.Add(place, name, ReadTile(head));
	else
		blocks.Add(place, name, ReadTile(head));
}

Color Art::FindColor(const Place &place, const std::string &text) const {
	if (text == "white")
		return white;
	if (text == "black")
		return nearBlack;
	const std::vector<std::string> parts = Split(text, '.');
	// Without exactly one dot the tone becomes -1 and fails the same check as a tone that is too
	// high: `leaf.3` passes, `leaf` and `leaf.7` do not.
	const int tone = parts.size() == 2 ? ToInt(place, parts[1]) : -1;
	if (tone < 0 || tone > 5)
		Fail(place, "a colour is RAMP.TONE, 'white' or 'black', not '" + text + "'");
	return ramps.Find(place, parts[0])[tone];
}

} // namespace forge
