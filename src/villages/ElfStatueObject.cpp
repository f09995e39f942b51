#include "content/tiles/DefaultObject.h"
#include "model/Content.h"
#include "villages/VillageWorldComponent.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// The centre of an elf village. Its picture shows the village's level, and whether the ground around it is clear.
class ElfStatueObject : public DefaultObject {
public:
	using DefaultObject::DefaultObject;

	bool OnPlaced(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Villages().ServerCreateVillage({x, y});
		return true;
	}
	bool OnBreaking(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Villages().ServerRemoveVillage({x, y});
		return true;
	}

	bool HasAnimation(int, int) const override { return true; }
	// On a guest the village may be missing, because the tile comes before it and goes after it.
	void AnimationModifyDrawSettings(int x, int y, std::uint8_t &textureId) const override {
		const ElfVillage *village = Villages().TryGetVillage({x, y});
		textureId = static_cast<std::uint8_t>(
			village ? village->level + (village->currentlyValid ? textureValidOffset : 0) : 0);
	}

private:
	static constexpr int textureValidOffset = 6;

	static VillageWorldComponent &Villages() { return World::Main().GetComponent<VillageWorldComponent>(); }
};
const Content<ElfStatueObject> elfStatue{"ElfStatueObject", 38, "elf_statue",
	{{.health = 150, .sounds = "rock", .particles = ParticleColors::stoneObjectParticleColor}, {.size = 2}}};

} // namespace

} // namespace tolvaren
