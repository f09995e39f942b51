#pragma once

#include "components/EntityUserInterfaceNode.h"
#include "foundation/Types.h"
#include "foundation/containers/UnsafeDictionary.h"
#include "model/world/WorldComponent.h"

namespace tolvaren {

class PlayerCharacter;

// The dialogs and offers of all creatures, and which player talks to which creature. A creature talks to one player at
// a time, and a player to one creature. IInteractableEntity decides what a creature says and sells. A guest has a copy
// of all dialogs and offers, but only its own talk.
class EntityUserInterfaceWorldComponent : public WorldComponent {
public:
	using Node = EntityUserInterfaceNode;

	// A player's talk.
	struct PlayerInteractingData {
		Guid guid;
		std::int32_t activeInteractDialog = 0;
		bool isTrading = false; // once true, stays so until the talk ends
	};

	// ---- For the window of this device's player

	// Also raised while the window is open: after an answer, or for another creature.
	Event<> onOpen;
	Event<> onClose;
	// The creature that the player talks to has a new offer, or the stock of an offer has changed.
	Event<> onTradesChanged;

	const PlayerInteractingData *GetLocalTalk() const;
	// On a guest, these ask the host.
	void AnswerLocal(std::int32_t interactIndex);
	void TradeLocal(std::int32_t tradeIndex, std::int32_t tradeCount);
	// Call this when the player has closed the window.
	void CloseLocalInterface();

	// ---- Nodes. Each keeps its address; only the host makes and changes them.

	Node *TryGetInterfaceNode(const Guid &guid) const;
	// Throws if the GUID already has a node, or if nobody can talk to that kind of creature.
	Node &ServerCreateEntityInterface(const Guid &guid, std::uint16_t entityMasterId);
	void ServerRemoveEntityInterface(const Guid &guid);

	void RegisterInteraction(Node &node, EntityInteractDialog dialog) const;
	void RegisterTradeItem(Node &node, EntityTradeItem trade) const;
	// Tells the guests of a changed aditionalData.
	void RegisterUpdateAditionalData(const Node &node) const;

	// ---- Talks, on the host. Requests for a creature that the player is not talking to are ignored.

	// Call this when the player taps the creature. True if a talk begins; a second tap ends it.
	bool ServerOpenInterface(PlayerCharacter &player, const Guid &guid);
	// With `openBag`, the player's window gives way to the bag's own panel; otherwise it stays as it is.
	void ServerCloseInterface(const Guid &guid, bool openBag);
	// Throws if there is no such answer.
	void ServerCallInteractInterface(PlayerCharacter &player, const Guid &guid, std::int32_t interactIndex);
	// Buys `tradeCount` times, or less often if EntityTradeItem::GetMaxTradeCount is lower.
	void ServerCallTradeInterface(
		PlayerCharacter &player, const Guid &guid, std::int32_t tradeIndex, std::int32_t tradeCount);
	std::optional<std::int32_t> ServerGetPlayerInteracting(const Guid &guid) const;

	void OnNewInstanceAtWorld(World &world) override;
	void OnSaving(TagWorldSave &save) override;
	void OnReading(TagWorldSave &save) override;
	void OnFixing(TagWorldSave &save) override;
	void ServerWriteNewComponentInstanceMessage(IDataContainer &message) override;
	void ReceiveServerNewComponentInstanceMessage(IDataContainer &message) override;
	void ReceiveServerComponentSyncMessage(IDataContainer &message) override;
	void ReceiveClientComponentSyncMessage(IDataContainer &message, std::int32_t playerId) override;

private:
	Node &GetNode(const Guid &guid) const { return *_nodes.At(guid); }
	Node &Add(Node node);
	std::int32_t LocalId() const;
	PlayerInteractingData *FindTalk(std::int32_t playerId, const Guid &guid);
	void Show(std::int32_t playerId, PlayerInteractingData talk);
	void AnnounceStock(const Node &node, std::int32_t tradeIndex) const;
	void ShowTrades(const Node &node) const;

	UnsafeDictionary<Guid, std::unique_ptr<Node>> _nodes;
	UnsafeDictionary<std::int32_t, PlayerInteractingData> _talks; // by player
	Subscription _playerQuit;
};

} // namespace tolvaren
