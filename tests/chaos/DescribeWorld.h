#pragma once

#include <string>

namespace tolvaren {

// What all devices have to agree on after long play, in the main world: its digest, and a line for each player,
// creature and dropped stack.
std::string DescribeWorld();

} // namespace tolvaren
