#pragma once

#include <cstdint>

// All messages that travel between the players of a world. A packet is one message:
//     byte 0      bit 0: ExecuteMessageType, bit 1: MessageAuthorityType
//     bytes 1, 2  the number of the action in the enum that those two bits choose
//     the rest    the body, little-endian (see IDataContainer)
// Numbers and layouts change only together with Assets::networkVersionId.
namespace tolvaren {

enum class ExecuteMessageType : std::uint8_t {
	ExecuteOnMain, // the handshake
	ExecuteOnWorld,
};

// The side that a message is for.
enum class MessageAuthorityType : std::uint8_t { Server, Client };

enum class PacketFlag : std::uint8_t {
	Reliable = 1, // arrives, and in order; on channel 0
	Lossy = 18,   // may be lost or overtaken; on channel 1
};

// The handshake, from a guest to the host and back.
enum class ServerHandshakeActions : std::uint16_t {
	PlayerSetup,                 // the user's GUID as text, i32 network version, u16 hero, the game data
	ClientSuccesfulSetupMessage, // no data
};
enum class ClientHandshakeActions : std::uint16_t {
	WorldSetup, // compressed: the snapshot
};

// In a world, from a guest to the host.
enum class ServerActions : std::uint16_t {
	InputData,                      // lossy, up to 60 times a second: movement, pointer, slot, skills
	InventoryDragEvent,             // an item is dragged, put into a slot or dropped
	ComponentSync,                  // u16 component, then the component's own data
	PlayerCrafting,                 // a recipe, and how often
	RequestWorldChunk,              // i32 x, i32 y of the chunk, counted in chunks
	ClientQuit,                     // no data
	ClientPlayerPrediction,         // lossy, each step: f32 x, f32 y of the guest's player
	InventoryBehaviourOptionChange, // how much of a stack is taken by a drag or a quick action
	InventoryUICall,                // a quick action on a slot that is not in a chest
	ClientPlayerCoreMessage,        // u8 kind, always a dash, then its direction
};

// In a world, from the host to its guests.
enum class ClientActions : std::uint16_t {
	TileUpdate,              // a tile was placed, broken, changed or hit
	SpawnPlayer,             // all data of a new player
	KickPlayer,              // a player has left
	SyncPlayers,             // i32 player, u8 inventory or core, u8 kind, then the data of that kind
	SpawnEntity,             // i32 id, u16 content, a GUID except for projectiles, f32 x, f32 y, then the entity's data
	DestroyEntity,           // i32 id
	SyncEntity,              // i32 id, then the entity's own data
	TileHitEffect,           // lossy: i32 count, then i32 x, y and layer of each cell
	InventoryDragEvent,      // what has become of a drag
	ComponentSync,           // u16 component, then the component's own data
	TimeSync,                // lossy, each step: the clock
	WorldChunk,              // compressed: the cells of a chunk and what components store for them
	SyncPlayersExtra,        // lossy, each step: i32 player, its place, look and temperature
	SyncEntityOptional,      // lossy: as SyncEntity, but an unknown id is no fault
	AddWorldEvent,           // u16 event, then the event's own data, as in the next four
	SameWorldEventOverride,  // a second event of the same kind was merged into this one
	UpdateWorldEventData,    // its values changed; never sent
	SyncWorldEvent,          // something happened in it, such as thunder
	SyncWorldEventOptional,  // the same, but an event that does not run is no fault; never sent
	RemoveWorldEvent,        // u16 event: it ended
	SyncPlayerCharacterType, // a hero's skills and their cool-downs
	SyncOtherPlayerCharacterType, // never sent
};

} // namespace tolvaren
