#pragma once

#include "foundation/Errors.h"
#include "foundation/Guid.h"

#include <atomic>
#include <cstdint>

namespace tolvaren {

class Actor;
class TolvarenRandom;
class WorldTilemap;

// The active world, as content classes use it: the one made last, until it is closed.
class IActiveWorld {
public:
	IActiveWorld(const IActiveWorld &) = delete;
	IActiveWorld &operator=(const IActiveWorld &) = delete;

	static IActiveWorld *TryGet() { return _active; }
	static IActiveWorld &Get() {
		if (IActiveWorld *world = _active)
			return *world;
		throw Error("No world is being played!");
	}

	virtual const WorldTilemap &Tilemap() const = 0;
	// For random choices that change the game.
	virtual TolvarenRandom &Random() = 0;

	virtual Actor *FindPlayer(std::int32_t spawnId) const = 0; // each Find gives null if there is none
	virtual Actor *FindPlayer(const Guid &guid) const = 0;
	virtual Actor *FindEntity(std::int32_t worldId) const = 0;

protected:
	IActiveWorld() { _active = this; }
	virtual ~IActiveWorld() { Resign(); }

	// Does nothing if a newer world has become the active one.
	void Resign() {
		IActiveWorld *self = this;
		_active.compare_exchange_strong(self, nullptr);
	}

private:
	static inline std::atomic<IActiveWorld *> _active = nullptr;
};

} // namespace tolvaren
