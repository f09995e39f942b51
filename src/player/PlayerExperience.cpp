/*
 * Keeps a player's experience points and turns them into levels. PickExperience finds orbs around
 * the player, GainExperience adds their worth, and SetExperience stores and announces the total.
 * The level is not stored but worked out from the total, so comparing it before and after a change
 * shows when OnLevelChanged is due.
 */
#include "player/PlayerExperience.h"

#include "audio/SoundAssets.h"
#include "engine/physics/Physics.h"
#include "entities/ExperienceEntity.h"
#include "foundation/Format.h"
#include "foundation/Layer.h"
#include "physics/ActorPart.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerSync.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>
#include <limits>

namespace tolvaren {

namespace {

constexpr std::int64_t mostExperience = std::numeric_limits<std::int32_t>::max();
constexpr float orbCollectRadius = 0.05f, orbMagnetRadius = 2;

std::int32_t ToExperience(std::int64_t value) {
	return static_cast<std::int32_t>(std::clamp<std::int64_t>(value, 0, mostExperience));
}

} // namespace

ExperienceLevel ExperienceLevel::Of(std::int32_t experienceValue) {
	ExperienceLevel reached;
	// The threshold has 64 bits because near the top of the range the tripling goes from 717445350
	// to 2152336050, which no longer fits in 32. For 200 points, 50 gives level 1, 150 gives level
	// 2 with the range 150 to 450, and 450 ends the loop.
	for (std::int64_t threshold = reached.maxExperience; threshold <= experienceValue; threshold *= 3)
		reached = {reached.level + 1, ToExperience(threshold), ToExperience(threshold * 3)};
	return reached;
}

void PlayerExperience::SetExperience(std::int32_t value) {
	const std::int32_t levelBefore = Level().level;
	_value = ToExperience(value);
	if (!IsGuest() && Level().level != levelBefore)
		OnLevelChanged(Level().level);
	_player.sync.Announce(CoreSyncMessage::SetExperience, _value);
}

void PlayerExperience::OnLevelChanged(std::int32_t level) {
	if (level != 0)
		_player.world.Sound().Play(SoundAssets::GetSoundGroup("exp_upgrade"), _player.GetPosition());
	_player.inventory.SetNeedRefreshStats();
	_player.sync.Announce(CoreSyncMessage::ExperienceLevelUpgrade, level);
}

void PlayerExperience::GainExperience(std::int32_t value) {
	// The sum is made in 64 bits and then clamped, so 2147483600 plus 100 gives 2147483647 and
	// does not wrap.
	if (!IsGuest())
		SetExperience(ToExperience(std::int64_t{_value} + value));
	// One key for all orbs of a player, so that each sound cuts off the one before.
	_player.world.Sound().Play(
		Format("p-{0}-exp-", _player.id), SoundAssets::GetSoundGroup("exp_pick"), _player.GetPosition());
	_player.sync.Announce(CoreSyncMessage::GainExperience, value);
}

void PlayerExperience::PickExperience() {
	if (_player.IsDead())
		return;
	const Vector2 position = _player.GetPosition();
	// Both searches fill the same _found, so a callback must not start another search while the
	// loop runs.
	const auto forOrbsWithin = [&](float radius, auto &&call) {
		engine::Physics::OverlapCircle(position, radius, Layer::experienceLayerMask, _found);
		for (const engine::BoxCollider *collider : _found)
			if (auto *orb = ActorPart::OwnerOf<ExperienceEntity>(*collider))
				call(*orb);
	};
	forOrbsWithin(orbCollectRadius, [this](ExperienceEntity &orb) {
		if (orb.ignoreDelay > 0)
			return;
		GainExperience(orb.experienceValue);
		orb.Kill();
	});
	forOrbsWithin(orbMagnetRadius, [position](ExperienceEntity &orb) { orb.MagnetTowards(position); });
}

} // namespace tolvaren
