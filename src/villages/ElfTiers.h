#pragma once

#include <cstdint>

namespace tolvaren {

class World;
struct EntityUserInterfaceNode;

enum class ElfEntityJob : std::uint8_t { None, Florist, Miner, Hunter };

// An elf draws its sayings and offers from the tables of its job, a tier at a time: one at its birth, and one for
// the fall of each of two bosses. This adds those that are due and not yet in its node; on the host.
void GrantElfTiers(World &world, EntityUserInterfaceNode &node, ElfEntityJob job);

} // namespace tolvaren
