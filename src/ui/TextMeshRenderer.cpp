/*
 * Takes the default font at the start if useDefaultAssetsSettings is set.
 */
#include "ui/TextMeshRenderer.h"

#include "content/Assets.h"

namespace tolvaren {

void TextMeshRenderer::OnStart() {
	if (useDefaultAssetsSettings)
		font = Assets::defaultFont;
}

} // namespace tolvaren
