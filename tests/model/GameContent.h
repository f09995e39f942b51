#pragma once

#include "foundation/TypeCatalogue.h"
#include "model/Assets.h"

inline bool hasLoadedAssetManager = false;

// All content of the game, as after its start. Another test may have loaded a few classes of its own.
inline void LoadGameContent() {
	if (hasLoadedAssetManager)
		return tolvaren::Assets::LoadContent(tolvaren::TypeCatalogue::All());
	while (tolvaren::Assets::LoadAssetManager())
		;
	hasLoadedAssetManager = true;
	if (!tolvaren::Assets::HasGameContent())
		LoadGameContent();
}

// Whether it is still there, for tests that change none of it.
inline bool HasGameContent() {
	return hasLoadedAssetManager && tolvaren::Assets::HasGameContent();
}
