/*
 * Runs a boss fight on the host and mirrors it to guests. Each host step lets the base class
 * advance the attack, changes phase or weapon if he is between two attacks, checks the target and
 * its biome, and then takes one step with bow or sword. TakeUpWeapon is the one place that turns
 * phase and weapon into timings, projectile and pictures, so it has to run after either of them
 * changes. Guests skip the step and instead replay the announced changes through the same methods
 * the host has called.
 */
#include "content/creatures/bosses/DesertRogueControllerEntityAI.h"

#include "ai/ItemDrawerControllerEntityAI.h"
#include "ai/MovingCombatDrawerCombatAI.h"
#include "ai/TargetedMovingCombatControllerEntityAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "content/creatures/bosses/Glow.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "foundation/Ease.h"
#include "model/world/BiomeContent.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldBiome.h"
#include "world/WorldTime.h"
#include "world/view/WorldParticle.h"

namespace tolvaren {

namespace {

// One entry for each phase, indexed by phase. The delays and the flight time hold while the target
// is in the desert; CalculateAttackDelay and CalculateAttackTime shorten them elsewhere.
struct RoguePhase {
	float bowTime; // until he changes to the sword
	float bowDelay;
	float arrowSpread; // to either side
	float swordDelay;
	float flightTime;
	bool isEnraged = false; // looks different, and teleports
};

constexpr RoguePhase roguePhases[] = {
	{.bowTime = 5, .bowDelay = 0.25f, .arrowSpread = 0, .swordDelay = 1, .flightTime = 1},
	{.bowTime = 5, .bowDelay = 0.1875f, .arrowSpread = 20, .swordDelay = 0.75f, .flightTime = 0.5f},
	{.bowTime = 6.25f,
		.bowDelay = 0.0625f,
		.arrowSpread = 40,
		.swordDelay = 0.05f,
		.flightTime = 0.4f,
		.isEnraged = true},
};

struct RogueWeapon {
	const char *picture;
	std::int32_t size;
	float rotation;
	float distance; // from his middle
	Item::ItemAnimationStyle style;
	std::string_view projectile;
	std::int32_t damage;
	float knockback;
	std::string_view sound;
};

constexpr RogueWeapon rogueBow{"Content/Entities/Childs/s_desert_rogue_bow_item", 1, 0, 0.5f,
	Item::ItemAnimationStyle::Squish, "desert_rogue_arrow_projectile", 30, 10, "bow"};
constexpr RogueWeapon rogueSword{"Content/Entities/Childs/s_desert_rogue_sword_item", 2, -45, 0.75f,
	Item::ItemAnimationStyle::Swing, "desert_rogue_sword_projectile", 45, 20, "swing"};

constexpr float rogueSwordTime = 7.5f;
constexpr float rogueFlightRate = 8.5f;
constexpr float rogueArrowSpeed = 10;
// Added to every cell index of the calm look, so both looks need the same order of cells.
constexpr std::int32_t enragedCells = 7; // the first cell that shows him enraged
constexpr Color32 rogueLight{200, 215, 255, 255};

const ContentId<BiomeContent> rogueHome{"desert"};
const ParticleId rogueMarkParticle{"desert_rogue_teleporting_overtime"};
const ParticleId rogueArrivalParticle{"desert_rogue_teleported_emmision"};

} // namespace

void DesertRogueControllerEntityAI::OnSpawn() {
	TargetedEmmisionSpawnerCombatControllerAI::OnSpawn();
	// TakeUpWeapon writes into the drawer, so it has to be found first.
	_drawer = &entity->GetAI<MovingCombatDrawerCombatAI>();
	phase = PhaseByHealth(); // for a guest who joins in the middle of the fight
	TakeUpWeapon();
	// Replaces the half second that TakeUpWeapon sets for the bow: in phase 0 the first arrow
	// comes after 0.25 seconds.
	_waiting.left = attackDelay;
}

void DesertRogueControllerEntityAI::FixedUpdate() {
	if (IsGuest())
		return;
	TargetedEmmisionSpawnerCombatControllerAI::FixedUpdate();
	// TakeUpWeapon rewrites the attack times and _waiting, so a change in the middle of a sword
	// flight would cut into an attack that is already running.
	if (!_waiting.IsOver())
		ChangeBetweenAttacks();

	// No target and a target that belongs to no player both end in a null player, and the fight is
	// over.
	const engine::BoxCollider *target = _targeter->targetHitbox.Get();
	const PlayerCharacter *player = target ? ActorPart::OwnerOf<PlayerCharacter>(*target) : nullptr;
	if (!player)
		return entity->Destroy();

	World &world = World::Main();
	const float seconds = world.Time().fixedDeltaTime;
	// What counts is where the target stands, not where he does himself.
	_isOnDesert = world.Biomes().GetPlayerBiome(player->id) == rogueHome;
	// Elapse has to come first in the condition: the other way round, the grace would only run
	// down while the target is in the desert. Once set, touchedDesert is not taken back, and it
	// costs the players the desert stone.
	if (_desertGrace.Elapse(seconds) && _isOnDesert)
		touchedDesert = true;

	// Only an actual flight ignores walls. The collider is set anew in each step, so it returns by
	// itself as soon as the attack ends or the weapon changes.
	const bool flies = attackMode == AttackMode::Melee && isAttacking;
	entity->body->collider->SetEnabled(!flies);
	if (!flies)
		_footing.Land(*entity);
	if (attackMode == AttackMode::Range)
		UseBow(target->Position(), seconds);
	else
		UseSword(seconds);
	// When this runs out nothing happens yet; ChangeBetweenAttacks sees it in a later step, so a
	// bow time of 5 seconds can last a little longer.
	_modeTime.Elapse(seconds);
}

// ---- Phases and weapons

std::uint8_t DesertRogueControllerEntityAI::PhaseByHealth() const {
	// At 1000 health this gives 1, at 650 it gives 2. Above 1000 it keeps the current phase.
	return entity->health <= 650 ? 2 : entity->health <= 1000 ? 1 : phase;
}

// A pending teleport holds back the weapon change, because TakeUpWeapon drops the mark and he
// would never arrive there.
void DesertRogueControllerEntityAI::ChangeBetweenAttacks() {
	// Checked first, because ChangePhase restarts _modeTime.
	const bool changesWeapon = _modeTime.IsOver() && !teleportMark;
	if (PhaseByHealth() != phase)
		ChangePhase(PhaseByHealth());
	// If both changes are due, the phase goes first, so that the new weapon already gets the new
	// phase's pace.
	if (changesWeapon)
		ChangeAttackMode(attackMode == AttackMode::Melee ? AttackMode::Range : AttackMode::Melee);
}

void DesertRogueControllerEntityAI::ChangePhase(std::uint8_t newPhase) {
	// The number can also come from a message, and TakeUpWeapon uses it as an index without a
	// further check.
	if (newPhase >= std::size(roguePhases))
		throw Error("The Desert Rogue has no phase " + std::to_string(newPhase) + "!");
	phase = newPhase;
	TakeUpWeapon();
	GetSync().Announce(CycleMessage::Other, SyncMessageType::ChangePhase, phase);
}

void DesertRogueControllerEntityAI::ChangeAttackMode(AttackMode mode) {
	attackMode = mode;
	TakeUpWeapon();
	GetSync().Announce(CycleMessage::Other, SyncMessageType::ChangeAttackMode, attackMode);
}

void DesertRogueControllerEntityAI::TakeUpWeapon() {
	const RoguePhase &pace = roguePhases[phase];
	const bool isSword = attackMode == AttackMode::Melee;
	const RogueWeapon &weapon = isSword ? rogueSword : rogueBow;

	spawns = weapon.projectile;
	attack = {.damage = weapon.damage, .knockback = weapon.knockback};
	attackSound = weapon.sound;
	// Base values for the desert. Outside of it a bow delay of 0.25 seconds becomes 0.1125, and a
	// flight of 1 second becomes 0.65.
	attackDelay = isSword ? pace.swordDelay : pace.bowDelay;
	attackTime = isSword ? pace.flightTime : 0.05f;
	stopAfterAttackTime = isSword ? 0.15f : 0.05f;
	// The bow gets a fixed half second before its first arrow, since its own delay can be as short
	// as 0.0625 and would leave no time to react to the change.
	_waiting.left = isSword ? attackDelay : 0.5f;
	_modeTime.left = isSword ? rogueSwordTime : pace.bowTime;
	teleportMark.reset();
	_untilMark.Restart();

	_itemDrawer->animationStyle = weapon.style;
	ItemAnimator &held = _itemDrawer->animator;
	held.texture = &PictureAssets::LoadTextureAtlas(weapon.picture, 16 * weapon.size);
	held.settings.drawSize = Vector2(weapon.size, weapon.size);
	held.settings.drawRotationOffset = weapon.rotation;
	held.settings.anchorDrawOffset.x = weapon.distance;

	const std::int32_t row = pace.isEnraged ? enragedCells : 0;
	_drawer->drawingIndexOffset = row;
	// These frames carry the shift for the enraged look themselves: 5 and 6 become 12 and 13.
	// Without a sword they are cleared, or the bow would show the poses of the flight.
	_drawer->attacking = isSword ? std::optional(Frames{row + 5}) : std::nullopt;
	_drawer->stopping = isSword ? std::optional(Frames{row + 6}) : std::nullopt;
}

// ---- Attacking

void DesertRogueControllerEntityAI::UseBow(Vector2 target, float seconds) {
	AimAt(target, 10);
	// He walks on while either condition fails, so a target out of his sight still draws him on.
	_movement->isWalkingEnabled = !(IsInSight(target) && HoldsStill());

	// _untilMark only runs while he is enraged and no mark is set, so the wait for the next mark
	// starts after an arrival.
	if (roguePhases[phase].isEnraged && !teleportMark && _untilMark.Elapse(seconds)) {
		Mark(DrawTeleportPoint(target));
		_untilTeleport.Restart();
	}
	if (teleportMark && _untilTeleport.Elapse(seconds)) {
		entity->SetPosition(*teleportMark);
		// The point is passed by value, so ShowArrival can reset teleportMark and still use it.
		ShowArrival(*teleportMark);
		// The next mark follows after 1.5 seconds in the desert, but after 0.225 outside of it.
		_untilMark.left = _untilMark.delay * (_isOnDesert ? 1 : 0.15f);
	}
}

void DesertRogueControllerEntityAI::UseSword(float seconds) {
	const Vector2 here = entity->position;
	// The flight goes to the closest player, who need not be the target. With nobody in reach the
	// goal becomes his own position, which also ends the movement of a running flight.
	if (const engine::BoxCollider *near = World::MainEntity().CircleOverlapClosestPlayerHitbox(here, attackRadius)) {
		AimAt(here + _swordDirection, 10);
		if (!isAttacking)
			_flightGoal = near->Position();
		// While he is stopping, the goal already follows again, but the direction stays, so he
		// keeps facing the way he flew.
		if (!isAttacking && !isStopping)
			_swordDirection = _flightGoal - here;
	} else
		_flightGoal = here;

	if (isAttacking) {
		_footing.Fly(*entity);
		entity->GlideTo(Ease(entity->GetPosition(), _flightGoal, rogueFlightRate, seconds));
	}
	// With the sword he only moves by flying. UseBow decides about walking again in each of its
	// steps.
	_movement->isWalkingEnabled = false;
}

void DesertRogueControllerEntityAI::OnStartAttacking() {
	TargetedEmmisionSpawnerCombatControllerAI::OnStartAttacking();
	// For guests who have joined since he drew the sword, and still see him with his bow.
	if (attackMode == AttackMode::Melee)
		GetSync().Announce(CycleMessage::Other, SyncMessageType::ChangeAttackMode, attackMode);
}

void DesertRogueControllerEntityAI::OnAttack() {
	_itemDrawer->PlayAnimation();
	TargetedEmmisionSpawnerCombatControllerAI::OnAttack();
}

void DesertRogueControllerEntityAI::Spawn(std::int32_t) {
	const Vector2 direction = (aim - entity->position).Normalized();
	CombatProjectileEntity &shot = Arm(spawns, entity->position + direction);
	shot.rotation = Utility::GetAngle(direction);
	// A sword projectile keeps its own speed and flies exactly along the aim; speed and spread
	// below are for arrows.
	if (attackMode == AttackMode::Melee)
		return;
	shot.speed = rogueArrowSpeed;
	// Both rotations are in degrees: with a spread of 20 an arrow leaves up to 20 degrees to
	// either side. It still starts one unit ahead on the exact line.
	if (const float spread = roguePhases[phase].arrowSpread; spread > 0)
		shot.rotation += World::Main().Random().NextFloat(-spread, spread);
}

// ---- What is seen

void DesertRogueControllerEntityAI::Mark(Vector2 point) {
	teleportMark = point;
	// Each mark starts its mirage from the beginning; otherwise a second one would appear at full
	// strength.
	_mirageAge = 0;
	World::MainParticle().SpawnParticle(rogueMarkParticle, point);
	GetSync().Announce(CycleMessage::Other, SyncMessageType::TeleportTarget, point);
}

void DesertRogueControllerEntityAI::ShowArrival(Vector2 point) {
	teleportMark.reset();
	World &world = World::Main();
	world.Particles().SpawnParticle(rogueArrivalParticle, point);
	// On the host the place that he leaves shakes, because entity->position has not changed yet.
	const Vector2 shaken = IsGuest() ? point : entity->position;
	world.ShakeCamera("rogue-teleport-" + std::to_string(entity->worldId), shaken, 0.5f, 1.5f);
	GetSync().Announce(CycleMessage::Other, SyncMessageType::Teleported, point);
}

void DesertRogueControllerEntityAI::Draw(SpriteBatch &batch) {
	Glow(*entity, "body", entity->interpolatedPosition, 7, rogueLight);
	if (teleportMark)
		DrawMirage(batch, *teleportMark);
}

// A silhouette marks where he will appear, because sand particles hardly show on desert sand.
void DesertRogueControllerEntityAI::DrawMirage(SpriteBatch &batch, Vector2 at) {
	const World &world = World::Main();
	_mirageAge += world.Time().effectDeltaTime;
	// Capped, because a guest keeps the mark until the arrival message comes, which may take
	// longer than the delay. Halfway through, the silhouette has size 1.375 and opacity 170, and
	// wavers by up to 0.075.
	const float share = std::min(_mirageAge / _untilTeleport.delay, 1.f);
	const float size = std::lerp(1.75f, 1.f, share);
	const float waver = 0.15f * (1 - share) * std::sin(30 * _mirageAge);
	batch.SetColor32(150, 70, 200, static_cast<std::uint8_t>(std::lerp(110.f, 230.f, share)));
	batch.CenterSet(entity->texture, enragedCells, at.x + waver, at.y, world.GetDepth(at.y - 0.5f), size, size);
	Glow(*entity, "mark", at, 9, rogueLight);
}

// ---- Messages

void DesertRogueControllerEntityAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	TargetedEmmisionSpawnerCombatControllerAI::ServerWriteControllerUpdateOptionalMessage(message);
	// Guests do not run the step that aims, so they get the point here. It follows the base
	// class's data, and the reader has to keep that order.
	message.Write(aim);
}

void DesertRogueControllerEntityAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	TargetedEmmisionSpawnerCombatControllerAI::ClientReadControllerUpdateOptionalMessage(message);
	aim = message.ReadPosition();
}

void DesertRogueControllerEntityAI::ReceiveOtherMessage(CycleMessage kind, IDataContainer &message) {
	if (kind != CycleMessage::Other)
		return;
	// The kind comes first and decides what is read after it.
	switch (message.Read<SyncMessageType>()) {
	case SyncMessageType::ChangePhase:
		return Replay(message, *this, &DesertRogueControllerEntityAI::ChangePhase);
	case SyncMessageType::ChangeAttackMode:
		return Replay(message, *this, &DesertRogueControllerEntityAI::ChangeAttackMode);
	case SyncMessageType::TeleportTarget:
		return Mark(message.ReadPosition());
	case SyncMessageType::Teleported:
		return ShowArrival(message.ReadPosition());
	}
}

} // namespace tolvaren
