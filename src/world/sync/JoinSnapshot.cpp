/*
 * Packs the state that a joining guest needs into one message, and sets up the guest's world from
 * it. Write and Read mirror each other: the values carry no names, so each read must follow the
 * order and the types of the writes. A change to one function needs the same change in the other.
 */
#include "world/sync/JoinSnapshot.h"

#include "entities/WorldEntity.h"
#include "foundation/TolvarenDebug.h"
#include "io/DataContainer.h"
#include "model/world/WorldComponent.h"
#include "net/Message.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/sync/ChunkStreaming.h"

namespace tolvaren {

Message JoinSnapshot::Write(World &world, std::int32_t forId) {
	Message snapshot(ClientHandshakeActions::WorldSetup);
	snapshot.Write(forId, world.Width(), world.Height(), WorldTilemap::LAYER_LENGTH);
	world.Players().ServerWriteWorldInstanceMessage(snapshot);
	world.Entities().ServerWriteActiveEntitySpawnMessage(snapshot);
	snapshot.WriteInt(static_cast<std::int32_t>(world.Components().size()));
	for (const std::unique_ptr<WorldComponent> &component : world.Components()) {
		// Tells the guest which component the following data belongs to, as Read looks it up by
		// this id.
		snapshot.WriteUShort(component->id);
		component->ServerWriteNewComponentInstanceMessage(snapshot);
	}
	world.Events().ServerWriteActiveAddWorldEvent(snapshot);
	snapshot.Compress();
	world.Streaming().ServerWelcome(forId);
	return snapshot;
}

void JoinSnapshot::Read(World &world, Message &snapshot) {
	snapshot.Decompress();
	snapshot.SeekBegin();
	world.Players().localPlayerId = snapshot.ReadInt();
	const auto size = snapshot.Read<Vector2Int>();
	snapshot.ReadInt(); // the number of layers
	// Comes before the rest is read, since the loop below looks components up in the world.
	world.CreateTilemap(size.x, size.y);
	world.InitializeComponent();

	world.Players().ReceiveServerWorldInstanceMessage(snapshot);
	// The entities come with their length in front, so they can be lifted out whole and reading
	// goes on behind them. The action runs later, so it owns its bytes instead of referring to the
	// snapshot.
	world.AddPostWorldSceneIntializeMessageAction(
		[&world, entities = DataContainer(snapshot.ReadBytes(snapshot.ReadInt()))]() mutable {
			entities.SeekBegin();
			world.Entities().ReceiveServerActiveEntitySpawnMessage(entities);
		});
	for (std::int32_t left = snapshot.ReadCount(); left > 0; left--)
		world.GetComponent(snapshot.ReadUShort()).ReceiveServerNewComponentInstanceMessage(snapshot);
	world.Events().ClientReadActiveAddWorldEvent(snapshot);
	TolvarenDebug::Log("World Setup Succeed");
}

} // namespace tolvaren
