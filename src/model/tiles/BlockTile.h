#pragma once

#include "model/tiles/Tile.h"

namespace tolvaren {

// A wall. Its front face is drawn where the same block does not go on to the south.
class BlockTile : public Tile {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Blocks";

	static constexpr float yDepthOffset = 0.25f;

	std::uint8_t GetBitmapOutput(
		std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) const override;
	bool IsStoppingLight(int, int) const override { return true; }

	// The texture id of the front face below a top face; 0 for none.
	virtual std::uint8_t GetBottomBitmapOutput(std::uint8_t topTextureId) const;
};

} // namespace tolvaren
