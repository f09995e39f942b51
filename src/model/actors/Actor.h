#pragma once

#include "foundation/Guid.h"

#include <cstdint>
#include <memory>

namespace tolvaren {

enum class CallerWorldType : std::uint8_t;

// A player or an entity: whoever can stand behind an action in a world (see CallerWorld). What else
// it is, such as an IItemUser, is asked by dynamic_cast. Whoever keeps one beyond a call keeps a
// CallerWorld or a weak_ptr, as it may be gone tomorrow.
class Actor : public std::enable_shared_from_this<Actor> {
public:
	virtual ~Actor() = default;

	// How a CallerWorld names it. Only players have a GUID.
	virtual CallerWorldType GetCallerType() const = 0;
	virtual std::int32_t GetCallerId() const = 0;
	virtual Guid GetCallerGuid() const { return {}; }

	// For whom it acts: a projectile for its shooter, all others for themselves. TryGetOwner gives
	// none when that one has left; GetOwner throws.
	virtual Actor &GetOwner() { return *this; }
	virtual Actor *TryGetOwner() { return this; }
};

} // namespace tolvaren
