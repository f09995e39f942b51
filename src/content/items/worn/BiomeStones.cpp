/*
 * Makes power-ups that depend on where their wearer stands. Each fixed update compares the
 * player's biome with the one remembered from before and asks for new stats when it differs;
 * AddToStats then looks the biome up again and picks the bonuses. Effects on hit take a separate
 * path, being added to projectiles as they spawn.
 */
#include "content/items/PlainItem.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "model/Content.h"
#include "model/actors/CompleteStats.h"
#include "model/actors/EffectInflicts.h"
#include "model/world/BiomeContent.h"
#include "player/PlayerCharacter.h"
#include "player/StatBonus.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/WornItems.h"
#include "world/World.h"
#include "world/WorldBiome.h"
#include "world/WorldBuffer.h"

namespace tolvaren {

namespace {

using enum Stat;

// A power-up whose bonuses differ in its home biome. Whenever its wearer enters another biome, the stats are calculated
// again.
class BiomeStoneItem : public PlainItem, public IPowerupItem {
public:
	struct Values {
		std::string_view biome = {};
		std::vector<StatBonus> everywhere = {};
		std::vector<StatBonus> atHome = {};
		// Speed lost outside the home biome. At 0 there is no loss.
		float slowerAbroad = 0;
		std::vector<EffectInflicts> onHit = {}; // what the wearer's weapons inflict, in any biome
	};

	explicit BiomeStoneItem(const Values &values) : _values(values) { maxStack = 1; }

	// `_home` is not valid until this has run, so stats must not be calculated earlier.
	void OnLoadPhaseOne() override {
		PlainItem::OnLoadPhaseOne();
		_home = BiomeContent::GetID(_values.biome);
		EffectInflicts::CheckKeys(_values.onHit);
	}

	void PowerupItemFixedUpdate(const CallerWorld &wearer) const override {
		const PlayerCharacter &player = UserOf(wearer);
		WorldBuffer &memory = player.world.Buffer();
		// The key holds both the stone's biome and the player, so neither different stones nor
		// different players overwrite each other's memory.
		const std::string key = Format("{0}-powerup-p-{1}", _values.biome, player.id);
		const auto biome = static_cast<std::uint8_t>(BiomeOf(player));
		// A missing entry reads as 0, so a stone that was just put on asks for a refresh in any
		// biome but number 0.
		if (memory.GetByteTickBuffer(key, 0) != biome)
			player.inventory.SetNeedRefreshStats();
		// Written on every update, not just on a change, to keep the entry fresh.
		memory.WriteByteTickBuffer(key, biome, 2);
	}

	// The bonuses for everywhere come first, then either those for home or the slowdown. The speed
	// stops at 0: with rocky_stone abroad, 2 becomes 0.5, but 1 becomes 0 and not -0.5.
	void AddToStats(const CallerWorld &wearer, CompleteStats &stats) const override {
		for (const StatBonus &bonus : _values.everywhere)
			bonus.ApplyTo(stats);
		if (BiomeOf(UserOf(wearer)) == _home)
			for (const StatBonus &bonus : _values.atHome)
				bonus.ApplyTo(stats);
		else if (_values.slowerAbroad > 0)
			stats.speed = std::max(stats.speed - _values.slowerAbroad, 0.f);
	}

	// Projectiles that do not fight are left as they are. The effects are appended, so those that
	// the weapon itself inflicts remain.
	void ModifyOnProjectileSpawn(const CallerWorld &, ProjectileEntity &projectile) const override {
		if (auto *combat = dynamic_cast<CombatProjectileEntity *>(&projectile))
			std::ranges::copy(_values.onHit, std::back_inserter(combat->attack.inflicts));
	}

private:
	static std::uint16_t BiomeOf(const PlayerCharacter &player) {
		return player.world.Biomes().GetPlayerBiome(player.id);
	}

	const Values _values;
	std::uint16_t _home = 0;
};

const Content<BiomeStoneItem> biomeStones[] = {
	{"ForestStoneItem", 97, "forest_stone",
		{.biome = "forest", .atHome = {{MaxHealth, 100}, {RegenerationMultiplier, 1.35f}}}},
	{"SnowStoneItem", 98, "snow_stone", {.biome = "snow", .atHome = {{Speed, 0.5f}}, .onHit = {{"frostburn", 3}}}},
	{"DesertStoneItem", 99, "desert_stone",
		{.biome = "desert", .atHome = {{ItemDamageMultiplier, 1.35f}}, .onHit = {{"on_fire", 3}}}},
	{"RockyStoneItem", 115, "rocky_stone",
		{.biome = "rocky", .everywhere = {{Defense, 10}, {MaxHealth, 50}}, .slowerAbroad = 1.5f}},
};

} // namespace

} // namespace tolvaren
