/*
 * Holds nothing but compile-time constants: each passes a base colour to
 * Utility::CreateColor32MinMax and keeps the range that comes back. The ranges have the type of
 * Tile::onBreakingParticleColor, so a tile can take one over as it is. Blocks, floors and objects
 * have separate entries, since one material can differ in colour between them.
 */
#pragma once

#include "foundation/Utility.h"

namespace tolvaren {

// The colours of the bits that fly off when a tile breaks. Some creatures use them, too.
struct ParticleColors {
	using Range = MinMax<Color32>;

	// As static constexpr members, the ranges need neither an object nor a definition in a .cpp
	// file, but CreateColor32MinMax has to stay usable in constant expressions. Each entry passes
	// 20 as the second argument. The channels of the base colours run from 29 to 215, so even 20
	// less or more fits into 0 to 255: 29 - 20 = 9 and 215 + 20 = 235.
	static constexpr Range grassBlockParticleColor = Utility::CreateColor32MinMax({37, 84, 46}, 20);
	static constexpr Range stoneBlockParticleColor = Utility::CreateColor32MinMax({93, 110, 122}, 20);
	static constexpr Range snowBlockParticleColor = Utility::CreateColor32MinMax({125, 133, 170}, 20);
	static constexpr Range sandBlockParticleColor = Utility::CreateColor32MinMax({160, 111, 81}, 20);
	static constexpr Range woodBlockParticleColor = Utility::CreateColor32MinMax({137, 101, 79}, 20);
	static constexpr Range brickBlockParticleColor = Utility::CreateColor32MinMax({133, 74, 61}, 20);
	static constexpr Range sandBrickBlockParticleColor = Utility::CreateColor32MinMax({159, 98, 61}, 20);
	static constexpr Range concreteBrickBlockParticleColor = Utility::CreateColor32MinMax({75, 93, 122}, 20);
	static constexpr Range graniteBlockParticleColor = Utility::CreateColor32MinMax({141, 71, 47}, 20);
	static constexpr Range marbleBlockParticleColor = Utility::CreateColor32MinMax({119, 114, 114}, 20);
	// Floors are lighter than blocks of the same material: grass goes from {37, 84, 46} to {100,
	// 155, 74}. Only the blue of snow is lower here, 165 against 170.
	static constexpr Range grassFloorParticleColor = Utility::CreateColor32MinMax({100, 155, 74}, 20);
	static constexpr Range stoneFloorParticleColor = Utility::CreateColor32MinMax({160, 165, 167}, 20);
	static constexpr Range snowFloorParticleColor = Utility::CreateColor32MinMax({127, 158, 165}, 20);
	static constexpr Range sandFloorParticleColor = Utility::CreateColor32MinMax({186, 139, 111}, 20);
	static constexpr Range woodFloorParticleColor = Utility::CreateColor32MinMax({156, 128, 101}, 20);
	static constexpr Range iceFloorParticleColor = Utility::CreateColor32MinMax({136, 178, 207}, 20);
	static constexpr Range brickFloorParticleColor = Utility::CreateColor32MinMax({173, 102, 78}, 20);
	static constexpr Range sandBrickFloorParticleColor = Utility::CreateColor32MinMax({196, 143, 95}, 20);
	static constexpr Range concreteBrickFloorParticleColor = Utility::CreateColor32MinMax({104, 138, 160}, 20);
	static constexpr Range graniteFloorParticleColor = Utility::CreateColor32MinMax({176, 114, 72}, 20);
	static constexpr Range marbleFloorParticleColor = Utility::CreateColor32MinMax({137, 136, 136}, 20);
	// Objects can have a third colour for a material: stone is {70, 76, 80} here, darker than both
	// its block and its floor.
	static constexpr Range ironObjectParticleColor = Utility::CreateColor32MinMax({168, 177, 182}, 20);
	static constexpr Range stoneObjectParticleColor = Utility::CreateColor32MinMax({70, 76, 80}, 20);
	static constexpr Range woodObjectParticleColor = Utility::CreateColor32MinMax({138, 72, 54}, 20);
	static constexpr Range grassObjectParticleColor = Utility::CreateColor32MinMax({29, 78, 52}, 20);
	static constexpr Range deadBushObjectParticleColor = Utility::CreateColor32MinMax({94, 50, 40}, 20);
	static constexpr Range soulFlowerParticleColor = Utility::CreateColor32MinMax({80, 84, 86}, 20);
	static constexpr Range iceCrystalFlowerObjectParticleColor = Utility::CreateColor32MinMax({134, 190, 202}, 20);
	static constexpr Range fossilObjectParticleColor = Utility::CreateColor32MinMax({215, 181, 148}, 20);
};

} // namespace tolvaren
