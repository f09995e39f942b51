/*
 * Fires projectiles from weapons and gives them the values of the item. On the host,
 * ServerUseLogic calls Fire and then takes the mana, and CreateProjectile copies attack, flight
 * and look into a new entity. Guests build the look again from their own copy of the item, guided
 * by a small value in the spawn message. The functions that write and read this value must
 * therefore change together.
 */
#include "content/items/weapons/ItemCombatProjectileSpawnerItem.h"

#include "content/ProjectileParts.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/Utility.h"
#include "io/IDataContainer.h"
#include "model/actors/EntityContent.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// What a guest's projectile takes from the item. In the spawn message, this follows the item's stack.
enum class ProjectileSyncLevel : std::uint8_t { Nothing, Look };

constexpr float slowestDash = 0.15f; // speed from which a dash makes hits harder

} // namespace

ProjectileLook ItemCombatProjectileSpawnerItem::Swoosh(std::string_view picture, float frameDelay) {
	return {.picture = picture, .animation = ProjectileAnimation{.lastFrame = 2, .delay = frameDelay, .kills = true}};
}

ProjectileLook ItemCombatProjectileSpawnerItem::Missile(std::string_view picture) {
	return {.picture = picture,
		.killSound = "arrow_impact",
		.killParticle = projectile::splinters,
		.killColor = {204, 51, 51, 255}};
}

// Needs a look that has already been set, as it is dereferenced without a test.
void ItemCombatProjectileSpawnerItem::EnlargeLook() {
	_shot.look->cellSize = 32;
	_shot.look->size = {2, 2};
}

void ItemCombatProjectileSpawnerItem::OnLoadPhaseOne() {
	WeaponItem::OnLoadPhaseOne();
	_kind = EntityContent::GetID(_shot.kind);
	EffectInflicts::CheckKeys(_attack.inflicts);
	if (_shot.look) {
		_shot.look->CheckKeys();
		_shot.look->LoadPicture(); // so that the first shot need not wait for it
	}
}

std::vector<DescriptionItem> ItemCombatProjectileSpawnerItem::GetDisplayPreDescription(
	const ItemInfo &info, const CallerWorld &caller) const {
	std::vector<DescriptionItem> lines = DescribeAttack(caller, true);
	if (_shot.speed > 0)
		lines.push_back(Line("velocity", {_shot.speed}));
	if (const std::optional<std::string> effects = EffectInflicts::CreateEffectInflictsDesc(_attack.inflicts))
		lines.push_back({"effect_inflicts", *effects});
	// The condition is the cost alone, so stats may be null here. Then the plain cost is shown,
	// otherwise the one adjusted by the caller's stats.
	if (const IInventoryStats *stats = TryGetStats(caller); _manaCost > 0)
		lines.push_back(Line("mana_cost", {stats ? stats->MagicManaUse(_manaCost) : _manaCost}));
	return Describe(std::move(lines), info, caller);
}

// Compares with the same adjusted cost that ServerUseLogic takes, so both must use MagicManaUse. A
// free item skips the comparison.
bool ItemCombatProjectileSpawnerItem::ServerCanUseLogic(const ItemUse &use, UseType) const {
	const PlayerCharacter &user = UserOf(use);
	return _manaCost == 0 || user.GetMana() >= user.GetStats().MagicManaUse(_manaCost);
}

bool ItemCombatProjectileSpawnerItem::ServerUseLogic(const ItemUse &use, UseType) const {
	Fire(use);
	// Calls UseMana even if the cost is 0, because that also pauses the regeneration of mana.
	PlayerCharacter &user = UserOf(use);
	user.UseMana(user.GetStats().MagicManaUse(_manaCost), use.caller);
	return true;
}

// Moves the projectile from the user along the aim by the item's offset. Its hand was set in
// CreateProjectile and stays at the user's position.
ItemCombatProjectileEntity &ItemCombatProjectileSpawnerItem::CreateAimedProjectile(const ItemUse &use) const {
	const PlayerCharacter &user = UserOf(use);
	const Vector2 direction = user.GetPointerPositionDirection();
	ItemCombatProjectileEntity &projectile = CreateProjectile(use);
	projectile.position += direction * _shot.offset;
	projectile.rotation = Utility::GetAngle(direction);
	return projectile;
}

// Starts from the defaults of the projectile's kind and overwrites what the item sets. Optional
// parts that the item leaves out, such as cast or body, keep the values of the kind.
ItemCombatProjectileEntity &ItemCombatProjectileSpawnerItem::CreateProjectile(const ItemUse &use) const {
	const PlayerCharacter &user = UserOf(use);
	auto *projectile =
		World::MainEntity().ServerQueueSpawnEntity<ItemCombatProjectileEntity>(_kind, user.GetPosition());
	if (!projectile)
		throw Error(Format("Only the host may use the item {0}", idName));
	projectile->callerOwner = use.caller;
	projectile->callerItemInfoProjectile = use.info;
	projectile->hand = user.GetPosition();

	// The reference is bound to the projectile's own attack, so the dash bonus below changes this
	// one shot and not the item.
	Attack &attack = projectile->attack = GetAttack(user.GetStats(), true);
	// The product is rounded down: a multiplier of 1.5 turns damage 15 into 22.
	if (user.GetCurrentDashVelocity() >= slowestDash)
		attack.damage =
			static_cast<std::int32_t>(std::floor(_shot.dashDamageMultiplier * static_cast<float>(attack.damage)));
	projectile->pierce = _shot.pierce;
	if (_shot.knocksFromUser)
		projectile->originKnockbackPosition = user.GetPosition();
	if (_shot.cast)
		projectile->cast = _shot.cast;
	if (_shot.body) {
		// Speed and kill delay apply only together with a body. Speed is added to what the kind
		// already has, while the delay replaces it.
		projectile->body = _shot.body;
		projectile->speed += _shot.speed;
		projectile->killDelay = _shot.killDelay;
	}
	Dress(*projectile);
	return *projectile;
}

// Gives the projectile the item's look. Angle and spin stay those of the projectile's kind, and so does killParticle if
// the item sets none.
void ItemCombatProjectileSpawnerItem::Dress(ProjectileEntity &projectile) const {
	if (!_shot.look)
		return;
	// Copies the item's look in and keeps the former one in a single step, because angle, spin and
	// perhaps the kill particle are restored from it. Particle and colour are restored as a pair,
	// so that a particle does not get the colour meant for another.
	const ProjectileLook own = std::exchange(projectile.look, *_shot.look);
	projectile.look.angle = own.angle;
	projectile.look.spin = own.spin;
	if (projectile.look.killParticle.empty()) {
		projectile.look.killParticle = own.killParticle;
		projectile.look.killColor = own.killColor;
	}
}

void ItemCombatProjectileSpawnerItem::OnServerSpawnWriteItemMessage(
	const ProjectileEntity &, IDataContainer &message) const {
	message.Write(ProjectileSyncLevel::Look);
}

// The value is read before anything else, even if it then says that there is nothing to do,
// because the host has written it and it must be taken from the message.
void ItemCombatProjectileSpawnerItem::OnPreClientSpawnReadItemMessage(
	ProjectileEntity &projectile, IDataContainer &message) const {
	if (message.Read<ProjectileSyncLevel>() == ProjectileSyncLevel::Nothing)
		return;
	// Runs the same function as the host, so both sides settle the look by the same rules.
	Dress(projectile);
	// On a guest the body collides with nothing: it only smooths the flight between the host's steps.
	if (_shot.body)
		projectile.body = ProjectileBody{.passesTiles = true};
}

} // namespace tolvaren
