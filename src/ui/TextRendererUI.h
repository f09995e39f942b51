#pragma once

#include "engine/widgets/Text.h"

namespace tolvaren {

// A text of the interface, in the game's letters.
class TextRendererUI : public engine::Text {
public:
	bool useDefaultAssetsSettings = true; // takes the game's font when it starts
	bool useTranslationOnStart = false;   // the text is a key until then

	void OnStart() override;
};

} // namespace tolvaren
