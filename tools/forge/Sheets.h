#pragma once

#include "PictureList.h"

namespace forge {

// Draws the views of art/look/ into FOLDER/look, and contact sheets of all pictures, eight times enlarged.
// With a filter: only what has it in its name, and also the sprites with it in their name or file name.
void WriteSheets(const Art &art, const PictureList &pictures, const std::filesystem::path &look,
	const std::filesystem::path &target, const std::string &filter);

} // namespace forge
