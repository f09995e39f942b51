/*
 * Summons bosses from items, with one row of the table for each boss. OnLoadPhaseOne turns the
 * names of boss and biome into ids, which ServerUseLogic needs for its checks and for the spawn. A
 * use has to pass the biome check, if the row names a biome, and then the range check.
 */
#include "content/items/PlainItem.h"
#include "entities/WorldEntity.h"
#include "model/Content.h"
#include "model/actors/EntityContent.h"
#include "model/world/BiomeContent.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"
#include "world/WorldBiome.h"

namespace tolvaren {

namespace {

// Summons a boss at the pointer, at any hour and however many there are already.
class SpawnerItem : public PlainItem {
public:
	struct Values {
		std::string_view boss = {};
		std::string_view biome = {}; // in which the pointer has to be; empty: anywhere
	};

	explicit SpawnerItem(const Values &values) : _values(values) {
		UseUp();
		showItemDefaultDescription = true;
	}

	void OnLoadPhaseOne() override {
		PlainItem::OnLoadPhaseOne();
		_boss = EntityContent::GetID(_values.boss);
		if (!_values.biome.empty())
			_biome = BiomeContent::GetID(_values.biome);
	}

	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Default; }

	bool ServerUseLogic(const ItemUse &use, UseType) const override {
		PlayerCharacter &user = UserOf(use);
		const Vector2Int cell = user.GetPointerPositionIndex();
		// Without a biome in the row, the condition stops at the empty optional and the world is
		// not analysed. A wrong biome marks the pointer as busy before refusing, while a pointer
		// out of range is refused without that.
		if (_biome &&
			user.world.Biomes().AnalyzeBiomeAt(cell.x, cell.y, biomeCheckSize, minimumBiomePoints) != _biome) {
			user.SetPointerBusy();
			return false;
		}
		if (!PointsWithin(user, maximumUseRange))
			return false;
		// Uses the exact position of the pointer, not the centre of the cell that the biome check
		// looked at.
		user.world.Entities().ServerQueueSpawnEntityRegistered(_boss, user.GetPointerPosition(), spawnedEntityWeight);
		user.SetPointerBusy();
		return true;
	}

private:
	static constexpr float maximumUseRange = 5;
	static constexpr float spawnedEntityWeight = 15; // so high that no creatures spawn naturally around the boss
	static constexpr int biomeCheckSize = 20;
	static constexpr int minimumBiomePoints = 125;

	const Values _values;
	std::uint16_t _boss = 0;
	// Stays empty for a boss that can be summoned anywhere, such as that of the mighty crown.
	std::optional<std::uint16_t> _biome;
};

const Content<SpawnerItem> summonings[] = {
	{"LoadedTreasureItem", 82, "loaded_treasure", {.boss = "desert_rogue", .biome = "desert"}},
	{"MightyCrownItem", 83, "mighty_crown", {.boss = "didedodez"}},
	{"AncientOfferingItem", 191, "ancient_offering", {.boss = "dezidovov"}},
};

} // namespace

} // namespace tolvaren
