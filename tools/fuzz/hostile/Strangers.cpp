/*
 * Attacks a running game through its sockets. In one attack the game hosts a world while a group
 * of clients connects, sends sound and spoilt messages, leaves and comes back. In the other, the
 * page for joining receives noise and spoilt copies of a real broadcast. Both let the game run one
 * step between their turns and fail the round if it has caught an error. At the end they check
 * that the world still loads, or that the page still lists what it hears.
 */
#include "app/worlds/WorldSession.h"
#include "io/TagCompound.h"
#include "menu/MenuManager.h"
#include "menu/worlds/JoinMenuGroup.h"
#include "model/Assets.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/Progress.h"
#include "net/Discovery.h"
#include "tests/app/PlayGame.h"
#include "tools/fuzz/hostile/Mutator.h"
#include "tools/fuzz/hostile/Round.h"

#include <array>

namespace tolvaren {

namespace {

constexpr const char *loopback = "127.0.0.1";

Bytes BytesOf(const Message &message) {
	const std::span<const std::uint8_t> bytes = message.RawToArraySegment();
	return {bytes.begin(), bytes.end()};
}

// Several clients that call a host at the same time, with nearly the right messages in nearly the right order.
class Strangers {
public:
	Strangers(std::int32_t seed, int port) : _mutator(seed), _random(_mutator.random), _port(port) {
		// The local guid is among them, so a stranger may claim to be the player whose game is the
		// host.
		_guids.push_back(Progress::localGuid);
		for (int i = 0; i < 8; i++)
			_guids.push_back(Guid::New());
	}

	// Call it once per frame.
	void Act() {
		// Each place does one thing per call: an empty one gets a new peer, and one that was just
		// emptied waits for the next call. Listen comes before the other choices, so a peer whose
		// connection has ended is never told to speak.
		for (std::optional<Peer> &peer : _peers)
			if (!peer)
				peer.emplace(_port);
			else if (peer->Listen().ended) {
				Round::tally->refused++;
				peer.reset();
			} else if (peer->connection && _random.NextBool(20)) {
				peer->Leave();
				peer.reset();
			} else if (peer->connection && _random.NextBool(2))
				Say(*peer, peer->handshake.empty() ? Setup() : Afterwards());
		// Comes from a socket that has made no connection.
		_socket.SendTo(loopback, _port, _mutator.Noise());
	}

private:
	void Say(Peer &peer, const Message &message) {
		Bytes bytes = BytesOf(message);
		if (!_random.NextBool(4))
			bytes = _random.NextBool(8) ? _mutator.SpoilAll(bytes) : _mutator.SpoilMessage(bytes);
		// Bytes that no longer form a message are neither sent nor counted.
		if (const std::optional<Message> spoilt = Message::FromPacket(bytes, 0)) {
			peer.Send(*spoilt);
			Round::tally->spoilt++;
		}
	}

	Message Setup() {
		Message setup(ServerHandshakeActions::PlayerSetup);
		const std::uint16_t hero = _mutator.AnyOf(PlayerCharacterTypeContent::All())->id;
		setup.Write(_mutator.AnyOf(_guids).ToText(), Assets::networkVersionId, hero);
		TagSerializerIO::WriteTag(setup, *GameData());
		return setup;
	}

	// A player's data, sometimes malformed, which the host keeps and passes on to all guests.
	std::shared_ptr<TagCompound> GameData() {
		constexpr const char *key = "unlocked_player_character_types";
		OrderedSet<std::string> heroes;
		for (int left = _random.NextInt(8); left > 0; left--)
			heroes.Add(_mutator.AnyOf(PlayerCharacterTypeContent::All())->idName);
		auto data = std::make_shared<TagCompound>();
		// Sometimes stores a number where a set of names belongs.
		_random.NextBool(8) ? data->SetSerialize(key, _random.NextInt()) : data->SetSerialize(key, heroes);
		// Each turn wraps the data in a new compound under the same key, up to 29 deep. After two
		// turns, the first data is found under key, key, key.
		for (int depth = _random.NextBool(4) ? _random.NextInt(30) : 0; depth > 0; depth--) {
			const auto inner = std::exchange(data, std::make_shared<TagCompound>());
			data->SetSerialize(key, inner);
		}
		return data;
	}

	// What a stranger says after the host's snapshot, right or wrong.
	Message Afterwards() {
		if (_random.NextBool(8))
			return Setup();
		if (_random.NextBool(3))
			return Message(ServerHandshakeActions::ClientSuccesfulSetupMessage);
		// An action from 0 to 11 with up to 11 integers, each 0 or 1, whether or not they suit
		// that action.
		Message message(static_cast<ServerActions>(_random.NextInt(12)));
		for (int left = _random.NextInt(12); left > 0; left--)
			message.Write(_random.NextInt(2));
		return message;
	}

	Mutator _mutator;
	// Refers to the generator inside _mutator, which therefore has to be declared first. All
	// choices draw from this one sequence.
	TolvarenRandom &_random;
	int _port;
	std::vector<Guid> _guids;                  // few, so that guests often share one
	std::array<std::optional<Peer>, 6> _peers; // one more than the host accepts
	engine::UdpSocket _socket;
};

void StepUnharmed() {
	Step(1);
	// The engine collects errors instead of letting them out of the step, so the first is thrown
	// again here to fail the round.
	if (!engine::App::CaughtErrors().empty())
		throw Error(engine::App::CaughtErrors().front());
}

void StartUnheard() {
	// Set before the game starts, so that its broadcasts stay on this machine and use a port of
	// this round's own.
	Discovery::address = loopback;
	Discovery::port = FreePort();
	StartInMenu();
}

} // namespace

void AttackHandshake(std::int32_t seed) {
	StartUnheard();
	const int port = FreePort();
	const std::string path = MakeWorld("Home");
	HostWorld(path, port);
	// The strangers live only as long as the loop, so they are gone before the host quits.
	for (Strangers strangers(seed, port); Round::GoesOn(); strangers.Act()) {
		StepUnharmed();
		Expect(!Main::Session()->IsQuitRequested(), "The world has ended: " + Main::Session()->QuitMessage());
	}
	Main::QuitWorld();
	StepOutOfWorld();
	Expect(!IsShown("message") && LoadWorld(path), "The world does not load any more");
}

void AttackDiscovery(std::int32_t seed) {
	StartUnheard();
	engine::UdpSocket socket;
	socket.Bind(Discovery::port, false);
	DiscoveryBroadcast(Main::defaultPort).Send();
	const Bytes real = socket.Receive(patienceSeconds * 1000).value().bytes;
	// Frees the port before the page for joining opens and listens on it.
	socket.Close();

	MenuManager::ChangeGroup(*JoinMenuGroup::instance);
	engine::UdpSocket sender;
	for (Mutator mutator(seed); Round::GoesOn(); Round::tally->spoilt++) {
		// Only the first bytes of a broadcast have a meaning.
		const Bytes start(real.begin(), real.begin() + 20);
		sender.SendTo(
			loopback, Discovery::port, mutator.random.NextBool(8) ? mutator.Noise() : mutator.SpoilAll(start));
		StepUnharmed();
	}
	Expect(IsShown("join form") && !IsShown("no hosts"), "The page has heard nothing");
}

} // namespace tolvaren
