#pragma once

#include <cstdint>

namespace tolvaren {

class IDataContainer;

struct HealProperties {
	std::int32_t heal = 0;
	bool shouldNotify = true; // false: not shown as a number

	void WriteData(IDataContainer &container) const;
	void ReadData(IDataContainer &container);
};

} // namespace tolvaren
