#pragma once

#include "foundation/Guid.h"

#include <cstdint>
#include <memory>
#include <string>

namespace tolvaren {

class Actor;
class IDataContainer;
class TagCompound;

enum class CallerWorldType : std::uint8_t {
	Empty,        // nobody
	Player,       // by spawn id
	Entity,       // by world id
	PlayerByGuid, // the only type that is kept in saves
};

// Who caused an action, such as a hit on a tile or a creature. `callerTag` may say more about the action, such as that
// a growing plant shall drop nothing.
struct CallerWorld {
	CallerWorldType callerType = CallerWorldType::Empty;
	std::int32_t callerId = 0;
	std::shared_ptr<TagCompound> callerTag; // shared by all copies; often none
	bool syncCallerTag = false;             // whether messages carry the tag
	Guid guid;

	static const CallerWorld empty;

	CallerWorld() = default;
	CallerWorld(CallerWorldType type, std::int32_t id, std::shared_ptr<TagCompound> tag, bool syncTag)
		: callerType(type), callerId(id), callerTag(std::move(tag)), syncCallerTag(syncTag) {}
	CallerWorld(CallerWorldType type, const Guid &id, std::shared_ptr<TagCompound> tag, bool syncTag)
		: callerType(type), callerTag(std::move(tag)), syncCallerTag(syncTag), guid(id) {}

	static CallerWorld Create(const Actor &actor);
	static CallerWorld Create(std::shared_ptr<TagCompound> tag, bool syncTag) {
		return {CallerWorldType::Empty, 0, std::move(tag), syncTag};
	}
	// Throws if the actor is not a player.
	static CallerWorld CreateByGuid(const Actor &player);

	// The player or entity itself. Throws for the empty caller and for one who has left.
	Actor &GetObject() const;
	// Whom the caller acts for; see Actor. GetOwner throws when nobody is found.
	Actor &GetOwner() const;
	Actor *TryGetOwner() const;
	// Whether the owner is the player of this device. Only what that player does counts for the quests.
	bool IsLocalPlayer() const;

	void WriteMessage(IDataContainer &message) const;
	static CallerWorld ReadMessageCreate(IDataContainer &message);

	// All types but PlayerByGuid read back as Empty.
	std::shared_ptr<TagCompound> Save() const;
	static CallerWorld Read(const TagCompound &tag);

	std::string ToText() const; // "Player:3"
};

} // namespace tolvaren
