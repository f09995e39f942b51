/*
 * Turns references to players and entities into live actors and carries them through messages and
 * saves. A CallerWorld holds an id or a guid, not a pointer to the actor, so FindCaller searches
 * the active world at each use, and the actor may be gone by then. GetObject and GetOwner throw in
 * that case, while TryGetOwner gives null and IsLocalPlayer false.
 */
#include "model/actors/CallerWorld.h"

#include "foundation/Errors.h"
#include "io/IDataContainer.h"
#include "io/TagCompound.h"
#include "model/IActiveWorld.h"
#include "model/actors/Actor.h"
#include "model/device/Progress.h"

#include <array>

namespace tolvaren {

namespace {

// Null can mean no active world, an empty caller, an unknown type or an actor that was not found.
// Whoever must tell these apart checks the type first.
Actor *FindCaller(const CallerWorld &caller) {
	const IActiveWorld *world = IActiveWorld::TryGet();
	if (!world)
		return nullptr;
	switch (caller.callerType) {
	case CallerWorldType::Player:
		return world->FindPlayer(caller.callerId);
	case CallerWorldType::PlayerByGuid:
		return world->FindPlayer(caller.guid);
	case CallerWorldType::Entity:
		return world->FindEntity(caller.callerId);
	default:
		return nullptr;
	}
}

// ReadMessageCreate casts a byte without checking it, so a value above 3, such as 7, can arrive
// here. Empty passes; GetObject refuses it separately.
void CheckKnownCaller(const CallerWorld &caller) {
	if (caller.callerType > CallerWorldType::PlayerByGuid)
		throw Error("Error when getting object on caller, unknown caller type!");
}

struct CallerWorldTagSerializer : TagValueSerializer<CallerWorld, std::shared_ptr<TagCompound>> {
	std::shared_ptr<TagCompound> Serialize(const CallerWorld &caller) const override { return caller.Save(); }
	CallerWorld Deserialize(const std::shared_ptr<TagCompound> &tag) const override { return CallerWorld::Read(*tag); }
};
const CallerWorldTagSerializer callerWorldTagSerializer;

} // namespace

const CallerWorld CallerWorld::empty;

CallerWorld CallerWorld::Create(const Actor &actor) {
	return {actor.GetCallerType(), actor.GetCallerId(), nullptr, false};
}

CallerWorld CallerWorld::CreateByGuid(const Actor &player) {
	// Without this check, an actor that keeps the default GetCallerGuid would yield a caller with
	// a default guid.
	if (player.GetCallerType() != CallerWorldType::Player)
		throw Error("Cannot create caller by guid from object!");
	return {CallerWorldType::PlayerByGuid, player.GetCallerGuid(), nullptr, false};
}

Actor &CallerWorld::GetObject() const {
	if (callerType == CallerWorldType::Empty)
		throw Error("Caller world type is empty!");
	CheckKnownCaller(*this);
	if (Actor *found = FindCaller(*this))
		return *found;
	throw KeyNotFoundError("The caller is not in this world any more: " + ToText());
}

Actor &CallerWorld::GetOwner() const {
	return GetObject().GetOwner();
}

Actor *CallerWorld::TryGetOwner() const {
	CheckKnownCaller(*this);
	Actor *found = FindCaller(*this);
	return found ? found->TryGetOwner() : nullptr;
}

// Asks the owner instead of callerType, so a projectile shot by the local player counts, and so
// does a PlayerByGuid caller.
bool CallerWorld::IsLocalPlayer() const {
	const Actor *owner = TryGetOwner();
	return owner && owner->GetCallerType() == CallerWorldType::Player && owner->GetCallerGuid() == Progress::localGuid;
}

// Writes the type byte, then an int, a guid or nothing, then the optional tag. ReadMessageCreate
// must branch the same way, or it would read the tag from the wrong position.
void CallerWorld::WriteMessage(IDataContainer &message) const {
	message.WriteByte(static_cast<std::uint8_t>(callerType));
	if (callerType == CallerWorldType::Player || callerType == CallerWorldType::Entity)
		message.WriteInt(callerId);
	else if (callerType != CallerWorldType::Empty)
		message.WriteGuid(guid);
	TagSerializerIO::WriteOptionalTag(message, syncCallerTag ? callerTag.get() : nullptr);
}

CallerWorld CallerWorld::ReadMessageCreate(IDataContainer &message) {
	CallerWorld caller;
	caller.callerType = static_cast<CallerWorldType>(message.ReadByte());
	if (caller.callerType == CallerWorldType::Player || caller.callerType == CallerWorldType::Entity)
		caller.callerId = message.ReadInt();
	else if (caller.callerType != CallerWorldType::Empty)
		caller.guid = message.ReadGuid();
	caller.callerTag = TagSerializerIO::ReadOptionalTag(message);
	// A tag that was received is also sent on when this caller is written again.
	caller.syncCallerTag = caller.callerTag != nullptr;
	return caller;
}

std::shared_ptr<TagCompound> CallerWorld::Save() const {
	auto tag = std::make_shared<TagCompound>();
	tag->SetSerialize("caller_type", static_cast<std::uint8_t>(callerType));
	if (callerType == CallerWorldType::PlayerByGuid) {
		tag->SetSerialize("guid", guid);
		tag->SetSerialize("sync_caller_tag", syncCallerTag);
		tag->SetSerialize("caller_tag", callerTag);
	}
	return tag;
}

CallerWorld CallerWorld::Read(const TagCompound &tag) {
	constexpr auto byGuid = CallerWorldType::PlayerByGuid;
	// A missing type counts as 0, which is Empty, and whatever is not 3 gives the empty caller.
	if (tag.GetDeserialize<std::uint8_t>("caller_type", 0) != static_cast<std::uint8_t>(byGuid))
		return empty;
	const auto guid = tag.GetDeserialize<Guid>("guid");
	if (!tag.ContainsTag("caller_tag"))
		return {byGuid, guid, nullptr, false};
	return {byGuid, guid, tag.GetDeserialize<std::shared_ptr<TagCompound>>("caller_tag"),
		tag.GetDeserialize<bool>("sync_caller_tag")};
}

// The names follow the order of the enum. An unknown type shows its number: 7 with the id 0 gives
// "7:0".
std::string CallerWorld::ToText() const {
	constexpr std::array names = {"Empty", "Player", "Entity", "PlayerByGuid"};
	const auto type = static_cast<std::size_t>(callerType);
	return (type < names.size() ? names[type] : std::to_string(type)) + ":" + std::to_string(callerId);
}

} // namespace tolvaren
