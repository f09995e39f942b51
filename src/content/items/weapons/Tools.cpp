/*
 * Digs with tools in one of two ways, chosen by the item's option setting. A swing goes through
 * the base class and makes a projectile, whose hits come back to the tool; an aimed use skips the
 * projectile and takes the cell under the pointer. Both end in Strike, which picks the edge by
 * tile layer and passes its damage and power to the world. The order floor, block, object
 * therefore has to agree between the edges, the description and the tilemap.
 */
#include "content/items/weapons/ItemCombatProjectileSpawnerItem.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/TranslationContainer.h"
#include "model/items/ItemOptionContent.h"
#include "model/tiles/TileCollider.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"

namespace tolvaren {

namespace {

const ContentId<ItemOptionContent> toolModes{"tool"};

// A shovel breaks floors, a pickaxe blocks, a hammer objects. Each strikes all that lies in front of the player, or
// only the cell under the pointer.
class DefaultToolItem : public ItemCombatProjectileSpawnerItem {
public:
	struct Edge {
		std::int16_t damage = 0; // 0: breaks nothing
		std::int16_t power = 0;  // harder tiles take no damage
	};
	struct Values {
		float cooldown = 0;
		Edge shovel = {};
		Edge pickaxe = {};
		Edge hammer = {};
		bool isLarge = false;
	};

	// The Hit is left empty: what a tool does to tiles comes from its edges and not from the
	// attack of a weapon.
	explicit DefaultToolItem(const Values &values)
		: ItemCombatProjectileSpawnerItem(values.cooldown, {}, ItemAnimationStyle::Swing, "swing") {
		// The position in this array is the tile layer: 0 floor, 1 block, 2 object. Another order
		// would let a shovel break blocks.
		_edges = {values.shovel, values.pickaxe, values.hammer};
		itemAnimatorSettings.drawRotationOffset = -45;
		_shot = {.kind = "tool_projectile",
			.offset = 0.85f,
			.look = Swoosh("Content/Entities/s_default_swing_projectile_entity", 0.075f),
			.cast =
				ProjectileCast{.radius = 0.55f, .time = 0, .layers = Layer::tileHitboxLayerMask, .tileCheckSize = 3}};
		// Comes after `_shot` is filled, because it changes those values: the offset goes from
		// 0.85 to 1.2 and the radius from 0.55 to 1.1.
		if (values.isLarge) {
			MakeLarge(true);
			EnlargeLook();
			_shot.look->picture = "Content/Items/Childs/s_starlement_swing_projectile";
			_shot.offset = 1.2f;
			_shot.cast->radius *= 2;
		}
	}

	void PreLoadSetup() override { itemOptionId = toolModes; }

	// `at` throws for a layer outside the array, so callers must pass a real layer.
	bool BreaksTiles(int layer) const override { return _edges.at(layer).damage > 0; }

	// An edge without damage leaves the tile alone, so callers may offer any tile they meet. An
	// iron_pickaxe sends damage 6 and power 2 for a tile on layer 1, and nothing for layers 0 and
	// 2.
	void Strike(TilePosition tile, const CallerWorld &caller) const {
		if (const Edge edge = _edges.at(tile.layer); edge.damage > 0)
			World::Main().ServerDamageTile(tile.x, tile.y, tile.layer, {.damage = edge.damage}, edge.power, caller);
	}

	bool ServerUseLogic(const ItemUse &use, UseType type) const override {
		// These numbers must match the order of the options that `toolModes` refers to.
		enum Mode { swung, aimed };
		if (use.optionSettings == swung)
			return ItemCombatProjectileSpawnerItem::ServerUseLogic(use, type);

		const PlayerCharacter &user = UserOf(use);
		// The setting comes with the use, so an unknown number is refused like a pointer out of
		// reach, before any tile is struck.
		if (use.optionSettings != aimed || !PointsWithinReach(user))
			return false;
		const Vector2Int cell = user.GetPointerPositionIndex();
		// Offers the cell on every layer and lets Strike sort out which ones the tool can break. A
		// desert_smasher deals 5 to each of the three.
		for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++)
			Strike({cell.x, cell.y, layer}, use.caller);
		// The use counts whether or not a tile took damage.
		return true;
	}

	// Lists damage and power for each edge that can break something, then one line naming all the
	// layers concerned. An iron_pickaxe gets pickaxe_damage 6, pickaxe_power 2 and the word for
	// block; a desert_smasher gets six such lines and three words parted by commas.
	std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const override {
		struct Words {
			std::string tool, layer;
		};
		// Must stay in the order of `_edges`, since one index reads both.
		const Words words[] = {{"shovel", "floor"}, {"pickaxe", "block"}, {"hammer", "object"}};
		const auto text = [](const std::string &key) {
			return TranslationContainer::GetTranslation("tolvaren:item#variable.tool_" + key);
		};

		std::vector<DescriptionItem> lines;
		std::string layers;
		for (std::size_t i = 0; i < _edges.size(); i++) {
			if (_edges[i].damage == 0)
				continue;
			lines.push_back(Line(words[i].tool + "_damage", {_edges[i].damage}));
			lines.push_back(Line(words[i].tool + "_power", {_edges[i].power}));
			layers += (layers.empty() ? "" : ", ") + text(words[i].layer);
		}
		lines.push_back({"tool_info", "<color=yellow>" + text("can_damage") + layers + " tile</color>"});
		return Describe(std::move(lines), info, caller);
	}

private:
	std::array<Edge, WorldTilemap::LAYER_LENGTH> _edges;
};

// The pairs are damage and power.
const Content<DefaultToolItem> tools[] = {
	{"WoodenPickaxeItem", 1, "wooden_pickaxe", {.cooldown = 0.55f, .pickaxe = {5, 1}}},
	{"WoodenHammerItem", 4, "wooden_hammer", {.cooldown = 0.55f, .hammer = {5, 1}}},
	{"WoodenShovelItem", 5, "wooden_shovel", {.cooldown = 0.55f, .shovel = {5, 1}}},
	{"IronPickaxeItem", 48, "iron_pickaxe", {.cooldown = 0.5f, .pickaxe = {6, 2}}},
	{"IronShovelItem", 49, "iron_shovel", {.cooldown = 0.5f, .shovel = {6, 2}}},
	{"IronHammerItem", 50, "iron_hammer", {.cooldown = 0.5f, .hammer = {6, 2}}},
	{"GoldShovelItem", 54, "gold_shovel", {.cooldown = 0.4f, .shovel = {7, 3}}},
	{"GoldPickaxeItem", 55, "gold_pickaxe", {.cooldown = 0.4f, .pickaxe = {7, 3}}},
	{"GoldHammerItem", 56, "gold_hammer", {.cooldown = 0.55f, .hammer = {7, 3}}},
	{"CobaltShovelItem", 60, "cobalt_shovel", {.cooldown = 0.25f, .shovel = {7, 5}}},
	{"CobaltPickaxeItem", 61, "cobalt_pickaxe", {.cooldown = 0.25f, .pickaxe = {7, 5}}},
	{"CobaltHammerItem", 62, "cobalt_hammer", {.cooldown = 0.25f, .hammer = {7, 5}}},
	{"DesertSmasherItem", 79, "desert_smasher",
		{.cooldown = 0.35f, .shovel = {5, 4}, .pickaxe = {5, 4}, .hammer = {5, 4}}},
	{"StarlementShovelItem", 138, "starlement_shovel", {.cooldown = 0.45f, .shovel = {15, 6}, .isLarge = true}},
	{"StarlementPickaxeItem", 139, "starlement_pickaxe", {.cooldown = 0.45f, .pickaxe = {15, 6}, .isLarge = true}},
	{"StarlementHammerItem", 140, "starlement_hammer", {.cooldown = 0.45f, .hammer = {15, 6}, .isLarge = true}},
};

// Strikes every tile that it meets.
class ToolItemCombatProjectileEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

private:
	// The cast to a reference throws if the projectile came from any other kind of item, so only
	// tools may use this projectile. Colliders without a TileHitbox are passed over. The
	// projectile is given as the caller here, whereas an aimed use passes on its own caller.
	void OnCastHit(std::span<const engine::Hit> hits) override {
		const auto &tool = dynamic_cast<const DefaultToolItem &>(callerItemInfoProjectile.GetItem());
		for (const engine::Hit &hit : hits)
			if (const TileHitbox *hitbox = hit.collider->Object().Get<TileHitbox>())
				tool.Strike(hitbox->tilePosition, CallerWorld::Create(*this));
	}
};

// The last name has to equal `_shot.kind` in DefaultToolItem, or a swing would not end up in this
// class.
const Content<ToolItemCombatProjectileEntity> toolSwing{"ToolItemCombatProjectileEntity", 0, "tool_projectile"};

} // namespace

} // namespace tolvaren
