#include "PictureList.h"

#include "Output.h"

#include <algorithm>
#include <fstream>

namespace forge {

namespace {

// path, width, height, cell, cells, kind, shows
std::vector<ListedPicture> ReadTable(const std::filesystem::path &file) {
	std::ifstream in(file, std::ios::binary);
	if (!in)
		throw std::runtime_error("cannot read " + file.string());
	std::vector<ListedPicture> pictures;
	std::string text;
	std::getline(in, text); // the names of the columns
	for (Place place{file.string(), 2}; std::getline(in, text); place.line++) {
		const std::vector<std::string> fields = Split(text, '\t');
		if (fields.size() != 7)
			Fail(place, "a picture has 7 fields, not " + std::to_string(fields.size()));
		pictures.push_back({fields[0], ToInt(place, fields[1]), ToInt(place, fields[2]),
			fields[3].empty() ? 0 : ToInt(place, fields[3]), ToInt(place, fields[4]), fields[6]});
	}
	return pictures;
}

std::string SizeText(int width, int height) {
	return std::to_string(width) + "x" + std::to_string(height);
}

// Puts the words of a picture line into its cells.
Picture Assemble(const Art &art, const PictureLine &line, const ListedPicture &listed) {
	if (line.cellWidth * line.columns != listed.width || listed.height % line.cellHeight != 0 ||
		(listed.cell && (line.cellWidth != listed.cell || line.cellHeight != listed.cell)))
		Fail(line.place,
			line.path + " has " + std::to_string(line.columns) + " columns of " +
				SizeText(line.cellWidth, line.cellHeight) + "; the game asks for " +
				SizeText(listed.width, listed.height) +
				(listed.cell ? " in cells of " + std::to_string(listed.cell) : ""));
	std::vector<Picture> cells;
	std::vector<const PictureLine::Word *> origins;
	for (const PictureLine::Word &word : line.words)
		for (Picture &picture : art.Draw(word.place, word.text, line.cellWidth, line.cellHeight)) {
			cells.push_back(std::move(picture));
			origins.push_back(&word);
		}
	// One word may also draw all cells at once.
	if (cells.size() == 1 && cells[0].Width() == listed.width && cells[0].Height() == listed.height)
		return cells[0];
	if (static_cast<int>(cells.size()) != listed.cells)
		Fail(line.place,
			line.path + " fills " + std::to_string(cells.size()) + " of " + std::to_string(listed.cells) + " cells");
	Picture picture(listed.width, listed.height);
	for (int i = 0; i < listed.cells; i++) {
		if (cells[i].Width() != line.cellWidth || cells[i].Height() != line.cellHeight)
			Fail(origins[i]->place,
				"'" + origins[i]->text + "' is " + SizeText(cells[i].Width(), cells[i].Height()) + ", a cell " +
					SizeText(line.cellWidth, line.cellHeight) + " (@X,Y places a smaller picture in it)");
		picture.Draw(cells[i], i % line.columns * line.cellWidth, i / line.columns * line.cellHeight);
	}
	return picture;
}

// Stands in for what nobody has drawn yet: a question mark in each cell.
Picture DrawPlaceholder(const ListedPicture &listed) {
	constexpr std::string_view mark[] = {".##.", "#..#", "..#.", "....", "..#."};
	constexpr Color paper{128, 128, 128, 255}, ink{208, 208, 208, 255};
	Picture picture(listed.width, listed.height, paper);
	const int width = listed.cell ? listed.cell : listed.width, height = listed.cell ? listed.cell : listed.height;
	for (int top = 0; top < listed.height; top += height)
		for (int left = 0; left < listed.width; left += width)
			for (int y = 0; y < 5; y++)
				for (int x = 0; x < 4; x++)
					if (mark[y][x] == '#')
						picture.Set(left + width / 2 - 2 + x, top + height / 2 - 2 + y, ink);
	return picture;
}

} // namespace

PictureList::PictureList(const Art &art, const std::filesystem::path &table) {
	std::map<std::string, std::size_t> index;
	for (const ListedPicture &listed : ReadTable(table)) {
		index[listed.path] = _entries.size();
		_entries.push_back({listed, {}, false});
	}
	std::vector<ErrorList> found(art.pictures.size());
	std::vector<Entry *> targets(art.pictures.size());
	for (std::size_t i = 0; i < art.pictures.size(); i++)
		found[i].Try([&] {
			const PictureLine &line = art.pictures[i];
			const auto entry = index.find(line.path);
			if (entry == index.end())
				Fail(line.place, "the game asks for no picture '" + line.path + "'");
			if (_entries[entry->second].drawn)
				Fail(line.place, "picture '" + line.path + "' is drawn twice");
			targets[i] = &_entries[entry->second];
			targets[i]->drawn = true;
		});
	OnAllCores(static_cast<int>(targets.size()), [&](int i) {
		if (targets[i])
			found[i].Try([&] { targets[i]->picture = Assemble(art, art.pictures[i], targets[i]->listed); });
	});
	ErrorList errors;
	for (const ErrorList &list : found)
		errors.Try([&] { list.ThrowIfAny(); });
	errors.ThrowIfAny();
	for (Entry &entry : _entries)
		if (!entry.drawn)
			entry.picture = DrawPlaceholder(entry.listed);
}

int PictureList::CountMissing() const {
	return static_cast<int>(std::ranges::count(_entries, false, &Entry::drawn));
}

void PictureList::Write(const std::filesystem::path &target) const {
	OnAllCores(static_cast<int>(_entries.size()),
		[&](int i) { WriteIfChanged(target / (_entries[i].listed.path + ".png"), EncodePng(_entries[i].picture)); });
}

} // namespace forge
