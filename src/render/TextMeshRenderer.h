#pragma once

#include "engine/draw/TextMesh.h"

namespace tolvaren {

// Text in the world, in the game's font.
class TextMeshRenderer : public engine::TextMesh {
public:
	void OnStart() override;
};

} // namespace tolvaren
