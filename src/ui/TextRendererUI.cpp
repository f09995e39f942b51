#include "ui/TextRendererUI.h"

#include "model/TranslationContainer.h"
#include "render/PictureAssets.h"

namespace tolvaren {

void TextRendererUI::OnStart() {
	if (useDefaultAssetsSettings)
		font = PictureAssets::defaultFont;
	if (useTranslationOnStart)
		text = TranslationContainer::GetTranslation(text);
}

} // namespace tolvaren
