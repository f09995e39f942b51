/*
 * Ties the parts of a player together and offers them to the world through the actor interfaces.
 * Parts owns them all, and the public references only point into it. Most methods hand the call to
 * the one part that keeps the state: health, survival, movement, inventory, input or experience.
 * WorldPlayer drives the rest: OnSpawn, then PostSpawn, then FixedUpdate in each step, whose order
 * of calls matters, and Destroy at the end.
 */
#include "player/PlayerCharacter.h"

#include "entities/combat/EffectList.h"
#include "model/actors/FamilyId.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "player/PlayerDrawing.h"
#include "player/PlayerExperience.h"
#include "player/PlayerHealth.h"
#include "player/PlayerInput.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSkills.h"
#include "player/PlayerSpawnInfo.h"
#include "player/PlayerSurvival.h"
#include "player/PlayerSync.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

// The parts are built in the order of these fields while the player itself is still under
// construction. Its public references, such as `player.health`, are not bound yet, so a part's
// constructor may store the player but must not reach another part through it.
struct PlayerCharacter::Parts {
	Parts(PlayerCharacter &player, const PlayerSpawnInfo &info)
		: sync(player), input(player), inventory(player.world, player), movement(player),
		  health(player, info.playerInfo), survival(player, info.playerInfo),
		  experience(player, info.playerInfo.experienceValue), skills(player, info), drawing(player),
		  effects(player, player) {}

	PlayerSync sync;
	PlayerInput input;
	PlayerInventory inventory;
	PlayerMovement movement;
	PlayerHealth health;
	PlayerSurvival survival;
	PlayerExperience experience;
	PlayerSkills skills;
	PlayerDrawing drawing;
	// Has no public reference; other code gets it from Effects(). As the last field it is
	// destroyed first, while the other parts still exist.
	EffectList effects;
};

// The order of the fields in the class decides the order here: `world`, `id` and `guid` are ready
// before Parts is built, and the references are bound after it. Moving `_parts` below them would
// bind them through a pointer that is not set.
PlayerCharacter::PlayerCharacter(World &world, const PlayerSpawnInfo &info, std::int32_t spawnId)
	: world(world), id(info.id), spawnId(spawnId), guid(info.playerInfo.guid), guidString(guid.ToText()),
	  gameData(info.gameData), avalaiblePlayerCharacterTypes(info.avalaibleCharacterTypes),
	  _parts(std::make_unique<Parts>(*this, info)), sync(_parts->sync), input(_parts->input),
	  inventory(_parts->inventory), movement(_parts->movement), health(_parts->health), survival(_parts->survival),
	  experience(_parts->experience), skills(_parts->skills), drawing(_parts->drawing) {}

// Defaulted here because the unique_ptr can delete Parts only where its definition is known.
PlayerCharacter::~PlayerCharacter() = default;

// ---- For WorldPlayer

void PlayerCharacter::OnSpawn(const PlayerSpawnInfo &info) {
	movement.OnSpawn();
	input.playerCharacterType = skills.ActiveCharacterType();
	// One unit to the right, so that the pointer has a direction before the first input: a player
	// at (3, 4) gets the pointer (4, 4) and the direction (1, 0).
	input.pointerWorldPosition = GetPosition() + Vector2(1, 0);
	inventory.OnSpawn(info.playerInfo);
	inventory.SetNeedRefreshStats();
	Effects().Restore(info.playerInfo.effects);
}

void PlayerCharacter::PostSpawn() {
	Effects().PostSpawn();
	health.PostSpawn();
}

void PlayerCharacter::FixedUpdate() {
	const float seconds = world.Time().fixedDeltaTime;
	// Asked anew at each use and not stored, so a player that dies in the middle of the step has
	// no survival update in it.
	const auto livesHere = [this] { return !IsGuest() && !IsDead(); };

	movement.BeginStep();
	skills.FixedUpdate(seconds);
	health.FixedUpdate();
	if (livesHere())
		skills.FollowWish();
	movement.Look();
	Effects().FixedUpdate(seconds);
	inventory.FixedUpdate();
	// Comes after skills, effects and inventory, so what they do to the movement in this step is
	// there before it is calculated.
	movement.CalculateMovement();
	if (livesHere())
		survival.FixedUpdate(seconds);
	experience.PickExperience();
	movement.PlayFootsteps();
}

void PlayerCharacter::Destroy() {
	// Set first, so that whatever the next two calls set off already sees that the player has
	// left.
	isDestroyed = true;
	Effects().Forget();
	movement.Destroy();
}

PlayerInfo PlayerCharacter::GetPlayerInfo(bool includeMessage) const {
	PlayerInfo info;
	info.guid = guid;
	info.health = health.GetHealth();
	info.residualRespawnDelay = health.RespawnTimeLeft();
	info.hungerPoint = survival.GetHungerPoint();
	info.thirstPoint = survival.GetThirstPoint();
	info.temperature = survival.temperature;
	info.mana = survival.GetMana();
	info.experienceValue = experience.GetExperienceValue();
	// Uses `_parts` directly because Effects() is not const.
	info.effects = _parts->effects.Save(includeMessage);
	skills.WritePlayerInfo(info);
	inventory.WritePlayerInfo(info);
	// Only the save takes in the dragged item, and only after WritePlayerInfo has written the
	// inventory that it is added to.
	if (!includeMessage)
		inventory.AddDragItemTo(info);
	return info;
}

// ---- Who it is

bool PlayerCharacter::IsLocal() const {
	// Compares `id`, which is not the number that GetCallerId gives; that one is `spawnId`.
	return id == world.Players().localPlayerId;
}

const PlayerCharacterType &PlayerCharacter::CharacterType() const {
	// Looked up at each call, so a change of the active hero shows at once.
	return PlayerCharacterTypeContent::GetPlayerCharacterType(skills.ActiveCharacterType());
}

bool PlayerCharacter::ContainsFamily(std::string_view family) const {
	return family == FamilyId::player;
}

// ---- Where it is

Vector2 PlayerCharacter::GetPosition() const {
	return movement.Position();
}

Vector2Int PlayerCharacter::GetPositionIndex() const {
	return World::GetWorldPositionIndex(GetPosition());
}

Vector2 PlayerCharacter::GetInterpolatedPosition() const {
	return movement.InterpolatedPosition();
}

float PlayerCharacter::GetCurrentDashVelocity() const {
	return movement.DashVelocity();
}

float PlayerCharacter::GetLookRotation() const {
	return movement.lookRotation;
}

void PlayerCharacter::LockPlayerFlip(bool flipX, float seconds) {
	drawing.LockPlayerFlip(flipX, seconds);
}

// ---- Fighting

bool PlayerCharacter::Damage(DamageProperties hit, Vector2 hitPosition, Vector2 impulse, const CallerWorld &caller) {
	return health.Damage(std::move(hit), hitPosition, impulse, caller);
}

void PlayerCharacter::Heal(HealProperties amount, Vector2 healPosition, const CallerWorld &caller) {
	health.Heal(amount, healPosition, caller);
}

void PlayerCharacter::Knock(Vector2 impulse, const CallerWorld &caller) {
	movement.Knock(impulse, caller);
}

void PlayerCharacter::Kill(const CallerWorld &caller) {
	health.Kill(caller);
}

bool PlayerCharacter::IsDead() const {
	return health.IsDead();
}

std::int32_t PlayerCharacter::GetHealth() const {
	return health.GetHealth();
}

void PlayerCharacter::SetHealth(std::int32_t amount) {
	health.SetHealth(amount);
}

// The inventory keeps the stats, so the reference shows its present values and is no copy.
const CompleteStats &PlayerCharacter::GetStats() const {
	return inventory.Stats();
}

void PlayerCharacter::OnProjectileSpawn(ProjectileEntity &projectile) {
	inventory.OnProjectileSpawn(projectile);
}

EffectList &PlayerCharacter::Effects() {
	return _parts->effects;
}

void PlayerCharacter::SetNeedStatsRefreshed() {
	inventory.SetNeedRefreshStats();
}

Sync PlayerCharacter::EffectSync(EffectMessage kind) const {
	return sync.ForEffects(kind);
}

// ---- Living

void PlayerCharacter::GainHunger(std::int32_t value, const CallerWorld &caller) {
	survival.GainHunger(value, caller);
}

void PlayerCharacter::GainThirst(std::int32_t value, const CallerWorld &caller) {
	survival.GainThirst(value, caller);
}

std::int32_t PlayerCharacter::GetMana() const {
	return survival.GetMana();
}

void PlayerCharacter::UseMana(std::int32_t mana, const CallerWorld &caller) {
	survival.UseMana(mana, caller);
}

void PlayerCharacter::GainExperience(std::int32_t value) {
	experience.GainExperience(value);
}

std::int32_t PlayerCharacter::GetExperienceLevel() const {
	return experience.Level().level;
}

void PlayerCharacter::AddGrowthTo(CompleteStats &stats) const {
	// Writes to the stats that are passed in, not to GetStats(), since this runs in the middle of
	// their rebuilding.
	CharacterType().OnPlayerModifyStats(GetExperienceLevel(), stats);
}

void PlayerCharacter::ClampToStats() {
	// Only lowers health: 120 becomes 100 under a new limit of 100, while 80 stays 80 when the
	// limit rises to 150. GetStats() must already give the new limits.
	if (GetHealth() > GetStats().maxHealth)
		SetHealth(GetStats().maxHealth);
	survival.ClampToStats();
}

// ---- Using items

void PlayerCharacter::SetPointerBusy() {
	input.isPointerBusy = true;
}

bool PlayerCharacter::GetIsPointerTickDown() const {
	return input.isPointerTickDown;
}

Vector2 PlayerCharacter::GetPointerPosition() const {
	return input.pointerWorldPosition;
}

Vector2Int PlayerCharacter::GetPointerPositionIndex() const {
	return input.pointerTileIndexPosition;
}

Vector2 PlayerCharacter::GetPointerPositionDirection() const {
	// Starts from the position in the physics, not the interpolated one. From (2, 3) to a pointer
	// at (5, 7) the way is (3, 4), which gives (0.6, 0.8).
	return (GetPointerPosition() - GetPosition()).Normalized();
}

float PlayerCharacter::GetItemHoldDelta() const {
	return inventory.GetHoldDelta();
}

IInventory &PlayerCharacter::GetInventory() {
	return inventory;
}

} // namespace tolvaren
