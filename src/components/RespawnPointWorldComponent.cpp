/*
 * Keeps two views of the same choices: the players bound to each fountain, and the fountain that
 * each player chose. Bind and Unbind change both views together and announce the change, and a
 * guest runs the same two methods when the message arrives. SetRespawnPoint therefore reaches
 * guests as an Unbind and a Bind, not as a message of its own. Saved worlds and the first message
 * to a guest carry both views, and the fountains must be read before the choices because AddChoice
 * checks against them.
 */
#include "components/RespawnPointWorldComponent.h"

#include "components/ComponentTiles.h"
#include "engine/base/Log.h"
#include "foundation/Format.h"
#include "io/TagWorldSave.h"
#include "model/Content.h"
#include "player/PlayerCharacter.h"

namespace tolvaren {

namespace {

// After its kind, each message has the fountain's cell; those about a player also the player's GUID.
enum class FountainMessage : std::uint8_t {
	// The kind travels as one byte, so host and guest must agree on the order of these values.
	CreateRespawnPoint,
	AddPlayerTargetRespawn,
	RemovePlayerTargetRespawn,
	RemoveRespawnPoint,
};

using BoundPlayers = OrderedSet<std::string>;

constexpr const char *fountainsKey = "world_respawn_point_value";
constexpr const char *choicesKey = "world_respawn_point_player_target";
constexpr TilePosition noFountain{-1, -1, -1}; // stored for a player who no longer has a fountain

const Content<RespawnPointWorldComponent> fountainComponent{"RespawnPointWorldComponent", 4, "respawn_fountain"};

} // namespace

void RespawnPointWorldComponent::CreateRespawnPoint(TilePosition cell) {
	_fountains.AddNew(cell, BoundPlayers());
	GetSync().Announce(FountainMessage::CreateRespawnPoint, cell);
}

// Walks over a copy of the set, because Unbind takes each player out of the original. Guests get a
// message for each player first, so the set is already empty when they replay the removal itself.
void RespawnPointWorldComponent::RemoveRespawnPoint(TilePosition cell) {
	for (const std::string &guid : BoundPlayers(_fountains.At(cell)))
		Unbind(cell, guid);
	_fountains.Remove(cell);
	GetSync().Announce(FountainMessage::RemoveRespawnPoint, cell);
}

void RespawnPointWorldComponent::SetRespawnPoint(TilePosition cell, const PlayerCharacter &player) {
	// The earlier fountain must be released before the new one is bound. In the other order,
	// Unbind would overwrite the new choice with noFountain. Choosing the same fountain again
	// skips this step, and Bind then finds the player already there and announces nothing.
	if (const std::optional<TilePosition> earlier = FindChoice(player.guidString); earlier && earlier != cell)
		Unbind(*earlier, player.guidString);
	Bind(cell, player.guidString);
}

void RespawnPointWorldComponent::UnSetRespawnPoint(TilePosition cell, const PlayerCharacter &player) {
	// For a fountain that the player is not bound to, this changes nothing, and a choice of
	// another fountain stays.
	Unbind(cell, player.guidString);
}

bool RespawnPointWorldComponent::IsRespawnPointSetBy(TilePosition cell, const PlayerCharacter &player) const {
	// An empty choice equals no cell, so a player without a fountain gets false.
	return FindChoice(player.guidString) == cell;
}

std::optional<Vector2> RespawnPointWorldComponent::GetRespawnPoint(const PlayerCharacter &player) const {
	const std::optional<TilePosition> cell = FindChoice(player.guidString);
	if (IsGuest() || !cell)
		return std::nullopt;
	// The tile decides where beside or on the fountain the player appears; only the cell is stored
	// here.
	return GetTile<IRespawnPointTile>(*cell).GetRespawnPointPosition(cell->x, cell->y);
}

std::optional<TilePosition> RespawnPointWorldComponent::FindChoice(const std::string &guid) const {
	// A player has no fountain in two cases: there is no entry, or the entry holds noFountain.
	// Callers see both as an empty result.
	const TilePosition *cell = _choices.Find(guid);
	return cell && *cell != noFountain ? std::optional(*cell) : std::nullopt;
}

void RespawnPointWorldComponent::AddChoice(const std::string &guid, TilePosition cell) {
	// Fills only the choices, for data that brings the sets of players separately. A choice of
	// noFountain is valid and passes the check.
	if (cell != noFountain && !_fountains.Contains(cell))
		throw KeyNotFoundError(
			Format("Player {0} has chosen a fountain at {1}, where there is none", guid, cell.ToText()));
	_choices.Add(guid, cell);
}

void RespawnPointWorldComponent::Bind(TilePosition cell, const std::string &guid) {
	// Add returns false if the player is already bound, and then there is no log line and no
	// message.
	if (!_fountains.At(cell).Add(guid))
		return;
	_choices.Add(guid, cell);
	engine::Log::Info(Format("Respawn Point Set {0} {1}", cell.x, cell.y));
	GetSync().Announce(FountainMessage::AddPlayerTargetRespawn, cell, guid);
}

void RespawnPointWorldComponent::Unbind(TilePosition cell, const std::string &guid) {
	if (!_fountains.At(cell).Remove(guid))
		return;
	// The entry is overwritten, not removed, so a player who once had a fountain keeps an entry
	// with noFountain in saves and messages.
	_choices.Add(guid, noFountain);
	engine::Log::Info(Format("Respawn Point UnSet {0} {1}", cell.x, cell.y));
	GetSync().Announce(FountainMessage::RemovePlayerTargetRespawn, cell, guid);
}

void RespawnPointWorldComponent::OnNewInstanceAtWorld(World &world) {
	CellComponent::OnNewInstanceAtWorld(world);
	_fountains.Attach(world);
}

void RespawnPointWorldComponent::OnSaving(TagWorldSave &save) {
	save.PlaceHolder(fountainsKey, _fountains.Convert());
	save.PlaceHolder(choicesKey, _choices);
}

void RespawnPointWorldComponent::OnReading(TagWorldSave &save) {
	_fountains.AddAll(save.GetDeserializeCompound<decltype(_fountains)::Saved>(fountainsKey));
	_fountains.ForEach([this](TilePosition cell, const BoundPlayers &) { GetTile<IRespawnPointTile>(cell); });
	// Runs after the fountains are in place; otherwise AddChoice would throw for the first player
	// with a real choice.
	for (const auto &[guid, cell] : save.GetDeserializeCompound<decltype(_choices)>(choicesKey))
		AddChoice(guid, cell);
}

void RespawnPointWorldComponent::OnFixing(TagWorldSave &save) {
	// Works on the saved data, not on the fields, and keeps only fountains whose cell still has a
	// respawn tile.
	const auto fountains = KeepCells(save.GetDeserializeCompound<decltype(_fountains)::Saved>(fountainsKey),
		[this](TilePosition cell) { return FindTile<IRespawnPointTile>(cell); });
	auto choices = save.GetDeserializeCompound<decltype(_choices)>(choicesKey);
	// A choice whose fountain was dropped above would make OnReading throw, so it becomes
	// noFountain. If the fountain at 5, 8 is gone, its players stay in the list but have no
	// fountain. Entries that already hold noFountain end up unchanged.
	for (auto &[guid, cell] : choices)
		if (!fountains.ContainsKey(cell))
			cell = noFountain;
	save.PlaceHolder(fountainsKey, fountains);
	save.PlaceHolder(choicesKey, choices);
}

void RespawnPointWorldComponent::ServerWriteNewComponentInstanceMessage(IDataContainer &message) {
	// Each fountain's entry is the number of its players, then their GUIDs; the reader takes them
	// back in the same order.
	_fountains.WriteEntries(message, [](IDataContainer &entry, const BoundPlayers &players) {
		entry.WriteInt(players.Count());
		for (const std::string &guid : players)
			entry.Write(guid);
	});
	message.WriteInt(_choices.Count());
	for (const auto &[guid, cell] : _choices)
		message.Write(guid, cell);
}

void RespawnPointWorldComponent::ReceiveServerNewComponentInstanceMessage(IDataContainer &message) {
	_fountains.ReadEntries(message, [](IDataContainer &entry, TilePosition) {
		BoundPlayers players;
		for (std::int32_t left = entry.ReadCount(); left > 0; left--)
			players.Add(entry.ReadString());
		return players;
	});
	// Each pair is written as GUID, then cell, to match the parameters of AddChoice. The sync
	// messages have the cell first, as Bind and Unbind do.
	for (std::int32_t left = message.ReadCount(); left > 0; left--)
		Replay(message, *this, &RespawnPointWorldComponent::AddChoice);
}

void RespawnPointWorldComponent::ReceiveServerComponentSyncMessage(IDataContainer &message) {
	using Self = RespawnPointWorldComponent;
	// A kind that is not listed here matches no case and is ignored.
	switch (message.Read<FountainMessage>()) {
	case FountainMessage::CreateRespawnPoint:
		return Replay(message, *this, &Self::CreateRespawnPoint);
	case FountainMessage::AddPlayerTargetRespawn:
		return Replay(message, *this, &Self::Bind);
	case FountainMessage::RemovePlayerTargetRespawn:
		return Replay(message, *this, &Self::Unbind);
	case FountainMessage::RemoveRespawnPoint:
		return Replay(message, *this, &Self::RemoveRespawnPoint);
	}
}

} // namespace tolvaren
