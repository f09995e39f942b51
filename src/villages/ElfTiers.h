#pragma once

#include <cstdint>

namespace tolvaren {

class World;
struct EntityUserInterfaceNode;

enum class ElfEntityJob : std::uint8_t { None, Florist, Miner, Hunter };

// Elves get random sayings and offers from the tables of their job, in three tiers: the first when they spawn, and one
// more for each of two bosses that is defeated. Adds the tiers that are due and not yet in the node. Host only.
void GrantElfTiers(World &world, EntityUserInterfaceNode &node, ElfEntityJob job);

} // namespace tolvaren
