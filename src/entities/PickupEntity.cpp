/*
 * Moves, ages and draws a pickup around a physics body, whose position the entity copies in each
 * step. MagnetTowards keeps the nearest player it is told of until the host's next FixedUpdate,
 * which pulls the body there and forgets the player. The host alone counts the delays down and
 * announces moves; a guest's body goes where ReadServerEntityMessage puts it. OnSpawn must run
 * first, since it makes the body that moving and drawing rely on.
 */
#include "entities/PickupEntity.h"

#include "foundation/Ease.h"
#include "io/TagCompound.h"
#include "net/Sync.h"
#include "physics/ActorBody.h"
#include "render/Shadow.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

void PickupEntity::OnSpawn() {
	_hoverStart = World::Main().UnsyncedRandom().NextFloat01();
	_body = SpawnBody();
	_body->attachedBody->AddImpulse(launchImpulse);
	CountIgnoreDelay();
}

void PickupEntity::OnDestroy() {
	_body->Destroy();
}

void PickupEntity::Kill() {
	isCollected = true;
	_body->collider->SetEnabled(false);
	Destroy();
}

void PickupEntity::MagnetTowards(Vector2 player) {
	const Vector2 here = _body->Position();
	if (!_magnet || Distance(here, player) < Distance(here, *_magnet))
		_magnet = player;
}

void PickupEntity::FixedUpdate() {
	position = _body->Position();
	if (IsGuest())
		return;
	// Stores the new position and compares the old one with it, so a pickup at rest sends nothing.
	if (std::exchange(_lastPos, position) != position)
		GetSync().Announce(position);

	// Pickups can cross the map's border, and then drift back.
	if (const Vector2 back = World::Main().ClampToMap(position) - position; back.Length() > 0.5f)
		_body->attachedBody->SetVelocity(back);

	const float seconds = World::MainTime().fixedDeltaTime;
	_destroyDelay -= seconds;
	if (_destroyDelay <= 0)
		Kill();
	if (_magnet && ignoreDelay <= 0)
		_body->MoveTowards(*_magnet, seconds);
	// Forgotten even while ignoreDelay blocks the pull, so a player has to attract the pickup anew
	// for each step.
	_magnet.reset();
	CountIgnoreDelay();
}

void PickupEntity::CountIgnoreDelay() {
	if (!IsGuest() && ignoreDelay > 0)
		ignoreDelay -= World::MainTime().fixedDeltaTime;
}

void PickupEntity::ReadServerEntityMessage(IDataContainer &message) {
	_body->attachedBody->MoveTo(message.ReadPosition());
}

void PickupEntity::Draw(SpriteBatch &batch) {
	const World &world = World::Main();
	_missingSize *= _missingSize.x < 0.01f ? 0 : 1 - EaseShare(20, world.Time().internalDeltaTime);
	const auto phase = static_cast<float>(std::fmod(_hoverStart + world.Time().internalUnsyncedSecond, 1));
	// A triangle wave of one second: phase 0 gives 0.125 - 0.5 * 0.25 = 0, phase 0.5 gives the
	// peak of 0.125.
	const float hover = 0.125f - std::abs(phase - 0.5f) * 0.25f;

	interpolatedPosition = _body->InterpolatedPosition();
	const auto [x, y] = interpolatedPosition;
	const Picture picture = GetPicture();
	const Vector2 size = picture.size - _missingSize;
	batch.ClearColor();
	batch.CenterSet(
		picture.atlas, picture.cell, x, y + hover + picture.lift, world.GetDepth(y - 0.375f), size.x, size.y);
	DrawShadow(batch, {x, y - 0.375f}, world.GetDepth(y - 0.25f), 0.6f);
}

void PickupEntity::OnSavingEntity(TagCompound &data) {
	data.SetSerialize("destroy_delay", _destroyDelay);
}

void PickupEntity::OnReadingSaveEntity(const TagCompound &data) {
	_destroyDelay = data.GetDeserialize<float>("destroy_delay", _destroyDelay);
}

} // namespace tolvaren
