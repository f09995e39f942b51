#pragma once

#include "engine/draw/TextMesh.h"

namespace tolvaren {

// A text that stands in the world, in the game's letters.
class TextMeshRenderer : public engine::TextMesh {
public:
	void OnStart() override;
};

} // namespace tolvaren
