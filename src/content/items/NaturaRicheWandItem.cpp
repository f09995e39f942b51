#include "audio/SoundId.h"
#include "content/items/PlainItem.h"
#include "content/particles/HeldItemParticle.h"
#include "model/Content.h"
#include "model/actors/HealProperties.h"
#include "model/items/IInventoryStats.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>

namespace tolvaren {

namespace {

const ParticleId wandChargeParticle{"natura_riche_overtime"};
const ParticleId wandHealParticle{"gaiani_nature_s_blessing_emmision"};

// Heals its user, the more the longer it was held. The mana is paid when the hold begins, and while it lasts the
// user walks slowly.
class NaturaRicheWandItem : public PlainItem {
public:
	NaturaRicheWandItem() {
		maxStack = 1;
		cooldown = 1.5f;
		itemAnimationStyle = ItemAnimationStyle::Squish;
	}

	std::uint8_t GetItemDrawTextureId(const ItemUse &use) const override {
		return static_cast<std::uint8_t>(std::clamp(HeldFor(use) * 1.25f, 0.f, 2.f));
	}

	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::Hold; }
	bool ServerCanUseLogic(const ItemUse &use, UseType) const override { return UserOf(use).GetMana() >= mana; }

	bool ServerHoldUseLogic(const ItemUse &use) const override {
		if (HeldFor(use) == 0)
			UserOf(use).UseMana(mana, use.caller);
		ShowCharge(use);
		return HeldFor(use) > fullCharge;
	}
	void ClientHoldUseLogic(const ItemUse &use, bool) const override { ShowCharge(use); }

	bool IsModifyStatsOnHoldUse(const ItemUse &use) const override {
		return HeldFor(use) <= World::MainTime().fixedDeltaTime;
	}
	void ModifyStatsOnHoldUse(const ItemUse &, IInventoryStats &stats) const override { stats.speed -= 1.5f; }

	bool ServerUseLogic(const ItemUse &use, UseType) const override {
		PlayerCharacter &user = UserOf(use);
		if (const auto heal = static_cast<std::int32_t>(HeldFor(use) / fullCharge * fullHeal); heal > 0)
			user.Heal({heal}, user.GetPosition(), use.caller);
		return true;
	}

	void ServerPostUseLogic(const ItemUse &use, UseType, std::uint8_t, bool) const override { ShowHeal(use); }
	void ClientPostUseLogic(const ItemUse &use, UseType, std::uint8_t, bool) const override { ShowHeal(use); }

private:
	static constexpr std::int32_t mana = 30;
	static constexpr float fullCharge = 3; // seconds
	static constexpr float fullHeal = 20;

	static float HeldFor(const ItemUse &use) { return UserOf(use).GetItemHoldDelta(); }

	// Once, in the second step of the hold.
	static void ShowCharge(const ItemUse &use) {
		if (HeldFor(use) == World::MainTime().fixedDeltaTime)
			World::MainParticle()
				.SpawnParticle<HeldItemParticle>(wandChargeParticle, UserOf(use).GetPosition())
				->Follow(use.caller);
	}

	static void ShowHeal(const ItemUse &use) {
		const PlayerCharacter &user = UserOf(use);
		user.world.Particles().SpawnParticle(wandHealParticle, user.GetPosition());
		user.world.ShakeCamera(Format("natura_riche_wand_item_{0}", user.id), user.GetPosition(), 2, 5);
		user.world.Sound().Play(SoundId::SpawnCastSoundGroup(), user.GetPosition());
	}
};

const Content<NaturaRicheWandItem> naturaRicheWand{"NaturaRicheWandItem", 184, "natura_riche_wand"};

} // namespace

} // namespace tolvaren
