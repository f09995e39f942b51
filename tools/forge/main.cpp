// The forge: draws every picture and makes every sound of the game during the build.
//     forge SOURCE TARGET                   SOURCE is resources/, TARGET the build's resource folder
//     forge --sheet SOURCE FOLDER [NAME]    draws sheets of pictures to look at, see resources/art/README.md
//     forge --check SOURCE                  lists mistakes in text files (not in views) or, if none, missing pictures
//     forge --sounds FOLDER [NAME]          writes the sounds whose name contains NAME and measures them
#include "Output.h"
#include "PictureList.h"
#include "Sheets.h"
#include "sound/Sounds.h"

#include <cstdio>

namespace {

struct Pictures {
	explicit Pictures(const std::filesystem::path &source)
		: folder(source / "art"), art(folder), list(art, folder / "pictures.tsv") {}

	std::filesystem::path folder;
	forge::Art art;
	forge::PictureList list;
};

int Run(const std::vector<std::string> &words) {
	const std::size_t count = words.size();
	const std::string mode = count > 0 ? words[0] : "";
	if (mode == "--sheet" && (count == 3 || count == 4)) {
		const Pictures pictures(words[1]);
		forge::WriteSheets(pictures.art, pictures.list, pictures.folder / "look", words[2], count == 4 ? words[3] : "");
	} else if (mode == "--check" && count == 2) {
		Pictures(words[1]).list.CheckComplete();
	} else if (mode == "--sounds" && (count == 2 || count == 3)) {
		forge::MeasureSounds(words[1], count == 3 ? words[2] : "");
	} else if (count == 2 && !mode.starts_with("--")) {
		const Pictures pictures(words[0]);
		pictures.list.CheckComplete();
		pictures.list.Write(words[1]);
		if (!pictures.art.letters.IsEmpty()) {
			const std::string font = pictures.art.letters.Bdf();
			forge::WriteIfChanged(
				std::filesystem::path(words[1]) / "Fonts/f_interface.bdf", {font.begin(), font.end()});
		}
		forge::WriteSounds(words[0], words[1]);
	} else {
		std::fprintf(stderr,
			"usage: forge SOURCE TARGET\n"
			"       forge --sheet SOURCE FOLDER [NAME]\n"
			"       forge --check SOURCE\n"
			"       forge --sounds FOLDER [NAME]\n");
		return 2;
	}
	return 0;
}

} // namespace

int main(int argc, char **argv) {
	try {
		return Run({argv + 1, argv + argc});
	} catch (const std::exception &error) {
		std::fprintf(stderr, "%s\n", error.what());
		return 1;
	}
}
