/*
 * Ties a stream of streaks to the stack that a user held when Follow ran. Draw compares that
 * snapshot with the user's present slot and stack, and ends the emission on a mismatch.
 */
#include "content/particles/HeldItemParticle.h"

#include "model/actors/Actor.h"
#include "model/items/IInventory.h"
#include "model/items/IItemUser.h"

namespace tolvaren {

namespace {

ItemInfo HeldStack(const IInventory &inventory) {
	return inventory.GetItemInfo(static_cast<std::uint8_t>(inventory.GetActiveSlotIndex()));
}

} // namespace

void HeldItemParticle::Follow(const CallerWorld &caller) {
	_caller = caller;
	if (IItemUser *user = TryGetUser()) {
		_lastIndex = user->GetInventory().GetActiveSlotIndex();
		_lastInfo = HeldStack(user->GetInventory());
	}
}

void HeldItemParticle::Draw(SpriteBatch &batch) {
	OvertimeParticle::Draw(batch);
	IItemUser *user = TryGetUser();
	if (user)
		position = user->GetInterpolatedPosition();
	// A user who can't be found counts as a finished charge.
	if (!user || !IsStillCharging(*user))
		particleEmitTime = 0;
}

IItemUser *HeldItemParticle::TryGetUser() const {
	return dynamic_cast<IItemUser *>(_caller.TryGetOwner());
}

bool HeldItemParticle::IsStillCharging(IItemUser &user) const {
	const IInventory &inventory = user.GetInventory();
	// Moving to another slot ends the stream even if an equal stack lies there.
	return user.GetItemHoldDelta() != 0 && inventory.GetActiveSlotIndex() == _lastIndex &&
		HeldStack(inventory) == _lastInfo;
}

} // namespace tolvaren
