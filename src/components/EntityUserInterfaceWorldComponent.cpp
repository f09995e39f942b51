/*
 * Keeps the dialogs and offers of creatures, and which player is talking to which creature. The
 * host opens talks, applies answers and purchases and sends the results; a guest sends requests
 * and gets its window from the host's messages. Several functions run on both sides, because a
 * guest's message handler calls the same ones as the host, while answers, purchases and the
 * opening of a talk stop early on a guest. `_nodes` has the data by GUID; `_talks` has one talk
 * per player, on a guest just its own.
 */
#include "components/EntityUserInterfaceWorldComponent.h"

#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Format.h"
#include "io/TagCompound.h"
#include "io/TagWorldSave.h"
#include "model/Content.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

// Messages from the host. After its kind, each has the creature's GUID.
enum class InterfaceMessage : std::uint8_t {
	CreateNode,             // u16 kind of creature
	RemoveNode,             //
	RegisterDialog,         // the dialog's compound
	RegisterTrade,          // the offer's compound
	UpdateAditionalData,    // the new aditionalData
	UpdateTradeBoughtState, // i32 offer, the compound of its stock
	OpenInterface,          // only to the player who talks: bool isTrading, i32 dialog
	CloseInterface,         // only to the player who talked
};

// Messages from a guest, also with the creature's GUID.
enum class InterfaceRequest : std::uint8_t {
	CloseInterface, //
	Trade,          // i32 offer, i32 count
	Interact,       // i32 answer
};

using SavedInterfaces = UnsafeDictionary<Guid, std::shared_ptr<TagCompound>>;

constexpr const char *interfacesKey = "world_entity_user_interface";

template<class T> std::shared_ptr<TagCompound> CompoundOf(const T &value) {
	return TagSerializerIO::Serialize(value).template Get<std::shared_ptr<TagCompound>>();
}

// Returns a function, so that the compound is made only when there is a message to send.
template<class T> auto AsCompound(const T &value) {
	// The value is captured by reference, so it must outlive the call that gets this function.
	return [&value](IDataContainer &message) { TagSerializerIO::WriteTag(message, *CompoundOf(value)); };
}

template<class T> T ReadCompound(IDataContainer &message) {
	return TagSerializerIO::Deserialize<T>(TagValue(TagSerializerIO::ReadTag(message)));
}

EntityUserInterfaceNode NodeOf(const std::shared_ptr<TagCompound> &tag) {
	// A missing list is an error here and does not count as an empty one; a null tag fails in the
	// same way.
	for (const char *key : {"entity_interactions", "entity_trades"})
		if (!tag || !tag->ContainsTag(key))
			throw Error(Format("An entity interface has no {0}", key));
	return TagSerializerIO::Deserialize<EntityUserInterfaceNode>(TagValue(tag));
}

// Makes the same tests as OnReading does through NodeOf and Add, but answers false where those
// throw an Error.
bool IsReadableNode(const std::shared_ptr<TagCompound> &tag) try {
	IInteractableEntity::Of(NodeOf(tag));
	return true;
} catch (const Error &) {
	return false;
}

template<class T> T &Listed(std::vector<T> &list, std::int32_t index) {
	// The cast turns a negative index into a huge one, so this one comparison also catches -1.
	if (static_cast<std::size_t>(index) >= list.size())
		throw OutOfRangeError(Format("There is no dialog, answer or offer {0}", index));
	return list[index];
}

const Content<EntityUserInterfaceWorldComponent> interfaceComponent{
	"EntityUserInterfaceWorldComponent", 7, "entity_user_interface"};

} // namespace

// ---- Nodes

EntityUserInterfaceNode *EntityUserInterfaceWorldComponent::TryGetInterfaceNode(const Guid &guid) const {
	// The node has its own heap allocation, so the pointer stays valid when `_nodes` grows, until
	// the node is removed.
	const std::unique_ptr<Node> *node = _nodes.Find(guid);
	return node ? node->get() : nullptr;
}

EntityUserInterfaceNode &EntityUserInterfaceWorldComponent::Add(Node node) {
	IInteractableEntity::Of(node); // throws now instead of at the first tap
	const Guid guid = node.guid;
	return *_nodes.AddNew(guid, std::make_unique<Node>(std::move(node)));
}

EntityUserInterfaceNode &EntityUserInterfaceWorldComponent::ServerCreateEntityInterface(
	const Guid &guid, std::uint16_t entityMasterId) {
	Node &node = Add({guid, entityMasterId, std::make_shared<TagCompound>()});
	GetSync().Announce(InterfaceMessage::CreateNode, guid, entityMasterId);
	return node;
}

void EntityUserInterfaceWorldComponent::ServerRemoveEntityInterface(const Guid &guid) {
	// The talk ends while the node still exists; a talk left behind would lead answers and
	// purchases to a GUID without a node.
	ServerCloseInterface(guid, true);
	if (_nodes.Remove(guid))
		GetSync().Announce(InterfaceMessage::RemoveNode, guid);
}

void EntityUserInterfaceWorldComponent::RegisterInteraction(Node &node, EntityInteractDialog dialog) const {
	// Must come before the move below, which takes the dialog's contents. A guest appends the
	// dialog through this function too, so both sides give it the same index.
	GetSync().Announce(InterfaceMessage::RegisterDialog, node.guid, AsCompound(dialog));
	node.entityInteractions.push_back(std::move(dialog));
}

void EntityUserInterfaceWorldComponent::RegisterTradeItem(Node &node, EntityTradeItem trade) const {
	GetSync().Announce(InterfaceMessage::RegisterTrade, node.guid, AsCompound(trade));
	node.entityTrades.push_back(std::move(trade));
	ShowTrades(node);
}

void EntityUserInterfaceWorldComponent::RegisterUpdateAditionalData(const Node &node) const {
	GetSync().Announce(InterfaceMessage::UpdateAditionalData, node.guid, AsCompound(node.aditionalData));
}

// Sends the stock as it is now, so callers change it first. They also check the index, which is
// used here as it comes.
void EntityUserInterfaceWorldComponent::AnnounceStock(const Node &node, std::int32_t tradeIndex) const {
	GetSync().Announce(InterfaceMessage::UpdateTradeBoughtState, node.guid, tradeIndex,
		AsCompound(node.entityTrades[tradeIndex].stock));
	ShowTrades(node);
}

// ---- Talks

std::optional<std::int32_t> EntityUserInterfaceWorldComponent::ServerGetPlayerInteracting(const Guid &guid) const {
	// At most one player can be found, since ServerOpenInterface refuses a creature that is taken.
	// On a guest it can be the local player alone.
	for (const auto &[playerId, talk] : _talks)
		if (talk.guid == guid)
			return playerId;
	return {};
}

auto EntityUserInterfaceWorldComponent::FindTalk(std::int32_t playerId, const Guid &guid) -> PlayerInteractingData * {
	// A late request can name a creature that the player has left; comparing the GUID keeps it
	// away from the present talk.
	PlayerInteractingData *talk = _talks.Find(playerId);
	return talk && talk->guid == guid ? talk : nullptr;
}

bool EntityUserInterfaceWorldComponent::ServerOpenInterface(PlayerCharacter &player, const Guid &guid) {
	Node *node = TryGetInterfaceNode(guid);
	PersistentEntityData record;
	if (IsGuest() || !node || !_world->Entities().TryGetPersistEntityData(guid, record) ||
		record.status != PersistentEntityStatus::Active)
		return false;
	// A second tap by the same player ends the talk; a tap by another player changes nothing. Both
	// return false, as no talk was opened.
	if (const std::optional<std::int32_t> holder = ServerGetPlayerInteracting(guid)) {
		if (holder == player.id)
			ServerCloseInterface(guid, true);
		return false;
	}
	// The GUID is copied because `earlier` points into `_talks`, where the call removes the entry.
	// With false no window is told to close, as Show is about to fill it with the new talk.
	if (const PlayerInteractingData *earlier = _talks.Find(player.id))
		ServerCloseInterface(Guid(earlier->guid), false);

	// Stocks are brought up to date when a talk opens and not while time passes, so a long absence
	// is made up for in one step.
	for (std::int32_t index = 0; index < std::ssize(node->entityTrades); index++)
		if (node->entityTrades[index].stock.Restock(_world->Time().second))
			AnnounceStock(*node, index);
	const IInteractableEntity &kind = IInteractableEntity::Of(*node);
	const std::int32_t greeting = kind.ServerMasterChooseDialog(*node, {});
	kind.ServerMasterOnOpenInteraction(*node);
	Show(player.id, {guid, greeting});
	player.SetPointerBusy();
	return true;
}

void EntityUserInterfaceWorldComponent::Show(std::int32_t playerId, PlayerInteractingData talk) {
	// An answer calls this for a talk that is already listed, so the entry has to be replaced, and
	// onOpen is raised again for the same window.
	_talks.Add(playerId, talk);
	if (playerId == LocalId())
		onOpen.Raise();
	else
		GetSync().AnnounceTo(
			playerId, InterfaceMessage::OpenInterface, talk.guid, talk.isTrading, talk.activeInteractDialog);
}

// A guest also calls this, to end its own talk.
void EntityUserInterfaceWorldComponent::ServerCloseInterface(const Guid &guid, bool openBag) {
	// Without a talk there is nothing to do, so both sides can end the same talk without a second
	// event.
	const std::optional<std::int32_t> holder = ServerGetPlayerInteracting(guid);
	if (!holder)
		return;
	if (PersistentEntityData record;
		_world->Entities().TryGetPersistEntityData(guid, record) && record.status == PersistentEntityStatus::Active)
		if (auto *creature = dynamic_cast<CombatEntity *>(_world->Entities().TryGetEntity(record.worldId)))
			creature->interactingPlayerId.reset();
	// Removed before onClose is raised, so that a listener already finds no local talk.
	_talks.Remove(*holder);

	// With openBag false the player is told nothing: the callers here use it when the window is
	// closed already or about to show another talk.
	if (openBag && holder == LocalId())
		onClose.Raise();
	else if (openBag)
		GetSync().AnnounceTo(*holder, InterfaceMessage::CloseInterface, guid);
}

void EntityUserInterfaceWorldComponent::ServerCallInteractInterface(
	PlayerCharacter &player, const Guid &guid, std::int32_t interactIndex) {
	const PlayerInteractingData *talk = FindTalk(player.id, guid);
	if (IsGuest() || !talk)
		return;
	Node &node = GetNode(guid);
	const EntityInteractionItem &answer =
		Listed(Listed(node.entityInteractions, talk->activeInteractDialog).interacts, interactIndex);
	// An answer that opens the shop keeps the dialog and ignores targetDialog. Otherwise a target
	// of 4 leads to dialog 4, and -1 lets the creature's kind choose from the present dialog.
	PlayerInteractingData next = *talk;
	if (answer.openShop)
		next.isTrading = true;
	else if (answer.targetDialog == EntityInteractionItem::anyDialog)
		next.activeInteractDialog =
			IInteractableEntity::Of(node).ServerMasterChooseDialog(node, talk->activeInteractDialog);
	else
		next.activeInteractDialog = answer.targetDialog;
	Show(player.id, next);
}

void EntityUserInterfaceWorldComponent::ServerCallTradeInterface(
	PlayerCharacter &player, const Guid &guid, std::int32_t tradeIndex, std::int32_t tradeCount) {
	const PlayerInteractingData *talk = FindTalk(player.id, guid);
	if (IsGuest() || !talk || !talk->isTrading)
		return;
	Node &node = GetNode(guid);
	if (static_cast<std::size_t>(tradeIndex) >= node.entityTrades.size())
		return;
	EntityTradeItem &trade = node.entityTrades[tradeIndex];
	// Asking for 10 with 4 in stock and enough to pay for 6 buys 4. A request for 0 or fewer ends
	// at the next test.
	const std::int32_t count = std::min(tradeCount, trade.GetMaxTradeCount(player.inventory));
	if (count < 1)
		return;

	// The price goes first, so that slots it frees can take the goods.
	for (const EntityTradeItemCost &cost : trade.cost)
		cost.Pay(count, player.inventory);
	// Has to precede AnnounceStock, which sends the new number. The clock is left alone, so the
	// cooldown runs on from where Restock set it.
	trade.stock.currentAvalaibleBought -= count;
	AnnounceStock(node, tradeIndex);
	player.inventory.AddItem(trade.result.itemData, count * trade.result.count, true);
}

// ---- The window

std::int32_t EntityUserInterfaceWorldComponent::LocalId() const {
	return _world->Players().localPlayerId;
}

auto EntityUserInterfaceWorldComponent::GetLocalTalk() const -> const PlayerInteractingData * {
	return _talks.Find(LocalId());
}

void EntityUserInterfaceWorldComponent::ShowTrades(const Node &node) const {
	if (const PlayerInteractingData *talk = GetLocalTalk(); talk && talk->guid == node.guid)
		onTradesChanged.Raise();
}

void EntityUserInterfaceWorldComponent::AnswerLocal(std::int32_t interactIndex) {
	if (const PlayerInteractingData *talk = GetLocalTalk()) {
		const Guid guid = talk->guid;
		GetSync().AskHost(InterfaceRequest::Interact, guid, interactIndex);
		// On a guest this ends at the IsGuest test; its window changes when the host replies with
		// OpenInterface.
		ServerCallInteractInterface(_world->Players().GetPlayer(LocalId()), guid, interactIndex);
	}
}

void EntityUserInterfaceWorldComponent::TradeLocal(std::int32_t tradeIndex, std::int32_t tradeCount) {
	if (const PlayerInteractingData *talk = GetLocalTalk()) {
		const Guid guid = talk->guid;
		GetSync().AskHost(InterfaceRequest::Trade, guid, tradeIndex, tradeCount);
		ServerCallTradeInterface(_world->Players().GetPlayer(LocalId()), guid, tradeIndex, tradeCount);
	}
}

void EntityUserInterfaceWorldComponent::CloseLocalInterface() {
	if (const PlayerInteractingData *talk = GetLocalTalk()) {
		const Guid guid = talk->guid;
		GetSync().AskHost(InterfaceRequest::CloseInterface, guid);
		// A guest forgets its talk at once. The CloseInterface that the host sends back then finds
		// no talk and raises nothing.
		ServerCloseInterface(guid, false);
	}
}

// ---- Saves and messages

void EntityUserInterfaceWorldComponent::OnNewInstanceAtWorld(World &world) {
	WorldComponent::OnNewInstanceAtWorld(world);
	// Without this a creature would stay taken by a player who has left.
	_playerQuit = world.Players().onPlayerQuit.Listen([this](std::int32_t playerId) {
		if (const PlayerInteractingData *talk = _talks.Find(playerId))
			ServerCloseInterface(Guid(talk->guid), true);
	});
}

void EntityUserInterfaceWorldComponent::OnSaving(TagWorldSave &save) {
	SavedInterfaces saved(_nodes.Count());
	for (const auto &[guid, node] : _nodes)
		saved.Add(guid, CompoundOf(*node));
	save.PlaceHolder(interfacesKey, std::move(saved));
}

// Runs after the entities have been read.
void EntityUserInterfaceWorldComponent::OnReading(TagWorldSave &save) {
	// Interfaces of creatures without a record are skipped; an unreadable one of a recorded
	// creature throws.
	for (const auto &[guid, tag] : save.GetDeserializeCompound<SavedInterfaces>(interfacesKey))
		if (PersistentEntityData record; _world->Entities().TryGetPersistEntityData(guid, record))
			Add(NodeOf(tag));
}

// Drops all dialogs and offers of a creature if any is unreadable: it gets new ones when it spawns.
void EntityUserInterfaceWorldComponent::OnFixing(TagWorldSave &save) {
	SavedInterfaces readable;
	for (const auto &[guid, tag] : save.GetDeserializeCompound<SavedInterfaces>(interfacesKey))
		if (IsReadableNode(tag))
			readable.Add(guid, tag);
	save.PlaceHolder(interfacesKey, std::move(readable));
}

void EntityUserInterfaceWorldComponent::ServerWriteNewComponentInstanceMessage(IDataContainer &message) {
	message.WriteInt(_nodes.Count());
	for (const auto &[guid, node] : _nodes)
		message.Write(AsCompound(*node));
}

void EntityUserInterfaceWorldComponent::ReceiveServerNewComponentInstanceMessage(IDataContainer &message) {
	for (std::int32_t left = message.ReadCount(); left > 0; left--)
		Add(NodeOf(TagSerializerIO::ReadTag(message)));
}

void EntityUserInterfaceWorldComponent::ReceiveServerComponentSyncMessage(IDataContainer &message) {
	const auto type = message.Read<InterfaceMessage>();
	if (type > InterfaceMessage::CloseInterface)
		return;
	const Guid guid = message.ReadGuid();
	switch (type) {
	case InterfaceMessage::CreateNode:
		ServerCreateEntityInterface(guid, message.ReadUShort());
		return;
	case InterfaceMessage::RemoveNode:
		return ServerRemoveEntityInterface(guid);
	case InterfaceMessage::RegisterDialog:
		return RegisterInteraction(GetNode(guid), ReadCompound<EntityInteractDialog>(message));
	case InterfaceMessage::RegisterTrade:
		return RegisterTradeItem(GetNode(guid), ReadCompound<EntityTradeItem>(message));
	case InterfaceMessage::UpdateAditionalData:
		GetNode(guid).aditionalData = TagSerializerIO::ReadTag(message);
		return;
	case InterfaceMessage::UpdateTradeBoughtState: {
		// The index is read in a statement of its own ahead of the stock, in the order in which
		// AnnounceStock writes them.
		EntityTradeItem &trade = Listed(GetNode(guid).entityTrades, message.ReadInt());
		trade.stock = ReadCompound<EntityTradeStock>(message);
		return ShowTrades(GetNode(guid));
	}
	case InterfaceMessage::OpenInterface: {
		// Read ahead because the message has this before the dialog, while the talk takes it
		// after.
		const bool isTrading = message.ReadBool();
		return Show(LocalId(), {GetNode(guid).guid, message.ReadInt(), isTrading});
	}
	case InterfaceMessage::CloseInterface:
		return ServerCloseInterface(guid, true);
	}
}

void EntityUserInterfaceWorldComponent::ReceiveClientComponentSyncMessage(
	IDataContainer &message, std::int32_t playerId) {
	const auto type = message.Read<InterfaceRequest>();
	if (type > InterfaceRequest::Interact)
		return;
	const Guid guid = message.ReadGuid();
	// Drops requests about a creature the player is not talking to, for instance because the host
	// ended the talk while the request was under way.
	if (!FindTalk(playerId, guid))
		return;
	PlayerCharacter &player = _world->Players().GetPlayer(playerId);
	switch (type) {
	case InterfaceRequest::CloseInterface:
		return ServerCloseInterface(guid, true);
	case InterfaceRequest::Trade: {
		// Read on its own, as the order in which a call's arguments are evaluated is not fixed,
		// and the offer comes before the count.
		const std::int32_t tradeIndex = message.ReadInt();
		return ServerCallTradeInterface(player, guid, tradeIndex, message.ReadInt());
	}
	case InterfaceRequest::Interact:
		return ServerCallInteractInterface(player, guid, message.ReadInt());
	}
}

} // namespace tolvaren
