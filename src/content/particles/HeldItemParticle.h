#pragma once

#include "model/actors/CallerWorld.h"
#include "model/items/ItemInfo.h"
#include "world/view/OvertimeParticle.h"

namespace tolvaren {

class IItemUser;

// Streaks that gather around a player who charges an item. The stream follows the player, and stops when the charging
// ends or another item is in the hand.
class HeldItemParticle : public OvertimeParticle {
public:
	using OvertimeParticle::OvertimeParticle;

	// Call it once, with the user who holds the item now.
	void Follow(const CallerWorld &caller);

	void Draw(SpriteBatch &batch) override;

private:
	IItemUser *TryGetUser() const;
	bool IsStillCharging(IItemUser &user) const;

	CallerWorld _caller;
	std::int32_t _lastIndex = 0;
	ItemInfo _lastInfo;
};

} // namespace tolvaren
