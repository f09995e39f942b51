#pragma once

#include <cstdint>

namespace tolvaren {

class World;
struct EntityUserInterfaceNode;

enum class ElfEntityJob : std::uint8_t { None, Florist, Miner, Hunter };

// Gives an elf the random sayings and offers of its job that are due and that it lacks. They come in three tiers: the
// first when it spawns, and one more for each of two bosses that is defeated. Host only.
void GrantElfTiers(World &world, EntityUserInterfaceNode &node, ElfEntityJob job);

} // namespace tolvaren
