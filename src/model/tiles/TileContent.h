#pragma once

#include "foundation/Types.h"
#include "foundation/containers/OrderedSet.h"
#include "model/ContentLoader.h"
#include "model/tiles/Tile.h"
#include "model/world/SpawnConditions.h"

#include <functional>
#include <optional>

namespace tolvaren {

class TileContent : public ContentLoader {
public:
	// A possible daily quest.
	struct TileQuestData {
		std::string tileIdName;
		MinMax<std::int32_t> maxCount;
		MinMax<std::int32_t> elementalRuneReward;
		std::vector<std::string> defeatedEntityCheck = {}; // creatures the player must defeat first, not as a guest
		bool harvest = false;
		bool canPlace = false;
		bool canBreak = false;
	};

	// When and where a tile spawns naturally. The functions get the x and y of a cell.
	struct TileRandomSpawnData {
		std::string spawnName = {};                       // for error messages
		std::function<void(int, int)> onSpawnMethod = {}; // places the tile
		std::function<bool(int, int)> canSpawnMethod = [](int, int) { return true; };
		float spawnChance = 100; // percent
		SpawnConditions conditions = {.biomeCheckSize = 5, .minimumBiomePoints = 20};
		float minimumDistanceFromSpawn = 0;          // from (512, 512), on all maps
		std::optional<std::int32_t> checkLayer = {}; // the layer that must be empty; -1 for all three
	};

	std::int32_t layerIndex = 0; // 0 floor, 1 block, 2 object

	const Tile &GetTile(std::int32_t id) const { return static_cast<const Tile &>(GetAssetContent(id)); }
	const Tile &GetTile(std::string_view idName) const { return static_cast<const Tile &>(GetAssetContent(idName)); }

	// Call this from OnLoadPhaseOne.
	static void RegisterTileRandomSpawnData(TileRandomSpawnData spawnData);
	static const std::vector<TileRandomSpawnData> &GetTileRandomSpawnData();

	// Throws for a key that no tile of this layer has.
	void RegisterDailyQuest(TileQuestData row);
	const std::vector<TileQuestData> &GetDailyTileQuestData() const { return _dailyTileQuestData; }

	// Raised with id and layer for each tile that this device's player destroys, places or harvests.
	static inline Event<std::uint16_t, std::int32_t> destroyTileListener;
	static inline Event<std::uint16_t, std::int32_t> placeTileListener;
	static inline Event<std::uint16_t, std::int32_t> harvestTileListener;
	// Call these only for what this device's player has done; see CallerWorld::IsLocalPlayer.
	static void RegisterBreak(std::uint16_t id, std::int32_t layer) { destroyTileListener.Raise(id, layer); }
	static void RegisterPlace(std::uint16_t id, std::int32_t layer) { placeTileListener.Raise(id, layer); }
	static void RegisterHarvest(std::uint16_t id, std::int32_t layer) { harvestTileListener.Raise(id, layer); }

protected:
	using ContentLoader::ContentLoader;

private:
	friend class Assets;

	// Call this before all content is loaded anew.
	static void ClearTileRandomSpawnData();

	std::vector<TileQuestData> _dailyTileQuestData;
};

} // namespace tolvaren
