#pragma once

#include <string>

namespace tolvaren {

// Describes what all devices have to agree on in the world being played: its digest, and a line for each player,
// creature and dropped stack.
std::string DescribeWorld();

} // namespace tolvaren
