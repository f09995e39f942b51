#pragma once

#include "model/world/WorldGeneration.h"

#include <cstdint>
#include <vector>

namespace tolvaren {

class Terrain;

// The first pass: grass everywhere, hills and lakes. It also lays out the climate, by which the passes of forest,
// desert and snow find their regions.
class BaseTileWorldGeneration : public WorldGeneration {
public:
	enum class Climate : std::uint8_t { desert, forest, snow };

	static const BaseTileWorldGeneration &Get();

	// Known from this pass until generation ends. Only for cells within the map: this is not checked.
	Climate ClimateAt(int x, int y) const { return _climate[static_cast<std::size_t>(x * _height + y)]; }

	// Refuses desert and snow around the middle of the map: players begin there, and would soon die.
	bool AcceptsSeed(World &world) const override;
	void OnGenerate(World &world, Reference<std::string> &progress) override;
	void ExitGenerate(World &, bool, Reference<std::string> &) override { _climate = std::vector<Climate>(); }

	// The first half of this pass: the grass, and the blocks on it.
	static void RaiseHills(const Terrain &terrain, Reference<std::string> &progress);

private:
	void LayOutClimate(const Terrain &terrain);

	int _height = 0;
	std::vector<Climate> _climate;
};

} // namespace tolvaren
