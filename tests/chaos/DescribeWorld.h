#pragma once

#include <string>

namespace tolvaren {

// What all devices have to agree on in the world being played: its digest, players, creatures and dropped stacks.
std::string DescribeWorld();

} // namespace tolvaren
