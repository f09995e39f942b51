#pragma once

#include "foundation/Guid.h"

#include <cstdint>
#include <memory>

namespace tolvaren {

enum class CallerWorldType : std::uint8_t;

// A player or an entity: whatever can cause an action in a world. A dynamic_cast tells what else it is, such as an
// IItemUser. An actor may leave the world: to keep one beyond a call, keep a CallerWorld or a weak_ptr.
class Actor : public std::enable_shared_from_this<Actor> {
public:
	virtual ~Actor() = default;

	// The type and id by which a CallerWorld refers to this actor.
	virtual CallerWorldType GetCallerType() const = 0;
	virtual std::int32_t GetCallerId() const = 0;
	virtual Guid GetCallerGuid() const { return {}; }

	// The actor that this one acts for: a projectile's shooter, otherwise the actor itself. GetOwner throws when no
	// shooter is found.
	virtual Actor &GetOwner() { return *this; }
	virtual Actor *TryGetOwner() { return this; }
};

} // namespace tolvaren
