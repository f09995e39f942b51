#pragma once

#include "foundation/TypeCatalogue.h"
#include "model/Assets.h"

// All content of the game, as after its start. Another test may have loaded a few classes of its own.
inline void LoadGameContent() {
	static const bool hasStarted = [] {
		while (tolvaren::Assets::LoadAssetManager())
			;
		return true;
	}();
	static_cast<void>(hasStarted);
	tolvaren::Assets::LoadContent(tolvaren::TypeCatalogue::All());
}
