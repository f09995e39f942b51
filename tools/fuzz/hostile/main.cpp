// Spoils the messages and the file of a busy world, and plays on with them. tools/fuzz/run builds and starts it.
//     hostile host|guest|file [SECONDS [SEED]]
// Each round has a seed, a world and a process of its own. A guest's world and a loaded one may end with an error; a
// host's may not, and nothing may crash or hang. The exit code is 0 when no round has failed. With
// TOLVAREN_LOG=1 it tells why bytes were refused.
#include "components/EntityUserInterfaceWorldComponent.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "entities/IPersistentEntity.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "io/TagWorldSave.h"
#include "model/actors/Entity.h"
#include "net/NtpManager.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "tests/Play.h"
#include "tests/app/RunGame.h"
#include "tests/chaos/Mischief.h"
#include "tests/chaos/RandomPlayer.h"
#include "tools/fuzz/hostile/Mutator.h"
#include "world/sync/WorldMessages.h"

#include <chrono>
#include <filesystem>
#include <iostream>
#include <sys/mman.h>

using namespace tolvaren;
using namespace std::chrono_literals;

namespace {

using Time = std::chrono::steady_clock;

constexpr auto roundTime = 15s;
constexpr unsigned hangSeconds = 40;

// Of all rounds, in memory that they share.
struct Tally {
	int spoilt, refused, endedLater;
} * tally;

// Real messages by action and length, so that rare kinds have the same chance as those of every step.
using Corpus = std::map<std::pair<int, std::size_t>, std::vector<Bytes>>;

void AddTo(Corpus &corpus, std::span<const std::uint8_t> packet) {
	corpus[{packet[1], packet.size()}].emplace_back(packet.begin(), packet.end());
}

// One world that random players have made busy, and the attacks on it.
class Round {
public:
	explicit Round(std::int32_t seed)
		: _mutator(seed), _own(seed), _other(~seed),
		  _play({.mode = hosting, .naturalSpawning = true, .offscreen = seed % 4 == 0, .hud = true}) {
		Mischief mischief(_play.GetWorld(), seed);
		for (int step = 0; step < 500; step++) {
			if (step == 400)
				_witness = &_play.SeatGuest();
			for (int i = 0; i < 4; i++)
				mischief.Act();
			_play.FirstGuest().controls = _other.Act(_play.FirstGuest().Player());
			PlayOn(1);
		}
		_file = _play.SavedBytes();
		_tileBytes = _play.GetWorld().CachedSave().GetTileData().size();
		_end = Time::now() + roundTime;
	}

	void AttackHost() {
		const Corpus corpus = RecordGuest();
		_play.Load(_file);
		Mischief mischief(_play.GetWorld(), _mutator.random.NextInt());
		for (Play::Guest *guest = &_play.FirstGuest(); GoesOn(); guest->received.clear()) {
			mischief.Act();
			_other.Act(guest->Player()); // opens the way to what needs a drag or a full bag
			if (_mutator.random.NextBool(4))
				HandSpoiltTalk(*guest);
			for (int i = 0; i < 4; i++)
				HandSpoilt(_mutator.AnyOf(_mutator.AnyOf(corpus).second), guest->id);
			PlayOn(1);
			if (guest->disconnected) {
				tally->refused++;
				guest = &_play.Steps().SeatGuest(guest->guid);
			}
		}
		_play.SaveAndLoad();
	}

	void AttackGuest() {
		Corpus corpus;
		for (const Play::Packet &packet : _play.FirstGuest().received)
			AddTo(corpus, packet.bytes);
		while (GoesOn()) {
			Play::Guest newcomer;
			newcomer.guid = _witness->guid;
			newcomer.snapshot = _witness->snapshot;
			const bool isSpoilt = _mutator.random.NextBool(2);
			if (isSpoilt) {
				newcomer.snapshot.bytes = _mutator.SpoilPackedMessage(newcomer.snapshot.bytes);
				tally->spoilt++;
			}
			if (Survives(tally->refused, [&] { _play.ReplayAsGuest(newcomer); }))
				Survives(tally->endedLater, [&] { isSpoilt ? (void)_play.Steps(5) : HearLies(corpus); });
		}
	}

	void AttackFile() {
		while (GoesOn()) {
			tally->spoilt++;
			if (Survives(tally->refused, [&] { _play.Load(_mutator.SpoilFile(_file, _tileBytes)); }))
				Survives(tally->endedLater, [&] {
					PlayOn(15);
					_play.SavedBytes();
				});
		}
	}

private:
	bool GoesOn() const {
		alarm(hangSeconds);
		return Time::now() < _end;
	}

	// An error is the one right way to refuse bytes.
	static bool Survives(int &errors, const std::function<void()> &action) try {
		action();
		return true;
	} catch (const std::exception &error) {
		engine::Log::Info(Format("Refused: {0}", error.what()));
		errors++;
		return false;
	}

	void PlayOn(int steps) {
		for (int i = 0; i < steps; i++) {
			if (PlayerCharacter *player = _play.GetWorld().Players().GetLocalPlayer())
				_play.controls = _own.Act(*player);
			_play.Steps();
		}
	}

	// All that a guest asks while it plays, but its farewell.
	Corpus RecordGuest() {
		_play.ReplayAsGuest(*_witness);
		PlayOn(150);
		Corpus corpus;
		for (int action = 0; action <= static_cast<int>(ServerActions::ClientPlayerCoreMessage); action++)
			for (Message &message : _play.SentToHost(static_cast<ServerActions>(action))) {
				message.position = message.GetLength();
				AddTo(corpus, message.RawToArraySegment());
			}
		return corpus;
	}

	void HandSpoilt(const Bytes &packet, std::int32_t fromId) {
		const Message real = Message::FromPacket(packet, fromId).value();
		const bool isPacked = fromId == 0 && real.FunctionId() == static_cast<int>(ClientActions::WorldChunk);
		const Bytes spoilt = isPacked ? _mutator.SpoilPackedMessage(packet) : _mutator.SpoilMessage(packet);
		_play.Hand(Message::FromPacket(spoilt, fromId).value(), fromId);
		tally->spoilt++;
	}

	// A recorded request would name a creature that the guest does not talk to.
	void HandSpoiltTalk(const Play::Guest &guest) {
		auto &talks = _play.GetWorld().GetComponent<EntityUserInterfaceWorldComponent>();
		TolvarenRandom &random = _mutator.random;
		for (const auto &[id, entity] : _play.GetWorld().Entities().All()) {
			const auto *saved = dynamic_cast<const IPersistentEntity *>(entity.get());
			if (!saved || !talks.TryGetInterfaceNode(saved->persistGuid))
				continue;
			const Guid guid = saved->persistGuid;
			talks.ServerOpenInterface(guest.Player(), guid);
			Message request(ServerActions::ComponentSync);
			request.Write(talks.id, random.NextByte(0, 3), guid, random.NextInt(4), random.NextInt(4));
			_play.Hand(request, guest.id);
			const std::span<const std::uint8_t> bytes = request.RawToArraySegment();
			return HandSpoilt({bytes.begin(), bytes.end()}, guest.id);
		}
	}

	// The true story with lies in between. Harder than the game, it goes on after a message that was refused.
	void HearLies(const Corpus &corpus) {
		WorldMessages ears(_play.GetWorld());
		int step = _witness->snapshot.step, ignored = 0;
		for (const Play::Packet &packet : _witness->received) {
			if (std::exchange(step, packet.step) != packet.step)
				PlayOn(1);
			_play.Hand(Message::FromPacket(packet.bytes, 0).value(), 0);
			Survives(ignored, [&] { ears.FixedUpdate(); });
			HandSpoilt(_mutator.random.NextBool(2) ? packet.bytes : _mutator.AnyOf(_mutator.AnyOf(corpus).second), 0);
			Survives(tally->refused, [&] { ears.FixedUpdate(); });
			if (!GoesOn())
				return;
		}
	}

	Mutator _mutator;
	RandomPlayer _own, _other;
	Play _play;
	const Play::Guest *_witness = nullptr; // has joined when the world was busy already
	Bytes _file;
	std::size_t _tileBytes = 0;
	Time::time_point _end;
};

} // namespace

int main(int count, char **arguments) {
	const std::map<std::string, void (Round::*)()> attacks = {
		{"host", &Round::AttackHost}, {"guest", &Round::AttackGuest}, {"file", &Round::AttackFile}};
	int seconds = 60, seed = 1;
	std::string folder = std::filesystem::temp_directory_path() / "tolvaren-hostile-XXXXXX";
	if (count < 2 || !attacks.contains(arguments[1]) || (count > 2 && !TryParse(arguments[2], seconds)) ||
		(count > 3 && !TryParse(arguments[3], seed)) || !mkdtemp(folder.data())) {
		std::cerr << "hostile host|guest|file [SECONDS [SEED]]\n";
		return 2;
	}
	setenv("TOLVAREN_DATA", folder.c_str(), 1);
	engine::App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = "TOLVAREN_DATA"});
	NtpManager::server.clear(); // nothing leaves this machine
	engine::Log::isSilent = !std::getenv("TOLVAREN_LOG");
	tally = new (mmap(nullptr, sizeof(Tally), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Tally();

	int rounds = 0, failures = 0;
	for (const Time::time_point end = Time::now() + 1s * seconds; Time::now() < end; rounds++, seed++)
		if (RunGame([&] { (Round(seed).*attacks.at(arguments[1]))(); }) != 0) {
			std::cerr << Format("The round of seed {0} has failed\n", seed);
			failures++;
		}
	std::filesystem::remove_all(folder);
	std::cout << Format("{0}: {1} of {2} rounds failed; {3} spoilt, {4} refusals, {5} worlds ended later\n",
		arguments[1], failures, rounds, tally->spoilt, tally->refused, tally->endedLater);
	return failures != 0;
}
