#pragma once

#include "components/EntityUserInterfaceWorldComponent.h"
#include "villages/ElfEntity.h"
#include "villages/VillageWorldComponent.h"
#include "world/tiles/CellSquare.h"

#include "tests/Play.h"

namespace tolvaren {

struct Hamlet : Play {
	using Play::Play;

	VillageWorldComponent &Villages() const { return GetWorld().GetComponent<VillageWorldComponent>(); }
	EntityUserInterfaceWorldComponent &Interfaces() const {
		return GetWorld().GetComponent<EntityUserInterfaceWorldComponent>();
	}
	EntityUserInterfaceNode &NodeOf(const ElfEntity &elf) const {
		return *Interfaces().TryGetInterfaceNode(elf.persistGuid);
	}

	// Founds a village, which claims its land at once unless another village has part of it.
	ElfVillage &Found(Vector2Int statue) {
		Place("elf_statue", statue);
		ElfVillage &village = *Villages().TryGetVillage(statue);
		village.UpgradeClaim();
		return village;
	}

	// `first` is the lower left cell of the floor, not of the walls. The door is below it.
	void BuildHouse(Vector2Int first, Vector2Int size) {
		for (int x = -1; x <= size.x; x++)
			for (int y = -1; y <= size.y; y++)
				if ((x < 0 || y < 0 || x == size.x || y == size.y) && Vector2Int{x, y} != Vector2Int{0, -1})
					Place("wood", first + Vector2Int{x, y});
		Place("wooden_door", first + Vector2Int{0, -1});
		Place("wooden_torch", first + Vector2Int{size.x / 2, size.y / 2});
	}

	// A still elf does not walk, but may drift away from creatures nearby.
	std::shared_ptr<ElfEntity> Elf(Vector2 place, ElfEntityJob job = ElfEntityJob::Florist, bool isStill = true) {
		const auto elf = Spawn<ElfEntity>("elf", place);
		elf->SetElfProperties(ElfGender::Female, job);
		if (isStill)
			elf->stats.speed = elf->baseStats.speed = 0;
		Steps();
		return elf;
	}
};

} // namespace tolvaren
