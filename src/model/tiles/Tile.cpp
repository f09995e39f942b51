/*
 * Builds a tile's description and light from its fields and its virtual hooks, so that a subclass
 * can change one part alone.
 */
#include "model/tiles/Tile.h"

namespace tolvaren {

std::vector<DescriptionItem> Tile::GetDisplayDescription(int x, int y) const {
	std::vector<DescriptionItem> lines = GetDisplayPreDescription(x, y);
	const std::string &text = description.GetTranslation();
	if (text.empty())
		return lines;
	// The spacing only separates: without lines before it, the text comes first.
	if (!lines.empty())
		lines.push_back({"description_spacing", ""});
	lines.push_back({"description", text});
	return lines;
}

TileLight Tile::GetEmitLightSettings(int x, int y) const {
	return {lightTexture, 0, GetLightColor(x, y),
		{static_cast<float>(x), static_cast<float>(y), lightDrawSize, lightDrawSize}};
}

} // namespace tolvaren
