#include "components/ComponentTiles.h"
#include "components/TrapWorldComponent.h"
#include "content/tiles/DefaultFloor.h"
#include "entities/WorldEntity.h"
#include "entities/combat/ICombat.h"
#include "model/Content.h"
#include "physics/ActorPart.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

using Colors = ParticleColors;

// Goes off under a player or creature, even one that floats, and a moment later stabs all who are there.
class StoneSpikeTrapFloor : public DefaultFloor, public ITrapTile {
public:
	using DefaultFloor::DefaultFloor;

	bool OnPlaced(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Traps().ServerRegisterTrap(CellAt(x, y), trapFireTime, trapCooldown);
		return true;
	}
	bool OnBreaking(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Traps().ServerRemoveTrap(CellAt(x, y));
		return true;
	}

	// Its picture does not join its neighbours. The spikes stay out for the first half of the cool-down.
	std::uint8_t GetBitmapOutput(std::uint8_t, std::uint16_t, std::uint8_t) const override { return 0; }
	bool HasAnimation(int, int) const override { return true; }
	void AnimationModifyDrawSettings(int x, int y, std::uint8_t &textureId) const override {
		const std::optional<double> ready = Traps().TryGetTrapTargetCooldown(CellAt(x, y));
		textureId = ready && *ready - World::MainTime().second > trapCooldown / 2 ? 1 : 0;
	}

	bool ServerActivateTrap(int x, int y) const override { return !FindVictims(x, y).empty(); }
	void ServerOnTrapPostFiring(int x, int y) const override {
		for (Actor *victim : FindVictims(x, y))
			if (auto *fighter = dynamic_cast<ICombat *>(victim))
				fighter->Damage({.damage = 20}, GetHitboxPosition(x, y), {}, CallerWorld::empty);
	}

private:
	static constexpr float trapFireTime = WorldTime::ScaleTime(0.15f);
	static constexpr float trapCooldown = WorldTime::ScaleTime(2);

	static TilePosition CellAt(int x, int y) { return {x, y, WorldTilemap::FLOOR_INDEX}; }
	static TrapWorldComponent &Traps() { return World::Main().GetComponent<TrapWorldComponent>(); }

	// Everybody whose hitbox touches the trap, unless the feet are below it.
	std::vector<Actor *> FindVictims(int x, int y) const {
		WorldEntity::Colliders hitboxes;
		WorldEntity::BoxOverlapHumanoidHitboxAll(hitboxes, GetHitboxPosition(x, y), {1, 1}, 0);
		std::vector<Actor *> victims;
		for (const engine::BoxCollider *hitbox : hitboxes)
			if (Actor *owner = ActorPart::OwnerOf(*hitbox);
				owner && WorldEntity::IsTouchingGrounded(static_cast<float>(y) - 0.5f, *owner))
				victims.push_back(owner);
		return victims;
	}
};
const Content<StoneSpikeTrapFloor> stoneSpikeTrap{"StoneSpikeTrapFloor", 9, "stone_spike_trap",
	{.health = 50,
		.sounds = "rock",
		.particles = Colors::stoneFloorParticleColor,
		.loot = {{"stone_spike_trap_floor"}}}};

} // namespace

} // namespace tolvaren
