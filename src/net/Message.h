#pragma once

#include "io/IDataContainer.h"
#include "net/Protocol.h"

#include <optional>

namespace tolvaren {

class Message;

// Sends the messages of the world being played.
class IMessageRoute {
public:
	// Send goes from a guest to the host, and from the host to all guests.
	virtual void Send(const Message &message) = 0;
	virtual void SendTo(std::int32_t clientId, const Message &message) = 0;

protected:
	~IMessageRoute() = default;
};

// One packet between host and guest: a header (see Protocol.h) and a body that is written and read like any container.
// Rules rarely make a message themselves: see Sync. Any thread may have messages of its own.
class Message : public IDataContainer {
public:
	static constexpr std::int32_t MESSAGE_OFFSET = 3;
	static constexpr std::int32_t RECYCLE_MESSAGE_LENGTH = 512; // the buffers of larger ones are not reused

	// Set by the world's network. While it is null, nothing is sent. Main thread only.
	static inline IMessageRoute *route = nullptr;

	std::int32_t fromId = -1; // on a host: the client that sent it

	// A message to send, with an empty body.
	explicit Message(ServerHandshakeActions action);
	explicit Message(ClientHandshakeActions action);
	explicit Message(ServerActions action, PacketFlag flag = PacketFlag::Reliable);
	explicit Message(ClientActions action, PacketFlag flag = PacketFlag::Reliable);
	// A message that has arrived; none when the packet is too short for a header. The position is at the packet's end,
	// as Decompress needs it: call SeekBegin to read.
	static std::optional<Message> FromPacket(std::span<const std::uint8_t> packet, std::int32_t fromId);

	Message(Message &&) = default;
	Message &operator=(Message &&) = default;
	~Message() override;

	ExecuteMessageType ExecuteType() const { return static_cast<ExecuteMessageType>(buffer[0] & 1); }
	MessageAuthorityType AuthorityType() const { return static_cast<MessageAuthorityType>(buffer[0] >> 1 & 1); }
	std::uint16_t FunctionId() const { return static_cast<std::uint16_t>(buffer[1] | buffer[2] << 8); }
	std::uint8_t ChannelId() const { return _packetFlag == PacketFlag::Reliable ? 0 : 1; }

	// Header and body, up to the position.
	std::span<const std::uint8_t> RawToArraySegment() const;

	// The message may be changed or sent again right after the call.
	void Send() const;
	void SendTo(std::int32_t clientId) const;

	// Frees the buffers that are kept for reuse.
	static void ClearQueue();

private:
	explicit Message(std::size_t length);
	Message(ExecuteMessageType, MessageAuthorityType, std::uint16_t functionId, PacketFlag = PacketFlag::Reliable);

	PacketFlag _packetFlag = PacketFlag::Reliable;
};

} // namespace tolvaren
