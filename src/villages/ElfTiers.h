#pragma once

#include <cstdint>

namespace tolvaren {

class World;
struct EntityUserInterfaceNode;

enum class ElfEntityJob : std::uint8_t { None, Florist, Miner, Hunter };

// Gives an elf the tiers that are due and that it lacks. A tier is a random choice of sayings and offers for the elf's
// job. Each but the first is due after the defeat of a certain boss. Host only.
void GrantElfTiers(World &world, EntityUserInterfaceNode &node, ElfEntityJob job);

} // namespace tolvaren
