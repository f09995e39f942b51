#pragma once

#include "PictureList.h"

namespace forge {

// Draws the views of the folder `look` into TARGET/look, and contact sheets of all pictures. With a filter: only the
// views and sprites whose name contains it, pictures whose path does, and the sprites of files whose name does.
void WriteSheets(const Art &art, const PictureList &pictures, const std::filesystem::path &look,
	const std::filesystem::path &target, const std::string &filter);

} // namespace forge
