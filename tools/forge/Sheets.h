#pragma once

#include "PictureList.h"

namespace forge {

// Draws the views of the folder `look`, and contact sheets of all pictures. With a filter, draws the views, sprites and
// pictures whose name, file or path contains it.
void WriteSheets(const Art &art, const PictureList &pictures, const std::filesystem::path &look,
	const std::filesystem::path &target, const std::string &filter);

} // namespace forge
