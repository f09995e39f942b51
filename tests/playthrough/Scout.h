#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "model/tiles/WorldTilemap.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace tolvaren {
class CombatEntity;
}

// Searches the world being played.
namespace tolvaren::scout {

struct TileKind {
	int layer;
	std::string key;
};

inline TileKind Floor(const std::string &key) {
	return {WorldTilemap::FLOOR_INDEX, key};
}
inline TileKind Block(const std::string &key) {
	return {WorldTilemap::BLOCK_INDEX, key};
}
inline TileKind Object(const std::string &key) {
	return {WorldTilemap::OBJECT_INDEX, key};
}

bool Is(Vector2Int cell, const TileKind &kind);
// Whether the cell lies in the map and has no water, block or object.
bool IsClear(Vector2Int cell);
// Where to stand: one of the cell's four neighbours.
std::optional<Vector2Int> FindStandBeside(Vector2Int cell);

// Searches ring by ring around the player, whose own cell is left out.
std::optional<Vector2Int> TryFindCell(int radius, const std::function<bool(Vector2Int)> &suits);
// The nearest tile of that kind with no tile on it and room to stand beside it. Throws if it finds none, as do the next
// two functions.
Vector2Int FindTile(const TileKind &kind);
// A clear cell with eight clear ones around it.
Vector2Int FindClearing();
Vector2Int FindClearingDeepIn(const std::string &biome);
// A nearby cell where that creature could spawn now if the player stood at the right distance.
std::optional<Vector2Int> TryFindHaunt(const std::string &creature);

// The nearest living creature of that kind, if one is nearby.
std::shared_ptr<CombatEntity> FindCreature(const std::string &creature);
// Where a stack of that item lies nearby.
std::optional<Vector2> FindLying(const std::string &item);

} // namespace tolvaren::scout
