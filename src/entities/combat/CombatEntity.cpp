/*
 * Runs a creature's life from definition to removal and leaves its behaviour to its controllers.
 * CreateNewInstance makes the controllers, OnSpawn adds the physics parts, and FixedUpdate then
 * lets the controllers act before the host turns entityVelocity and the knocks into movement.
 * Damage, Heal, Knock and Kill change the state on the host and announce it;
 * ReadServerEntityMessage replays them through the same methods, whose IsGuest checks skip the
 * host's share. Controllers must be added in the same order on both sides, because messages find
 * them by index or pass through them in turn.
 */
#include "entities/combat/CombatEntity.h"

#include "audio/SoundAssets.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CreatureMessage.h"
#include "foundation/Ease.h"
#include "io/TagCompound.h"
#include "model/actors/EntityContent.h"
#include "net/Sync.h"
#include "physics/ActorBody.h"
#include "physics/ActorBox.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

constexpr float impulseStopThreshold = 0.1f;
constexpr float longestStep = 2;         // no velocity carries a body further in a step
constexpr int stayDespawningChance = 20; // seconds until a creature between the two despawn radii vanishes, on average
constexpr Vector2 squishOfHit{-0.75f, 0.5f};
constexpr float squishSeconds = 0.25f;

} // namespace

CombatEntity::CombatEntity(const Values &values) : health(values.health), _values(values) {
	baseStats.maxHealth = values.health;
	baseStats.defense = values.defense;
	baseStats.incomingKnockbackMultiplier = values.knockback;
	baseStats.incomingKnockDropoffMultiplier = values.knockDropoff;
	baseStats.speed = values.speed;
	stats = baseStats;
	newInitializedPersistent = true;
}

CombatEntity::~CombatEntity() = default;

// ---- The definition

void CombatEntity::OnLoadPhaseOne() {
	texture = &_values.LoadPicture(idName);
	_lootDrop = _values.CreateLootTable(idName);
	if (_values.spawn)
		_values.spawn->Register(*this);

	// Both calls throw for a misspelt key, so that the mistake shows at the start of the game. The definition's
	// controllers are made only for this check, and never run.
	SoundAssets::GetSoundGroup(_values.killSound);
	OnNewInstanceAddCombatAI();
}

std::shared_ptr<Entity> CombatEntity::CreateNewInstance(std::int32_t newWorldId, Vector2 initialPosition) const {
	const auto creature =
		std::static_pointer_cast<CombatEntity>(Entity::CreateNewInstance(newWorldId, initialPosition));
	creature->interpolatedPosition = initialPosition;
	creature->_lootDrop = _lootDrop;
	// Done here and not in the constructor, where the call would not reach a derived class's
	// override.
	creature->OnNewInstanceAddCombatAI();
	return creature;
}

// ---- Controllers

void CombatEntity::OnNewInstanceAddCombatAI() {
	if (_values.ai)
		_values.ai(*this);
}

CombatControllerEntityAI &CombatEntity::Adopt(std::unique_ptr<CombatControllerEntityAI> controller) {
	controller->entity = this;
	// The count before the insertion is the new controller's index: the first gets 0, the second
	// 1.
	controller->localId = GetAICount();
	return *_controllers.emplace_back(std::move(controller));
}

void CombatEntity::FailMissingAI(const std::type_info &type) const {
	throw Error(idName + " has no controller " + type.name());
}

CombatControllerEntityAI &CombatEntity::ReadController(IDataContainer &message) const {
	// The index comes from a message, so it is checked before use; with three controllers, 0 to 2
	// pass.
	const std::int32_t localId = message.ReadInt();
	if (localId < 0 || localId >= GetAICount())
		throw Error(idName + " has no controller " + std::to_string(localId) + "!");
	return *_controllers[localId];
}

template<class... Arguments, class... Given>
void CombatEntity::CallActive(void (CombatControllerEntityAI::*hook)(Arguments...), Given &...arguments) {
	// The hook must not add a controller, since growing the vector would invalidate this loop.
	for (const auto &controller : _controllers)
		if (controller->IsActive())
			(*controller.*hook)(arguments...);
}

// ---- Coming and going

void CombatEntity::PreSpawnScaling() {
	// The bonus goes into baseStats, so it lasts through each RefreshStats, and it must be added
	// before OnSpawn copies them to stats. A guest rolls none and gets its stats from the host.
	if (_values.speedBonus && !IsGuest())
		baseStats.speed += World::Main().Random().NextFloat(*_values.speedBonus);
}

void CombatEntity::OnSpawn() {
	// A guest already has the host's stats from OnPreClientSpawn, and copying baseStats would
	// overwrite them.
	if (!IsGuest())
		stats = baseStats;

	body = EntityBody::Spawn(*this, position);
	body->SetShape(_values.collider);
	body->attachedBody->SetFreezeRotation(true);
	// On a guest, the creature follows the host's copy, even through a wall.
	body->collider->SetEnabled(!_values.passesTiles && !IsGuest());
	hitbox = EntityHitbox::Spawn(*this, position);
	hitbox->SetShape(_values.hitbox, _values.hitboxOffset);
	_alwaysActiveBox = EntityAlwaysActiveBox::Spawn(*this, position);
	_alwaysActiveBox->SetShape({1, 1});
	if (_isInteractable) {
		_interactionHitbox = EntityInteractionHitbox::Spawn(*this, position);
		_interactionHitbox->SetShape(_values.hitbox, _values.hitboxOffset);
	}

	// Comes last, so that a controller can use the body and the boxes in its OnSpawn.
	for (const auto &controller : _controllers)
		controller->OnSpawn();
}

void CombatEntity::OnServerSpawnWriteMessage(IDataContainer &message) {
	// OnPreClientSpawn must read in exactly this order: health, stats, each controller's data, the
	// effects and the guid. Inactive controllers take part as well, because a skipped one would
	// shift whatever follows it.
	message.Write(health, stats);
	for (const auto &controller : _controllers)
		controller->OnServerSpawnWriteMessage(message);
	message.Write(_effects, persistGuid);
}

void CombatEntity::OnPreClientSpawn(IDataContainer &message) {
	message.ReadInto(health, stats);
	for (const auto &controller : _controllers)
		controller->OnPreClientSpawn(message);
	_effects.ReadData(message);
	message.ReadInto(persistGuid);
}

void CombatEntity::PostSpawn() {
	_effects.PostSpawn();
}

void CombatEntity::OnDestroy() {
	for (const auto &controller : _controllers)
		controller->OnDestroy();
	CloseInteracting();
	// Without a body GetPosition falls back on `position`, so the last place is stored before the
	// body goes.
	position = GetPosition();
	for (ActorPart *part :
		std::initializer_list<ActorPart *>{body.Get(), hitbox.Get(), _alwaysActiveBox.Get(), _interactionHitbox.Get()})
		if (part)
			part->Destroy();
	_effects.Forget();
}

// ---- Fighting

bool CombatEntity::Damage(DamageProperties hit, Vector2 hitPosition, Vector2 impulse, const CallerWorld &caller) {
	if (isDead)
		return false;
	// A guest skips this block: it gets the host's final numbers and only shows the hit.
	if (!IsGuest()) {
		if (_imunityLeft > 0 && !hit.ignoreImunityFrames)
			return false;
		hit = stats.CalculateHitDamage(hit);
		// A deadly hit is cut to the health that is left: 50 damage on 30 health becomes 30, and
		// SetHealth gets 0 rather than -20. A hit it survives closes its window.
		const bool kills = hit.damage >= health;
		if (kills)
			hit.damage = health;
		else
			CloseInteracting();
		GetSync().Announce(CreatureMessage::Damage, hit, hitPosition, impulse, caller);
		Knock(impulse, caller);
		SetHealth(health - hit.damage);
		if (kills)
			Kill(caller);
		else if (_values.imunityFrames > 0)
			SetImunityFrames(_values.imunityFrames * stats.imunityFramesMultiplier);
	}

	PlaySquishAnimation();
	if (hit.shouldNotify) {
		if (health > 0)
			PlaySound("hit");
		World::MainEntity().PlayDefaultDamageFloatingText({hitPosition, 0}, {}, hit);
	}
	return true;
}

void CombatEntity::Heal(HealProperties amount, Vector2 healPosition, const CallerWorld &caller) {
	if (IsGuest())
		return;
	amount = stats.CalculateHealAmount(amount);
	// Heals no further than maxHealth: with 90 of 100 health, a heal of 25 becomes 10, which is
	// also what guests are told.
	amount.heal = std::min(amount.heal, stats.maxHealth - health);
	SetHealth(health + amount.heal);
	GetSync().Announce(CreatureMessage::Heal, amount, healPosition, caller);
}

void CombatEntity::Knock(Vector2 impulse, const CallerWorld &caller) {
	if (IsGuest())
		return;
	impulse = stats.CalculateKnockImpulse(impulse);
	// Knocks add up here until Move has let them fade. A guest doesn't apply the single knock; it
	// gets the sum in ReadUpdate.
	_knockImpulse += impulse;
	GetSync().Announce(CreatureMessage::Knock, impulse, caller);
}

void CombatEntity::Kill(const CallerWorld &caller) {
	// isDead is set before Die runs, so that a second Kill, even one from inside onDeath, doesn't
	// drop the loot or count the death again.
	if (!std::exchange(isDead, true))
		Die(caller);
	GetSync().Announce(CreatureMessage::Kill, caller);
	Destroy();
}

void CombatEntity::Die(const CallerWorld &caller) {
	// Die runs on guests too, through the replayed Kill. Each machine credits its own player,
	// while onDeath, the world's record and the loot stay with the host.
	const bool isOwnKill = caller.IsLocalPlayer();
	if (!IsGuest()) {
		if (_values.onDeath)
			_values.onDeath(*this);
		World::MainEntity().RegisterDefeatedEntity(idName);
		if (isOwnKill)
			EntityContent::RegisterDefeatedEntity(idName);
		OnDrop();
	}
	if (isOwnKill)
		EntityContent::CallKillEntity(idName, 1);

	for (const auto &controller : _controllers)
		controller->OnKill();
	World::MainParticle().SpawnBurst(ParticleContent::GetID(_killParticle), position, _values.killColors);
	PlaySound(_values.killSound);
}

void CombatEntity::OnDrop() {
	if (_lootDrop)
		World::MainEntity().ServerSpawnLootEntity(*_lootDrop, position, WorldEntity::defaultItemPickupDelay, 1);
}

void CombatEntity::SetHealth(std::int32_t amount) {
	health = amount;
	GetSync().Announce(CreatureMessage::SetHealth, health);
}

void CombatEntity::SetImunityFrames(float seconds) {
	_imunityLeft = seconds;
	GetSync().Announce(CreatureMessage::SetImunityFrames, seconds);
}

Sync CombatEntity::EffectSync(EffectMessage kind) const {
	// Effect messages take a run of CreatureMessage values from NewEffect on: an EffectMessage of
	// 2 becomes NewEffect + 2. ReadServerEntityMessage subtracts it again, and expects the whole
	// run to lie before SetImunityFrames.
	const int number = static_cast<int>(CreatureMessage::NewEffect) + static_cast<int>(kind);
	return GetSync().Inside(static_cast<CreatureMessage>(number));
}

bool CombatEntity::CurrentAgroAt(const CallerWorld &caller, AgroType type) const {
	return std::ranges::any_of(_controllers, [&](const auto &part) { return part->CurrentAgroAt(caller, type); });
}

bool CombatEntity::OnProjectileSkipCasting(const Actor &target) const {
	// A target that is no CombatEntity gives null, and nothing is skipped. Hostility is asked both
	// ways, so one hostile side is enough to stop the projectile from passing through.
	const auto *other = dynamic_cast<const CombatEntity *>(&target);
	return other && other->ContainsFamily(_values.family) &&
		!other->CurrentAgroAt(CallerWorld::Create(*this), AgroType::Hostile) &&
		!CurrentAgroAt(CallerWorld::Create(*other), AgroType::Hostile);
}

// ---- Its place

Vector2 CombatEntity::GetPosition() const {
	return body ? body->Position() : position;
}

Vector2 CombatEntity::GetInterpolatedPosition() const {
	return body ? body->InterpolatedPosition() : position;
}

void CombatEntity::SetPosition(Vector2 place) {
	body->attachedBody->SetPosition(World::Main().ClampToMap(place));
}

void CombatEntity::GlideTo(Vector2 place) {
	body->attachedBody->MoveTo(World::Main().ClampToMap(place));
}

// ---- A step

void CombatEntity::PrePathfind() {
	needThreadPathfind = false;
	if (!IsGuest() && !isDead)
		CallActive(&CombatControllerEntityAI::PrePathfind);
}

void CombatEntity::OnThreadPathfind() {
	CallActive(&CombatControllerEntityAI::OnThreadPathfind);
}

void CombatEntity::PostPathfind() {
	CallActive(&CombatControllerEntityAI::PostPathfind);
}

void CombatEntity::FixedUpdate() {
	if (isDead)
		return;
	// `position` catches up with the body first, because the boxes, the despawn check and the
	// update to the guests go by it.
	position = body->Position();
	hitbox->SetPosition(position);
	if (_interactionHitbox)
		_interactionHitbox->SetPosition(position);

	// Runs before ServerFixedUpdate, so that the entityVelocity the controllers choose is used by
	// Move in the same step.
	CallActive(&CombatControllerEntityAI::FixedUpdate);

	const float seconds = World::MainTime().fixedDeltaTime;
	_imunityLeft = std::max(_imunityLeft - seconds, 0.f);
	if (!IsGuest())
		ServerFixedUpdate(seconds);
	_alwaysActiveBox->SetPosition(position);
}

void CombatEntity::ServerFixedUpdate(float seconds) {
	if (interactingPlayerId) {
		const PlayerCharacter *player = World::MainPlayer().TryGetPlayer(*interactingPlayerId);
		if (!player || Distance(player->GetPosition(), position) > interactingMaximumDistance)
			CloseInteracting();
	}
	_effects.FixedUpdate(seconds);
	if (_statsNeedRefreshed)
		RefreshStats();
	Move(seconds);
	if (_values.autoDespawn)
		DespawnFarFromPlayers(seconds);

	// Carries current values rather than changes, so the next step's message makes up for a lost
	// one. ReadUpdate must read them in the same order, down to the controllers' parts.
	GetOptionalSync().Lossy().Announce(
		CreatureOptionalMessage::Update, position, entityVelocity, _knockImpulse, [this](IDataContainer &message) {
			for (const auto &controller : _controllers)
				controller->ServerWriteControllerUpdateOptionalMessage(message);
		});
}

void CombatEntity::RefreshStats() {
	// Starts from baseStats, so that an effect isn't added on top of itself with each refresh and
	// leaves nothing behind when it ends.
	stats = baseStats;
	_effects.ApplyTo(stats);
	_statsNeedRefreshed = false;
	GetSync().Announce(CreatureMessage::StatsSync, stats);
}

void CombatEntity::Move(float seconds) {
	_velocity = entityVelocity + _knockImpulse;
	body->attachedBody->SetVelocity(_velocity);
	// Fades once per step, not per second: with a multiplier of 0.5, an impulse of length 4
	// becomes 2, 1, 0.5, 0.25 and 0.125, and the sixth step's 0.0625 is below the threshold and
	// becomes zero. Multiplying alone would leave a tiny drift for a while.
	_knockImpulse *= stats.incomingKnockDropoffMultiplier;
	if (_knockImpulse.Length() < impulseStopThreshold)
		_knockImpulse = {};

	// Makes walls solid as far as the creature can get in this step.
	const float way = std::max(std::abs(_velocity.x), std::abs(_velocity.y)) * seconds;
	const Vector2Int cell = World::GetWorldPositionIndex(position);
	// The last argument runs from 1 to 3. At speed 30 and a step of 0.02 seconds, `way` is 0.6,
	// which rounds to 1 and gives 2; a longer way counts as 2 at most.
	World::MainEntity().AddPositionToQueue(
		cell.x, cell.y, 1 + static_cast<int>(std::lround(std::min(way, longestStep))));
}

void CombatEntity::DespawnFarFromPlayers(float seconds) {
	// A player within the active radius restarts the countdown; with none within the despawning
	// radius the creature goes at once. In between, each elapsed countdown gives one chance to
	// vanish.
	if (WorldEntity::CircleOverlapPlayerAlwaysActiveBox(position, WorldEntity::entityActiveRadius))
		_despawnCheck.Restart();
	else if (!WorldEntity::CircleOverlapPlayerAlwaysActiveBox(position, WorldEntity::entityDespawningRadius))
		Destroy();
	else if (_despawnCheck.Elapse(seconds)) {
		_despawnCheck.Restart();
		if (World::Main().Random().NextBool(stayDespawningChance))
			Destroy();
	}
}

// ---- What is seen and heard

void CombatEntity::PlaySquishAnimation() {
	_squish = squishOfHit;
	_squishTimeLeft = squishSeconds;
}

void CombatEntity::PlaySound(std::string_view group) const {
	World::MainSound().Play(SoundAssets::GetSoundGroup(group), position);
}

void CombatEntity::Draw(SpriteBatch &batch) {
	if (isDead)
		return;
	interpolatedPosition = body->InterpolatedPosition();

	const float seconds = World::MainTime().internalDeltaTime;
	// The squash eases towards zero and is cut to zero when its time is up, so no remnant of it
	// stays in SquishAdder.
	_squish = _squishTimeLeft > 0 ? Ease(_squish, {}, 15, seconds) : Vector2{};
	_squishTimeLeft = std::max(_squishTimeLeft - seconds, 0.f);

	CallActive(&CombatControllerEntityAI::Draw, batch);
}

// ---- Talking to it

void CombatEntity::ServerOnInteract(PlayerCharacter &player) {
	if (Distance(player.GetPosition(), position) <= interactingMaximumDistance && OpenInterface(player))
		interactingPlayerId = player.id;
}

void CombatEntity::CloseInteracting() {
	if (interactingPlayerId && !IsGuest())
		CloseInterface();
	interactingPlayerId.reset();
}

// ---- On a guest

void CombatEntity::ReadServerEntityMessage(IDataContainer &message) {
	switch (const auto kind = message.Read<CreatureMessage>()) {
	case CreatureMessage::SetHealth:
		// Replay calls the method with the arguments that the host announced, so an Announce call
		// and its method's parameters must match in order and type.
		return Replay(message, *this, &CombatEntity::SetHealth);
	case CreatureMessage::Damage:
		return Replay(message, *this, &CombatEntity::Damage);
	case CreatureMessage::Heal:
		return Replay(message, *this, &CombatEntity::Heal);
	case CreatureMessage::Knock:
		return Replay(message, *this, &CombatEntity::Knock);
	case CreatureMessage::Kill:
		return Replay(message, *this, &CombatEntity::Kill);
	case CreatureMessage::StatsSync:
		return stats.ReadData(message);
	case CreatureMessage::SetImunityFrames:
		return Replay(message, *this, &CombatEntity::SetImunityFrames);
	case CreatureMessage::ControllerSync:
		return ReadController(message).ReceiveServerControllerAIMessage(message);
	default:
		if (kind >= CreatureMessage::NewEffect && kind < CreatureMessage::SetImunityFrames)
			_effects.Receive(
				static_cast<EffectMessage>(static_cast<int>(kind) - static_cast<int>(CreatureMessage::NewEffect)),
				message);
	}
}

void CombatEntity::ReadServerOptionalEntityMessage(IDataContainer &message) {
	switch (message.Read<CreatureOptionalMessage>()) {
	case CreatureOptionalMessage::Update:
		return ReadUpdate(message);
	case CreatureOptionalMessage::ControllerSync:
		return ReadController(message).ReceiveServerOptionalControllerAIMessage(message);
	}
}

void CombatEntity::ReadUpdate(IDataContainer &message) {
	body->attachedBody->MoveTo(message.ReadPosition());
	position = body->Position();
	message.ReadInto(entityVelocity, _knockImpulse);
	_velocity = entityVelocity + _knockImpulse;
	for (const auto &controller : _controllers)
		controller->ClientReadControllerUpdateOptionalMessage(message);
}

// ---- Saving

void CombatEntity::OnSavingEntity(TagCompound &data) {
	data.SetSerialize("new_initialized_persistent", newInitializedPersistent);
	data.SetSerialize("health", health);
	for (const auto &controller : _controllers)
		controller->OnSaving(data);
	const std::vector<EffectSave> effects = _effects.Save(false);
	data.SetSerialize("effects", TagList<EffectSave>(effects.begin(), effects.end()));
	data.SetSerialize("village_position", villagePosition);
}

void CombatEntity::OnReadingSaveEntity(const TagCompound &data) {
	newInitializedPersistent = data.GetDeserialize<bool>("new_initialized_persistent");
	health = data.GetDeserialize<std::int32_t>("health");
	for (const auto &controller : _controllers)
		controller->ReadSaving(data);
	_effects.Restore(data.GetDeserialize<TagList<EffectSave>>("effects", {}));
	// Stats aren't saved: the host's next step rebuilds them from baseStats and the restored
	// effects.
	SetNeedStatsRefreshed();
	if (data.ContainsTag("village_position"))
		villagePosition = data.GetDeserialize<Vector2Int>("village_position");
}

} // namespace tolvaren
