/*
 * Implements a wand that takes mana when a hold begins and heals its user when the hold ends.
 * ChargedItem runs the hold: it calls Pay at hold time 0 and ends the hold once the time exceeds
 * 3. ServerUseLogic then turns the charge into health, and both server and client show the result.
 */
#include "audio/SoundAssets.h"
#include "content/items/ChargedItem.h"
#include "content/items/PlainItem.h"
#include "model/Content.h"
#include "model/actors/HealProperties.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

const ParticleId wandChargeParticle{"natura_riche_overtime"};
const ParticleId wandHealParticle{"gaiani_nature_s_blessing_emmision"};

// The longer the charge, the more it heals the user.
class NaturaRicheWandItem : public ChargedItem<PlainItem> {
public:
	NaturaRicheWandItem() : ChargedItem(wandChargeParticle) {
		maxStack = 1;
		cooldown = 1.5f;
		itemAnimationStyle = ItemAnimationStyle::Squish;
	}

	// Tests the same constant that Pay takes, so a hold cannot begin with less mana than it costs.
	bool ServerCanUseLogic(const ItemUse &use, UseType) const override { return UserOf(use).GetMana() >= mana; }

	bool ServerUseLogic(const ItemUse &use, UseType) const override {
		PlayerCharacter &user = UserOf(use);
		// The cast drops the fraction. A hold time of 1.5 is a charge of 0.5 and heals 10, while
		// one below about 0.15 gives 0 and skips the call, though the mana is spent.
		if (const auto heal = static_cast<std::int32_t>(Charge(use) * fullHeal); heal > 0)
			user.Heal({heal}, user.GetPosition(), use.caller);
		return true;
	}

	void ServerPostUseLogic(const ItemUse &use, UseType, std::uint8_t, bool) const override { ShowHeal(use); }
	void ClientPostUseLogic(const ItemUse &use, UseType, std::uint8_t, bool) const override { ShowHeal(use); }

private:
	static constexpr std::int32_t mana = 30;
	static constexpr float fullHeal = 20;

	void Pay(const ItemUse &use) const override { UserOf(use).UseMana(mana, use.caller); }

	static void ShowHeal(const ItemUse &use) {
		const PlayerCharacter &user = UserOf(use);
		user.world.Particles().SpawnParticle(wandHealParticle, user.GetPosition());
		user.world.ShakeCamera(Format("natura_riche_wand_item_{0}", user.id), user.GetPosition(), 2, 5);
		user.world.Sound().Play(SoundAssets::GetSoundGroup("spawn_cast"), user.GetPosition());
	}
};

const Content<NaturaRicheWandItem> naturaRicheWand{"NaturaRicheWandItem", 184, "natura_riche_wand"};

} // namespace

} // namespace tolvaren
