/*
 * Chooses the cell, size, place and angle of a creature on each Draw and adds its shadow. One reel
 * runs the idle or moving cells and keeps turning even while hidden, and a second serves both
 * attacking and stopping. The phase comes from the attack controller that OnSpawn looks up;
 * without one, no attack cells are shown.
 */
#include "ai/MovingCombatDrawerCombatAI.h"

#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Ease.h"
#include "render/BatchRectangle.h"
#include "render/Shadow.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

constexpr double bobbingSpeed = 0.005; // tiles per second of the world's clock

} // namespace

std::int32_t MovingCombatDrawerCombatAI::Reel::Turn(const Frames &frames, float seconds) {
	timeLeft -= seconds;
	const bool isWithin = frame >= frames.first && frame <= frames.last;
	// A frame outside the range, such as the initial -1, jumps to the first cell at once. Cells 2
	// to 4 run 2, 3, 4, 2, with at most one step in each call.
	if (!isWithin || timeLeft <= 0) {
		frame = isWithin && frame < frames.last ? frame + 1 : frames.first;
		timeLeft = frames.delay;
	}
	return frame;
}

void MovingCombatDrawerCombatAI::OnSpawn() {
	_attacker = entity->TryGetAI<TargetedEmmisionSpawnerCombatControllerAI>();
	_spinSpeed = spin ? spin->idle : 0;
}

std::int32_t MovingCombatDrawerCombatAI::NextFrame(float seconds) {
	// entityVelocity leaves out knockback: a creature that is only knocked back does not walk.
	const std::int32_t stride = _gait.Turn(entity->entityVelocity == Vector2{} ? idle : moving, seconds);
	if (_attacker && _attacker->isAttacking && attacking)
		return _attack.Turn(*attacking, seconds);
	if (_attacker && _attacker->isStopping && stopping)
		return _attack.Turn(*stopping, seconds);
	// The next attack then starts at its first cell.
	_attack = {};
	return controllerDrawingIndex.value_or(stride + drawingIndexOffset);
}

void MovingCombatDrawerCombatAI::Turn(float seconds) {
	const float wanted = entity->entityVelocity == Vector2{} ? spin->idle : spin->moving;
	_spinSpeed = std::lerp(_spinSpeed, wanted, EaseShare(1, seconds));
	rotation = std::fmod(rotation + _spinSpeed * seconds, 360.f);
}

void MovingCombatDrawerCombatAI::Draw(SpriteBatch &batch) {
	const World &world = World::Main();
	const WorldTime &time = world.Time();
	if (spin)
		Turn(time.effectDeltaTime);

	const Vector2 place = entity->interpolatedPosition;
	const Vector2 size = drawSize + entity->SquishAdder();
	// Half the added height keeps the lower edge in place during a squish.
	Vector2 center = place + drawOffset + Vector2{0, entity->SquishAdder().y / 2};
	// The remainder lies between -floatingHeight and floatingHeight, so its absolute value rises
	// and falls evenly: with a height of 0.1, the inputs 0.05, 0.1 and 0.15 give 0.05, 0.1 and
	// 0.05.
	if (floatingHeight > 0)
		center.y += static_cast<float>(std::abs(std::remainder(time.second * bobbingSpeed, 2. * floatingHeight)));

	BatchRectangle quad(center.x, center.y, size.x, size.y);
	if (rotation != 0)
		quad.Rotate(rotation, center.x, center.y);
	if (entity->flipX)
		quad.ReflectX(center.x);

	const float feet = place.y - 0.5f;
	const float depth = world.GetDepth(feet);
	batch.ClearColor();
	batch.CenterSet(entity->texture, NextFrame(time.effectDeltaTime), quad, depth);
	DrawShadow(batch, {place.x, feet}, depth + 0.1f, 0.8f);
}

} // namespace tolvaren
