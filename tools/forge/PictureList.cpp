/*
 * Matches the table of wanted pictures with the `picture` lines of the art and draws what they
 * describe. The constructor reads the rows, pairs them with lines, assembles the cells and throws
 * the collected mistakes at the end. A row without a line is no mistake there; CheckComplete
 * reports it separately. Write encodes the results as PNG files on several threads.
 */
#include "PictureList.h"

#include "Output.h"

#include <utility>

namespace forge {

namespace {

// The columns are path, width, height, cell, cells, kind and shows.
ListedPicture ReadRow(const Line &row) {
	const std::vector<std::string> &fields = row.words;
	if (fields.size() != 7)
		Fail(row.place, "a picture has 7 fields, not " + std::to_string(fields.size()));
	const auto number = [&](int i) { return ToInt(row.place, fields[i]); };
	// An empty cell field becomes 0, which turns off the check of the cell size in Assemble.
	return {row.place, fields[0], number(1), number(2), fields[3].empty() ? 0 : number(3), number(4), fields[6], {}};
}

std::string SizeText(int width, int height) {
	return std::to_string(width) + "x" + std::to_string(height);
}

// Each of the line's words draws one or more cells, which follow one another in the picture.
Picture Assemble(const Art &art, const PictureLine &line, const ListedPicture &listed) {
	// The columns must fill the width exactly: 4 columns of 16 fit a width of 64. These checks
	// come before drawing, so a wrong layout is reported instead of its results.
	if (line.cellWidth * line.columns != listed.width || listed.height % line.cellHeight != 0 ||
		(listed.cell && (line.cellWidth != listed.cell || line.cellHeight != listed.cell)))
		Fail(line.place,
			line.path + " has " + std::to_string(line.columns) + " columns of " +
				SizeText(line.cellWidth, line.cellHeight) + "; the game asks for " +
				SizeText(listed.width, listed.height) +
				(listed.cell ? " in cells of " + std::to_string(listed.cell) : ""));
	std::vector<Picture> cells;
	// Remembers which word drew each cell, as a word with several frames fills several cells and
	// an error should point to it.
	std::vector<const PictureLine::Word *> origins;
	for (const PictureLine::Word &word : line.words)
		for (Picture &picture : art.Draw(word.place, word.text, line.cellWidth, line.cellHeight)) {
			cells.push_back(std::move(picture));
			origins.push_back(&word);
		}
	// One word may also draw all cells at once.
	if (cells.size() == 1 && cells[0].Width() == listed.width && cells[0].Height() == listed.height)
		return cells[0];
	// Has to follow the case above, where a single picture stands for all cells.
	if (static_cast<int>(cells.size()) != listed.cells)
		Fail(line.place,
			line.path + " fills " + std::to_string(cells.size()) + " of " + std::to_string(listed.cells) + " cells");
	Picture picture(listed.width, listed.height);
	for (int i = 0; i < listed.cells; i++) {
		if (cells[i].Width() != line.cellWidth || cells[i].Height() != line.cellHeight)
			Fail(origins[i]->place,
				"'" + origins[i]->text + "' is " + SizeText(cells[i].Width(), cells[i].Height()) + ", a cell " +
					SizeText(line.cellWidth, line.cellHeight) + " (@X,Y places a smaller picture in it)");
		// Cells run left to right, then down: with 4 columns of 16 by 16, cell 5 lands at (16,
		// 16).
		picture.Draw(cells[i], i % line.columns * line.cellWidth, i / line.columns * line.cellHeight);
	}
	return picture;
}

} // namespace

PictureList::PictureList(const Art &art, const std::filesystem::path &table) {
	ErrorList errors;
	for (const Line &row : ReadTable(table))
		errors.Try([&] { _pictures.push_back(ReadRow(row)); });
	// Null once a `picture` line draws the picture: a second line for it is a mistake.
	std::map<std::string, ListedPicture *> rows;
	// The pointers lead into _pictures, so that vector must not grow from here on. If two rows
	// share a path, the later one gets the line.
	for (ListedPicture &listed : _pictures)
		rows[listed.path] = &listed;
	std::vector<std::pair<const PictureLine *, ListedPicture *>> work;
	for (const PictureLine &line : art.pictures)
		errors.Try([&] {
			const auto row = rows.find(line.path);
			if (row == rows.end())
				Fail(line.place, "the game asks for no picture '" + line.path + "'");
			if (!row->second)
				Fail(line.place, "picture '" + line.path + "' is drawn twice");
			// Takes the row and leaves null behind, so no two work items share a row and each can
			// store its picture independently.
			work.emplace_back(&line, std::exchange(row->second, nullptr));
		});
	errors.TryAll(work.size(), [&](int i) {
		const auto &[line, listed] = work[i];
		listed->picture = Assemble(art, *line, *listed);
	});
	errors.ThrowIfAny();
}

void PictureList::CheckComplete() const {
	ErrorList errors;
	// Fail inside Try turns each missing picture into an entry of the list, instead of stopping at
	// the first.
	for (const ListedPicture &listed : _pictures)
		if (!listed.IsDrawn())
			errors.Try([&] {
				Fail(listed.place,
					"nobody draws " + listed.path + ", " + SizeText(listed.width, listed.height) + ", cells " +
						std::to_string(listed.cells) + ": " + listed.shows);
			});
	errors.ThrowIfAny();
}

// Does not ask whether a row is drawn; CheckComplete is what finds rows without a picture.
void PictureList::Write(const std::filesystem::path &target) const {
	OnAllCores(static_cast<int>(_pictures.size()),
		[&](int i) { WriteIfChanged(target / (_pictures[i].path + ".png"), EncodePng(_pictures[i].picture)); });
}

} // namespace forge
