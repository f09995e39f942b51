#pragma once

#include "net/Message.h"
#include "net/NetworkMode.h"

#include <array>
#include <tuple>

namespace tolvaren {

// How the messages of one sender begin: the action, then the numbers that lead to the same object on the other side,
// such as an entity's id.
template<class Action> class Envelope {
public:
	template<class... Numbers> Envelope(Action action, Numbers... address) : _action(action) { (Append(address), ...); }

	template<class Number> void Append(Number number) {
		static_assert(std::is_integral_v<Number> || std::is_enum_v<Number>);
		for (const std::uint8_t byte : std::bit_cast<std::array<std::uint8_t, sizeof number>>(number))
			_address.at(_length++) = byte;
	}

	Message Open(PacketFlag flag) const {
		Message message(_action, flag);
		message.WriteBytes(std::span(_address).first(_length));
		return message;
	}

private:
	Action _action;
	std::uint8_t _length = 0;
	std::array<std::uint8_t, 13> _address{};
};

// The host acts, then announces what it did; a guest replays that with the same function:
//     void PlayerHealth::Heal(HealProperties heal, Vector2 at, const CallerWorld &caller) {
//         ...
//         _sync.Announce(CoreSyncMessage::Heal, heal, at, caller);
//     }
//     switch (message.Read<CoreSyncMessage>()) {
//     case CoreSyncMessage::Heal: return Replay(message, health, &PlayerHealth::Heal);
// The type of each value decides how many bytes are sent (see IDataContainer::Write).
class Sync {
public:
	// For example: Sync({ClientActions::SyncEntity, worldId})
	explicit Sync(Envelope<ClientActions> toGuests) : _toGuests(toGuests) {}
	// For a sender that also calls AskHost.
	Sync(Envelope<ClientActions> toGuests, Envelope<ServerActions> toHost) : _toGuests(toGuests), _toHost(toHost) {}

	// For a part of the sender, such as an effect of a player: adds these numbers to the envelope for the guests.
	template<class... Numbers> Sync Inside(Numbers... address) const {
		Sync inner = *this;
		(inner._toGuests.Append(address), ...);
		return inner;
	}
	Sync Lossy() const {
		Sync lossy = *this;
		lossy._flag = PacketFlag::Lossy;
		return lossy;
	}

	template<class... Values> void Announce(const Values &...values) const {
		if (IsHost())
			Compose(values...).Send();
	}
	template<class... Values> void AnnounceTo(std::int32_t clientId, const Values &...values) const {
		if (IsHost())
			Compose(values...).SendTo(clientId);
	}
	// Makes the message, but does not send it.
	template<class... Values> Message Compose(const Values &...values) const {
		Message message = _toGuests.Open(_flag);
		message.Write(values...);
		return message;
	}

	template<class... Values> void AskHost(const Values &...values) const {
		if (!IsGuest())
			return;
		Message message = _toHost.value().Open(_flag);
		message.Write(values...);
		message.Send();
	}

private:
	Envelope<ClientActions> _toGuests;
	std::optional<Envelope<ServerActions>> _toHost;
	PacketFlag _flag = PacketFlag::Reliable;
};

// For requests that need no envelope.
template<class... Values> void AskHost(ServerActions action, PacketFlag flag, const Values &...values) {
	if (!IsGuest())
		return;
	Message message(action, flag);
	message.Write(values...);
	message.Send();
}

// Reads the function's arguments, then calls it.
template<class Owner, class Base, class Result, class... Arguments>
void Replay(IDataContainer &message, Owner &owner, Result (Base::*function)(Arguments...)) {
	std::tuple<std::decay_t<Arguments>...> arguments{message.Read<std::decay_t<Arguments>>()...};
	std::apply([&](auto &...values) { (owner.*function)(values...); }, arguments);
}
template<class Owner, class Base, class Result, class... Arguments>
void Replay(IDataContainer &message, Owner &owner, Result (Base::*function)(Arguments...) const) {
	std::apply([&](auto &&...values) { (owner.*function)(values...); },
		std::tuple<std::decay_t<Arguments>...>{message.Read<std::decay_t<Arguments>>()...});
}

} // namespace tolvaren
