#pragma once

#include "model/AssetContent.h"

namespace tolvaren {

struct CallerWorld;
struct DamageProperties;

// Hooks for tiles of every kind, called unless the tile's own hook gives false.
class GlobalTile : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.GlobalTiles";

	virtual void OnPlaceTile(int, int, int /*layer*/, const CallerWorld &) {}
	virtual void OnHitTile(int, int, int /*layer*/, DamageProperties &, const CallerWorld &) {}
	virtual void OnBreakingTile(int, int, int /*layer*/, const CallerWorld &) {}
	virtual void OnPointerHitboxDown(int, int, int /*layer*/, const CallerWorld &) {}
	virtual void OnDropTile(int, int, int /*layer*/, const CallerWorld &) {}
};

} // namespace tolvaren
