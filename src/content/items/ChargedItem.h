#pragma once

#include "content/particles/HeldItemParticle.h"
#include "model/items/IInventoryStats.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldParticle.h"

#include <algorithm>

namespace tolvaren {

// An item that charges while the press lasts, and slows its holder. It goes off when the press ends, or as soon as it
// is fully charged. Its picture has a cell for each of three stages.
template<class Base> class ChargedItem : public Base {
public:
	std::uint8_t GetItemDrawTextureId(const ItemUse &use) const override {
		return static_cast<std::uint8_t>(std::clamp(HeldFor(use) * 1.25f, 0.f, 2.f));
	}

	Item::UseType ServerPreUseLogic(const ItemUse &) const override { return Item::UseType::Hold; }

	bool ServerHoldUseLogic(const ItemUse &use) const override {
		if (HeldFor(use) == 0)
			Pay(use);
		ShowCharge(use);
		return HeldFor(use) > fullCharge;
	}
	void ClientHoldUseLogic(const ItemUse &use, bool) const override { ShowCharge(use); }

	bool IsModifyStatsOnHoldUse(const ItemUse &use) const override {
		return HeldFor(use) <= World::MainTime().fixedDeltaTime;
	}
	void ModifyStatsOnHoldUse(const ItemUse &, IInventoryStats &stats) const override { stats.speed -= 1.5f; }

protected:
	// `particle` follows the holder while the item charges.
	template<class... Values>
	explicit ChargedItem(const ParticleId &particle, const Values &...values) : Base(values...), _particle(particle) {}

	// Takes mana or ammunition when the hold begins. A cancelled hold gives nothing back.
	virtual void Pay(const ItemUse &use) const = 0;

	// How far the item is charged: from 0 to a little more than 1.
	static float Charge(const ItemUse &use) { return HeldFor(use) / fullCharge; }

private:
	static constexpr float fullCharge = 3;

	static float HeldFor(const ItemUse &use) { return Base::UserOf(use).GetItemHoldDelta(); }

	// Spawns the particles once, in the second step of the hold: in the first, the hold time of 0 would end them.
	void ShowCharge(const ItemUse &use) const {
		if (HeldFor(use) != World::MainTime().fixedDeltaTime)
			return;
		const Vector2 position = Base::UserOf(use).GetPosition();
		World::MainParticle().SpawnParticle<HeldItemParticle>(_particle, position)->Follow(use.caller);
	}

	const ParticleId &_particle;
};

} // namespace tolvaren
