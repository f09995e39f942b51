#pragma once

#include "foundation/Guid.h"

#include <cstdint>
#include <memory>

namespace tolvaren {

enum class CallerWorldType : std::uint8_t;

// A player or an entity: whatever can cause an action in a world (see CallerWorld). A dynamic_cast tells what else it
// is, such as an IItemUser. To keep one beyond a call, keep a CallerWorld or a weak_ptr, because it may leave the
// world.
class Actor : public std::enable_shared_from_this<Actor> {
public:
	virtual ~Actor() = default;

	// The type and id by which a CallerWorld refers to this actor. For entities the GUID is empty.
	virtual CallerWorldType GetCallerType() const = 0;
	virtual std::int32_t GetCallerId() const = 0;
	virtual Guid GetCallerGuid() const { return {}; }

	// The actor that this one acts for: a projectile's shooter, otherwise the actor itself. When no shooter is found,
	// TryGetOwner gives none and GetOwner throws.
	virtual Actor &GetOwner() { return *this; }
	virtual Actor *TryGetOwner() { return this; }
};

} // namespace tolvaren
