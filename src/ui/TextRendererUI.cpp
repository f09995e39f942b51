/*
 * Sets the default font at the start, replacing one set earlier.
 */
#include "ui/TextRendererUI.h"

#include "render/PictureAssets.h"

namespace tolvaren {

void TextRendererUI::OnStart() {
	font = PictureAssets::defaultFont;
}

} // namespace tolvaren
