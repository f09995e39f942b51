/*
 * Builds packets and recycles their memory. A message of up to the standard length takes its
 * buffer from a pool that all threads share under a lock, and the destructor puts it back. A
 * message to send gets its header here and its body from the writer, while one that has arrived is
 * copied whole from the packet. Sending goes through the static route and is skipped while that is
 * null.
 */
#include "net/Message.h"

#include <algorithm>
#include <mutex>

namespace tolvaren {

namespace {

struct BufferPool {
	std::mutex lock;
	std::vector<std::vector<std::uint8_t>> free;
};

// Never freed, because messages in other statics may be destroyed later.
BufferPool &MessageBuffers() {
	static BufferPool &pool = *new BufferPool;
	return pool;
}

// Gives a buffer filled with 0, so that no read finds the bytes of an earlier message.
std::vector<std::uint8_t> TakeMessageBuffer(std::size_t length) {
	std::vector<std::uint8_t> buffer;
	if (length <= Message::RECYCLE_MESSAGE_LENGTH) {
		BufferPool &pool = MessageBuffers();
		const std::lock_guard guard(pool.lock);
		if (!pool.free.empty()) {
			buffer = std::move(pool.free.back());
			pool.free.pop_back();
		}
	}
	// A short message gets the full capacity, too: the destructor recognises a reusable buffer by
	// it, and the body can grow to that length without a new allocation.
	buffer.reserve(std::max<std::size_t>(length, Message::RECYCLE_MESSAGE_LENGTH));
	// Pooled buffers come back empty, so this fills every byte with 0 and not just the added ones.
	buffer.resize(length);
	return buffer;
}

} // namespace

Message::Message(std::size_t length) : IDataContainer(TakeMessageBuffer(length), MESSAGE_OFFSET, MESSAGE_OFFSET) {}

Message::Message(
	ExecuteMessageType executeType, MessageAuthorityType authority, std::uint16_t functionId, PacketFlag flag)
	: Message(RECYCLE_MESSAGE_LENGTH) {
	_packetFlag = flag;
	// ClientActions::TimeSync, for example, is action 10, for the world and for the client side,
	// which gives the bytes 3, 10, 0.
	buffer[0] = static_cast<std::uint8_t>(static_cast<int>(executeType) | static_cast<int>(authority) << 1);
	buffer[1] = static_cast<std::uint8_t>(functionId);
	buffer[2] = static_cast<std::uint8_t>(functionId >> 8);
}

Message::Message(ServerHandshakeActions action)
	: Message(ExecuteMessageType::ExecuteOnMain, MessageAuthorityType::Server, static_cast<std::uint16_t>(action)) {}

Message::Message(ClientHandshakeActions action)
	: Message(ExecuteMessageType::ExecuteOnMain, MessageAuthorityType::Client, static_cast<std::uint16_t>(action)) {}

Message::Message(ServerActions action, PacketFlag flag)
	: Message(
		  ExecuteMessageType::ExecuteOnWorld, MessageAuthorityType::Server, static_cast<std::uint16_t>(action), flag) {}

Message::Message(ClientActions action, PacketFlag flag)
	: Message(
		  ExecuteMessageType::ExecuteOnWorld, MessageAuthorityType::Client, static_cast<std::uint16_t>(action), flag) {}

std::optional<Message> Message::FromPacket(std::span<const std::uint8_t> packet, std::int32_t fromId) {
	if (packet.size() < MESSAGE_OFFSET)
		return std::nullopt;
	Message message(packet.size());
	std::ranges::copy(packet, message.buffer.begin());
	message.position = message.GetLength();
	message.fromId = fromId;
	return message;
}

Message::~Message() {
	// A message that was moved from has given its buffer away and stops here, so no buffer enters
	// the pool twice.
	if (buffer.capacity() != RECYCLE_MESSAGE_LENGTH)
		return;
	buffer.clear();
	BufferPool &pool = MessageBuffers();
	const std::lock_guard guard(pool.lock);
	pool.free.push_back(std::move(buffer));
}

std::span<const std::uint8_t> Message::RawToArraySegment() const {
	// The buffer of a message to send starts at 512 bytes, so it is cut to the part that was
	// written.
	return std::span(buffer).first(MESSAGE_OFFSET + ToArraySegment().size());
}

void Message::Send() const {
	if (route)
		route->Send(*this);
}

void Message::SendTo(std::int32_t clientId) const {
	if (route)
		route->SendTo(clientId, *this);
}

void Message::ClearQueue() {
	BufferPool &pool = MessageBuffers();
	const std::lock_guard guard(pool.lock);
	pool.free.clear();
}

} // namespace tolvaren
