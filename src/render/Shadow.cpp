/*
 * Draws cell 0 of the shared shadow picture with a fixed height of 1, once LoadDefaultPictures has
 * set it.
 */
#include "render/Shadow.h"

#include "foundation/Utility.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"

namespace tolvaren {

void DrawShadow(SpriteBatch &batch, Vector2 center, float depth, float width) {
	batch.SetColor32(Utility::shadowColor);
	batch.CenterSet(PictureAssets::defaultShadowTexture, 0, center.x, center.y, depth, width, 1);
}

} // namespace tolvaren
