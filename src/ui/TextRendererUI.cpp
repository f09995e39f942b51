#include "ui/TextRendererUI.h"

#include "model/Assets.h"
#include "model/TranslationContainer.h"

namespace tolvaren {

void TextRendererUI::OnStart() {
	if (useDefaultAssetsSettings)
		font = Assets::defaultFont;
	if (useTranslationOnStart)
		text = TranslationContainer::GetTranslation(text);
}

} // namespace tolvaren
