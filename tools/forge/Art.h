#pragma once

#include "Letters.h"
#include "Sprite.h"
#include "Tiles.h"

namespace forge {

constexpr Color white{255, 255, 255, 255};
constexpr Color nearBlack{0x24, 0x16, 0x2b, 255};

// One picture file of the game, and the picture words that fill its cells (see Art::Draw).
struct PictureLine {
	struct Word {
		Place place;
		std::string text;
	};

	Place place;
	std::string path;
	int cellWidth = 0, cellHeight = 0, columns = 0;
	std::vector<Word> words;
};

// Everything that the text files define. A file may use names that a later one defines.
class Art {
public:
	// Reads every text file of the folder but those in look/, and draws all sprites. Throws one ArtError for the
	// mistakes of reading or, if there are none, for those of drawing.
	explicit Art(const std::filesystem::path &folder);

	// Draws a picture word, such as `player:1<+helmet:1` (see resources/art/README.md); `:0-4` gives five pictures.
	// Width and height are those of a cell, and matter only for `-`, an empty cell, and for words like `heart@4,4`.
	std::vector<Picture> Draw(const Place &place, const std::string &word, int width = 16, int height = 16) const;

	// Reads `RAMP.TONE`, `white` or `black`.
	Color FindColor(const Place &place, const std::string &text) const;

	Named<Ramp> ramps{"ramp"};
	Named<Drawing> drawings{"drawing"};
	Named<Sprite> sprites{"sprite"};
	Named<Texture> textures{"texture"};
	Named<Tile> floors{"floor"};
	Named<Tile> blocks{"block"};
	std::vector<PictureLine> pictures;
	Letters letters;

private:
	void ReadFile(const std::filesystem::path &file, ErrorList &errors);
	void ReadBlock(const Line &head, std::span<const Line> body);
};

} // namespace forge
