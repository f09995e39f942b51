/*
 * Draws a tile's picture again with its cracks texture, and passes damage and height to the shader
 * through the colour. Load must come before Draw, which looks the texture up by layer and tile id.
 */
#include "world/view/TileCracks.h"

#include "model/Assets.h"
#include "model/tiles/TileContent.h"
#include "render/BatchTextureAtlas.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"

#include <algorithm>

namespace tolvaren {

void TileCracks::Load() {
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++) {
		_shapes[layer].clear();
		for (const auto &tile : Assets::GetTileContent(layer).GetContentEnumerator()) {
			const BatchTextureAtlas *picture = static_cast<const Tile &>(*tile).texture;
			// A tile without a picture still takes a place, so that positions keep matching the
			// ids.
			_shapes[layer].push_back(picture ? &PictureAssets::LoadCopyCracks(*picture) : nullptr);
		}
	}
}

void TileCracks::Draw(SpriteBatch &batch, const Tile &tile, int layer, int health, int textureId, Vector2 center,
	float depth, Vector2 size, std::uint8_t alpha) const {
	const BatchTextureAtlas *shape = _shapes[layer][tile.id];
	if (!shape)
		return;
	// The shader takes its two numbers from the colour. Never quite opaque, the quad is drawn after the tile.
	constexpr float lead = 0.00005f, tallest = 8;
	// 0 at full health; with 40 of 100 left it is 255 - 102 = 153.
	const auto harm = static_cast<std::uint8_t>(255 - 255 * health / tile.health);
	// Pictures of 8 units or more all give 255; one of 2 units gives 63.
	const auto height = static_cast<std::uint8_t>(255 * std::min(size.y / tallest, 1.f));
	batch.SetColor32(harm, height, 0, static_cast<std::uint8_t>(alpha * 7 / 8));
	batch.CenterSet(shape, shape->CellOrFirst(textureId), center.x, center.y, depth - lead, size.x, size.y);
	batch.ClearColor();
}

} // namespace tolvaren
