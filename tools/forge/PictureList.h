#pragma once

#include "Art.h"

namespace forge {

// A picture that the game asks for, as a row of pictures.tsv says.
struct ListedPicture {
	std::string path;
	int width = 0, height = 0;
	int cell = 0; // width and height of a cell; 0 when the whole picture is one
	int cells = 0;
	std::string shows;
};

// The pictures of the game: what is asked for, and what the text files draw.
class PictureList {
public:
	// Throws one ArtError with every `picture` line that does not fit its row.
	PictureList(const Art &art, const std::filesystem::path &table);

	struct Entry {
		ListedPicture listed;
		Picture picture;
		bool drawn = false;
	};
	const std::vector<Entry> &All() const { return _entries; }
	int CountMissing() const;

	// Writes TARGET/PATH.png for all of them.
	void Write(const std::filesystem::path &target) const;

private:
	std::vector<Entry> _entries;
};

} // namespace forge
