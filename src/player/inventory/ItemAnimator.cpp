/*
 * Moves and places the picture of an item in the hand. PlayAnimation only starts timers;
 * UpdateAnimation counts them down and eases angles, scale and distance towards a target while a
 * timer runs, then back to rest. GetRectangle turns the current values into a rotated rectangle,
 * which DrawAnimation draws. The settings must be in place before a reset or a motion, since both
 * copy values from them.
 */
#include "player/inventory/ItemAnimator.h"

#include "foundation/Ease.h"
#include "foundation/Utility.h"
#include "io/TagCompound.h"
#include "io/TagSerializers.h"
#include "render/BatchRectangle.h"
#include "render/SpriteBatch.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

void ItemAnimator::LookAt(Vector2 lookPosition) {
	lookRotation = Utility::GetAngle({position.x, position.y}, lookPosition);
}

void ItemAnimator::PlayAnimation(Style style) {
	switch (style) {
	case Style::None:
		break;
	case Style::Swing:
		// Swings alternate between the two sides.
		_swingFlip = !_swingFlip;
		_motion.swingTime = settings.swingRotationExpandTime;
		break;
	case Style::Eat:
		_motion.eatTime = settings.eatTime;
		break;
	case Style::Squish:
		_squish = settings.firstSquishMultiplier;
		_motion.squishAngle = settings.firstSquishRotationOffset;
		_motion.swellTime = settings.secondSquishAnimationTime;
		break;
	case Style::Forward:
		_motion.forwardTime = settings.forwardAnimationTime;
		break;
	}
}

void ItemAnimator::UpdateAnimation(float deltaTime) {
	// Tells whether the motion was running before this frame, so even one shorter than a frame has
	// an effect once: 0.01 s left in a frame of 0.02 s still returns true, and false in the next.
	const auto runs = [deltaTime](float &time) {
		if (time <= 0)
			return false;
		time -= deltaTime;
		return true;
	};
	const auto ease = [deltaTime](auto &value, auto target, float rate) {
		value += (target - value) * EaseShare(rate, deltaTime);
	};
	const float speed = settings.animationSpeed;

	// A swing overshoots before it settles.
	const bool swings = runs(_motion.swingTime);
	const float swingSpeed = swings ? speed : speed * settings.swingRotationExpandStopSpeedMultiplier;
	// With a distance of 100 and an adder of 20, the item heads for 120 during the swing and
	// settles at 100; the next swing heads for -120.
	const float reach = settings.swingRotationDistance + (swings ? settings.swingRotationExpandAdder : 0);
	ease(_swingAngle, SwingSide() * reach, swingSpeed);

	ease(_motion.eatAngle, runs(_motion.eatTime) ? settings.eatRotationDistance : 0, swingSpeed);

	const bool swells = runs(_motion.swellTime);
	ease(_squish, swells ? settings.secondSquishMultiplier : Vector2(1, 1), speed);
	ease(_motion.squishAngle, swells ? settings.secondSquishRotationOffset : 0, settings.squishRotationOffsetSpeed);

	ease(_motion.forwardDistance, runs(_motion.forwardTime) ? settings.forwardDistance : 0, speed);
}

BatchRectangle ItemAnimator::GetRectangle(Style style) const {
	const Vector2 size = style == Style::Squish ? Scale(settings.drawSize, _squish) : settings.drawSize;
	BatchRectangle quad(position.x + settings.anchorDrawOffset.x + anchorDrawOffset.x,
		position.y + settings.anchorDrawOffset.y + anchorDrawOffset.y, size.x, size.y);

	// Food stays in front of the mouth, wherever the pointer is.
	if (style == Style::Eat) {
		quad.Rotate(_motion.eatAngle + settings.drawRotationOffset, quad.centerX, quad.centerY);
		if (userFlipX)
			quad.ReflectX(position.x);
		return quad;
	}

	// Towards the left the item is mirrored, so that it is not upside down.
	const bool looksLeft = std::abs(lookRotation) > 90;
	const float extra = style == Style::Swing ? _swingAngle : style == Style::Squish ? _motion.squishAngle : 0;
	// First turned about its own middle, to correct how the picture was drawn, then about the
	// hand.
	quad.Rotate(settings.drawRotationOffset, quad.centerX, quad.centerY);
	// Looking at 120 degrees, the item is turned by 180 - 120 = 60, and the mirroring below makes
	// that 120 again, with the picture the right way up.
	quad.Rotate((looksLeft ? 180 - lookRotation : lookRotation) + extra, position.x, position.y);
	if (looksLeft)
		quad.ReflectX(position.x);
	if (style == Style::Forward) {
		// Added after the mirroring, because the direction is already the real one and would
		// otherwise be flipped to the wrong side.
		const Vector2 thrust = Utility::GetDirection(lookRotation) * _motion.forwardDistance;
		quad.Translate(thrust.x, thrust.y);
	}
	return quad;
}

void ItemAnimator::DrawAnimation(SpriteBatch &batch, Style style) const {
	if (style != Style::None)
		batch.CenterSet(
			texture, textureId, GetRectangle(style), position.z + settings.anchorDrawOffset.z + anchorDrawOffset.z);
}

void ItemAnimator::ResetAnimation() {
	_motion = {};
	// Jumps straight to the resting angle, so a new item does not drift there from the old one's
	// angle.
	_swingAngle = SwingSide() * settings.swingRotationDistance;
	_squish = {1, 1};
	anchorDrawOffset = {};
}

std::shared_ptr<TagCompound> ItemAnimator::SaveRuntime() const {
	auto data = std::make_shared<TagCompound>();
	data->SetSerialize("swing_flip", _swingFlip);
	return data;
}

void ItemAnimator::ReadRuntime(const TagCompound &data) {
	// Must come before the reset, which takes the side of the resting angle from it. Without a
	// saved value the side is the unflipped one.
	_swingFlip = data.GetDeserialize<bool>("swing_flip", false);
	ResetAnimation();
}

} // namespace tolvaren
