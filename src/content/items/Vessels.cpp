/*
 * Lets an empty bottle or bucket be filled from a water tile. ServerUseLogic checks reach and
 * floor, and ServerPostUseLogic hands out the full vessel after a successful use, while UseUp
 * makes that use take the empty one. The bucket adds a hit on the water tile, whereas the bottle
 * leaves the water as it is.
 */
#include "audio/SoundAssets.h"
#include "content/items/PlainItem.h"
#include "io/TagCompound.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/actors/DamageProperties.h"
#include "model/items/ItemContent.h"
#include "model/tiles/FloorContent.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"

namespace tolvaren {

namespace {

const ContentId<FloorContent> scoopedWater{"water"};
const ContentId<ItemContent> filledBottle{"water_bottle"};
const ContentId<ItemContent> filledBucket{"water_bucket"};

// Becomes the full vessel when dipped into water.
class VesselItem : public PlainItem {
public:
	// Stores a reference to the id, not a copy, so the id must outlive the item. The constants
	// above do, and they are constructed before the items at the end because they come first in
	// this source file.
	explicit VesselItem(const ContentId<ItemContent> &filled) : _filled(filled) {
		UseUp();
		itemAnimationStyle = ItemAnimationStyle::Swing;
	}

	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Default; }

	bool ServerUseLogic(const ItemUse &use, UseType) const override {
		const PlayerCharacter &user = UserOf(use);
		const Vector2Int cell = user.GetPointerPositionIndex();
		return PointsWithinReach(user) &&
			user.world.GetTileID(cell.x, cell.y, WorldTilemap::FLOOR_INDEX) == scoopedWater;
	}

	void ServerPostUseLogic(const ItemUse &use, UseType, std::uint8_t, bool result) const override {
		if (result)
			HandOut(use.caller, _filled);
	}

private:
	const ContentId<ItemContent> &_filled;
};

class BottleItem : public VesselItem {
public:
	BottleItem() : VesselItem(filledBottle) {
		showItemDefaultDescription = true;
		cooldown = 0.425f;
	}

	void OnLoadPhaseOne() override {
		VesselItem::OnLoadPhaseOne();
		onUseSound = SoundAssets::GetSoundGroup("bottle_fill");
	}
};

// Also removes the water tile, with the only kind of hit that damages water.
class BucketItem : public VesselItem {
public:
	// The properties are const, but the compound behind their shared pointer is not, so the mark
	// can still be added here.
	BucketItem() : VesselItem(filledBucket) { _scoop.otherProperties->SetSerialize("can_hit_water", true); }

	bool ServerUseLogic(const ItemUse &use, UseType type) const override {
		// The check must come before the hit: it refuses cells out of reach or without water,
		// which would otherwise be damaged too.
		if (!VesselItem::ServerUseLogic(use, type))
			return false;
		const PlayerCharacter &user = UserOf(use);
		const Vector2Int cell = user.GetPointerPositionIndex();
		// The outcome of the hit is not looked at, so the use counts as a success once the check
		// has passed.
		user.world.ServerDamageTile(cell.x, cell.y, WorldTilemap::FLOOR_INDEX, _scoop, 0, use.caller);
		return true;
	}

private:
	const DamageProperties _scoop{.damage = 1, .otherProperties = std::make_shared<TagCompound>()};
};

const Content<BucketItem> bucket{"BucketItem", 23, "bucket"};
const Content<BottleItem> bottle{"BottleItem", 25, "bottle"};

} // namespace

} // namespace tolvaren
