#pragma once

#include "PictureList.h"

namespace forge {

// Draws the views of the folder `look` into TARGET/look, and contact sheets of all pictures. A filter leaves
// only the views, sprites, sprite files and picture paths whose name contains it.
void WriteSheets(const Art &art, const PictureList &pictures, const std::filesystem::path &look,
	const std::filesystem::path &target, const std::string &filter);

} // namespace forge
