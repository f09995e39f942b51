/*
 * Answers where things are in the running world: tiles, clearings, biomes, spawning places,
 * creatures and dropped items. Cell searches go through TryFindCell, which walks outward from the
 * player and asks a predicate about each cell; FindCell wraps it and fails when nothing suits.
 * Entity searches go through FindEntity, which keeps the nearest match. Nothing is cached, so each
 * answer holds for the moment of the call and for where the player stands then.
 */
#include "tests/playthrough/Scout.h"

#include "entities/ItemEntity.h"
#include "entities/NaturalSpawning.h"
#include "entities/combat/CombatEntity.h"
#include "model/actors/EntityContent.h"
#include "model/tiles/Tile.h"
#include "model/world/BiomeContent.h"
#include "tests/Play.h"
#include "tests/app/PlayGame.h"
#include "world/WorldBiome.h"

namespace tolvaren::scout {

namespace {

// A tile ID of 0 stands for an empty layer.
bool Has(Vector2Int cell, int layer) {
	return World::Main().Tilemap().GetTileID(cell.x, cell.y, layer) != 0;
}

// Bounds are tested first, so the layers are read only for cells of the map. An object does not
// matter here; IsClear is the stricter test.
bool CanStandOn(Vector2Int cell) {
	return World::Main().WithinBounds(cell.x, cell.y) && !Has(cell, WorldTilemap::BLOCK_INDEX) &&
		!Is(cell, Floor("water"));
}

bool IsClearing(Vector2Int middle) {
	for (int x = -1; x <= 1; x++)
		for (int y = -1; y <= 1; y++)
			if (!IsClear(middle + Vector2Int{x, y}))
				return false;
	return true;
}

// From wherever the player stands, a radius of the map's width reaches each of its columns.
Vector2Int FindCell(const std::string &what, const std::function<bool(Vector2Int)> &suits) {
	const std::optional<Vector2Int> cell = TryFindCell(World::Main().Width(), suits);
	Expect(cell.has_value(), "the world has no " + what);
	return *cell;
}

// The radius shrinks to the distance of each match, so only something strictly nearer replaces it.
// With a radius of 10 and matches at 7, 9 and 4, the 9 is passed over and the 4 wins. Null if
// nothing suits.
template<class Kind, class Suits> std::shared_ptr<Kind> FindEntity(float radius, Suits suits) {
	std::shared_ptr<Kind> nearest;
	for (const auto &[id, entity] : World::MainEntity().All()) {
		const float distance = Distance(entity->position, LocalPlayer().GetPosition());
		if (const auto found = std::dynamic_pointer_cast<Kind>(entity); found && distance < radius && suits(*found)) {
			nearest = found;
			radius = distance;
		}
	}
	return nearest;
}

} // namespace

// ---- Cells

bool Is(Vector2Int cell, const TileKind &kind) {
	return World::Main().GetTileAsset(cell.x, cell.y, kind.layer).idName == kind.key;
}

bool IsClear(Vector2Int cell) {
	return !Has(cell, WorldTilemap::OBJECT_INDEX) && CanStandOn(cell);
}

// Tries left, right, below and above, and takes the first that can be stood on.
std::optional<Vector2Int> FindStandBeside(Vector2Int cell) {
	for (const Vector2Int side : {Vector2Int{-1, 0}, {1, 0}, {0, -1}, {0, 1}})
		if (CanStandOn(cell + side))
			return cell + side;
	return std::nullopt;
}

std::optional<Vector2Int> TryFindCell(int radius, const std::function<bool(Vector2Int)> &suits) {
	const WorldTilemap &map = World::Main().Tilemap();
	const Vector2Int here = LocalPlayer().GetPositionIndex();
	// Each of the four sides leaves out one corner, which the next side covers, so no cell comes
	// twice: ring 1 takes along = -1 and 0, four cells each, 8 in all. Rings are squares, so a
	// corner of ring 5, about 7 away, comes before a cell straight ahead in ring 6.
	for (int ring = 1; ring <= radius; ring++)
		for (int along = -ring; along < ring; along++)
			for (const Vector2Int away : {Vector2Int{along, -ring}, {ring, along}, {-along, ring}, {-ring, -along}})
				if (const Vector2Int cell = here + away; map.WithinBounds(cell.x, cell.y) && suits(cell))
					return cell;
	return std::nullopt;
}

Vector2Int FindTile(const TileKind &kind) {
	const WorldTilemap &map = World::Main().Tilemap();
	const std::uint16_t id = Play::TileId(kind.key, kind.layer);
	return FindCell(kind.key, [&](Vector2Int cell) {
		if (map.GetTileID(cell.x, cell.y, kind.layer) != id)
			return false;
		// Any tile in a higher layer rules the cell out, such as a block standing on the wanted
		// floor.
		for (int above = kind.layer + 1; above < WorldTilemap::LAYER_LENGTH; above++)
			if (Has(cell, above))
				return false;
		return FindStandBeside(cell).has_value();
	});
}

Vector2Int FindClearing() {
	return FindCell("clearing", IsClearing);
}

Vector2Int FindClearingDeepIn(const std::string &biome) {
	constexpr int halfSize = 20, mostOfItsCells = 1500;
	const std::uint16_t id = BiomeContent::GetID(biome);
	// One cell in 64 passes the first two tests, and the slow analysis comes last.
	return FindCell(biome, [id](Vector2Int cell) {
		// Counting tiles is slow, so only some cells are tried.
		return cell.x % 8 == 0 && cell.y % 8 == 0 && IsClearing(cell) &&
			World::Main().Biomes().AnalyzeBiomeAt(cell.x, cell.y, halfSize, mostOfItsCells) == id;
	});
}

std::optional<Vector2Int> TryFindHaunt(const std::string &creature) {
	// A fixed roll takes chance out of the answer, which then rests on the place and the state of
	// the world.
	constexpr float luckiestRoll = 0;
	const EntitySpawnData &rule = EntityContent::GetEntitySpawnData("single_" + creature);
	const NaturalSpawning spawning(World::Main());
	return TryFindCell(
		100, [&](Vector2Int cell) { return IsClearing(cell) && spawning.Allows(rule, CenterOf(cell), luckiestRoll); });
}

// ---- Entities

std::shared_ptr<CombatEntity> FindCreature(const std::string &creature) {
	// Dead creatures are skipped, so one that has fallen but is still listed is not found again.
	return FindEntity<CombatEntity>(WorldEntity::entityDespawningRadius,
		[&](const CombatEntity &found) { return found.idName == creature && !found.isDead; });
}

std::optional<Vector2> FindLying(const std::string &item) {
	const std::uint16_t id = Play::ItemId(item);
	const auto stack =
		FindEntity<ItemEntity>(10, [id](const ItemEntity &found) { return found.itemInfo.data.id == id; });
	return stack ? std::optional(stack->position) : std::nullopt;
}

} // namespace tolvaren::scout
