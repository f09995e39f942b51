#pragma once

#include "model/actors/CallerWorld.h"
#include "model/items/ItemInfo.h"
#include "world/view/OvertimeParticle.h"

namespace tolvaren {

class IItemUser;

// "natura_riche_overtime" and "item_wind_overtime": power that gathers around somebody who charges an item. It
// follows him, and runs dry as soon as he lets go or has something else in his hand.
class HeldItemParticle : public OvertimeParticle {
public:
	using OvertimeParticle::OvertimeParticle;

	// The user, with the stack that he holds now.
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
