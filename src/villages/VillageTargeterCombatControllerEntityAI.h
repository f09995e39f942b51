#pragma once

#include "ai/ExpensiveTargeterCombatControllerEntityAI.h"

namespace tolvaren {

class ElfVillage;

// The targeter of villagers. A creature without a village joins the first one whose land it comes near. The village
// then tells it when to walk home, and where to stroll.
class VillageTargeterCombatControllerEntityAI : public ExpensiveTargeterCombatControllerEntityAI {
public:
	void PrePathfind() override;

protected:
	bool RedoExpensivePathfinding() override;
	Vector2Int GetWanderingTarget() override;

private:
	ElfVillage *FindOrJoinVillage() const;

	ElfVillage *_village = nullptr; // set only during PrePathfind
};

} // namespace tolvaren
