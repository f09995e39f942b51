#pragma once

#include "foundation/TypeCatalogue.h"
#include "model/Assets.h"

inline bool hasLoadedAssetManager = false;

// Loads all content of the game, in place of what another test may have loaded.
inline void LoadGameContent() {
	if (hasLoadedAssetManager)
		return tolvaren::Assets::LoadContent(tolvaren::TypeCatalogue::All());
	while (tolvaren::Assets::LoadAssetManager())
		;
	hasLoadedAssetManager = true;
	if (!tolvaren::Assets::HasGameContent())
		LoadGameContent();
}

// If true, tests that change no content can skip LoadGameContent.
inline bool HasGameContent() {
	return hasLoadedAssetManager && tolvaren::Assets::HasGameContent();
}
