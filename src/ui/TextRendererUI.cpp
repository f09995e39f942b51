#include "ui/TextRendererUI.h"

#include "content/Assets.h"
#include "content/TranslationContainer.h"

namespace tolvaren {

void TextRendererUI::OnStart() {
	if (useDefaultAssetsSettings)
		font = Assets::defaultFont;
	if (useTranslationOnStart)
		text = TranslationContainer::GetTranslation(text);
}

} // namespace tolvaren
