#pragma once

#include "ai/ExpensiveTargeterCombatControllerEntityAI.h"

namespace tolvaren {

class ElfVillage;

// The targeter of those who live in villages. One without a village joins the first whose land it comes near; from
// then on that tells it when to walk home, and where to stroll.
class VillageTargeterCombatControllerEntityAI : public ExpensiveTargeterCombatControllerEntityAI {
public:
	void PrePathfind() override;

protected:
	bool RedoExpensivePathfinding() override;
	Vector2Int GetWanderingTarget() override;

private:
	ElfVillage *FindOrJoinVillage() const;

	ElfVillage *_village = nullptr; // only within PrePathfind
};

} // namespace tolvaren
