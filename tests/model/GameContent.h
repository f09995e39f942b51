#pragma once

#include "foundation/TypeCatalogue.h"
#include "model/Assets.h"

inline bool hasLoadedAssetManager = false;

// Loads all content of the game, as at its start, in place of the few classes that another test may have loaded.
inline void LoadGameContent() {
	if (hasLoadedAssetManager)
		return tolvaren::Assets::LoadContent(tolvaren::TypeCatalogue::All());
	while (tolvaren::Assets::LoadAssetManager())
		;
	hasLoadedAssetManager = true;
	if (!tolvaren::Assets::HasGameContent())
		LoadGameContent();
}

// Whether the game's content is loaded. Tests that change none of it can then skip the loading.
inline bool HasGameContent() {
	return hasLoadedAssetManager && tolvaren::Assets::HasGameContent();
}
