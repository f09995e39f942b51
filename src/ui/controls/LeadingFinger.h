#pragma once

#include "engine/widgets/Pointer.h"

#include <optional>

namespace tolvaren {

// Which of several fingers on a widget controls it: the newest, or once that is lifted, the next one to move.
class LeadingFinger {
public:
	void Take(const engine::PointerData &pointer) { _finger = pointer.finger; }
	bool IsLed(const engine::PointerData &pointer) {
		if (!_finger)
			Take(pointer);
		return _finger == pointer.finger;
	}
	void Clear() { _finger.reset(); }

private:
	std::optional<int> _finger;
};

} // namespace tolvaren
