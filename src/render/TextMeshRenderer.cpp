#include "render/TextMeshRenderer.h"

#include "render/PictureAssets.h"

namespace tolvaren {

void TextMeshRenderer::OnStart() {
	if (useDefaultAssetsSettings)
		font = PictureAssets::defaultFont;
}

} // namespace tolvaren
