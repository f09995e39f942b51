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

// Finds the players and entities of the world being played. That world is the one in use.
class ActorFinder {
public:
	virtual ~ActorFinder() = default;
	virtual Actor *FindPlayer(std::int32_t spawnId) const = 0; // or none, as below
	virtual Actor *FindPlayer(const Guid &guid) const = 0;
	virtual Actor *FindEntity(std::int32_t worldId) const = 0;

	static inline const ActorFinder *active = nullptr;
};

} // namespace tolvaren
