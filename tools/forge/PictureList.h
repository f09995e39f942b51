#pragma once

#include "Art.h"

namespace forge {

// A picture that the game asks for: a row of pictures.tsv.
struct ListedPicture {
	Place place;
	std::string path;
	int width = 0, height = 0;
	int cell = 0; // width and height of a cell; 0: the whole picture is one cell
	int cells = 0;
	std::string shows;

	Picture picture;
	bool IsDrawn() const { return picture.Width() > 0; }
};

// The pictures of all rows of pictures.tsv, drawn as the text files say.
class PictureList {
public:
	// Throws one ArtError for the mistakes in the table and in the `picture` lines.
	PictureList(const Art &art, const std::filesystem::path &table);

	const std::vector<ListedPicture> &All() const { return _pictures; }

	// Throws one ArtError with every picture that no text file draws.
	void CheckComplete() const;
	// Writes each picture to TARGET/PATH.png.
	void Write(const std::filesystem::path &target) const;

private:
	std::vector<ListedPicture> _pictures;
};

} // namespace forge
