#pragma once

#include "engine/widgets/Text.h"

namespace tolvaren {

// A text of the interface, in the game's font.
class TextRendererUI : public engine::Text {
public:
	void OnStart() override;
};

} // namespace tolvaren
