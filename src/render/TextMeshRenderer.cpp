/*
 * Gives the text the shared default font when it starts.
 */
#include "render/TextMeshRenderer.h"

#include "render/PictureAssets.h"

namespace tolvaren {

void TextMeshRenderer::OnStart() {
	font = PictureAssets::defaultFont;
}

} // namespace tolvaren
