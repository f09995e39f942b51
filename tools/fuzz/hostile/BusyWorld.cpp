#include "components/CellMap.h"
#include "components/EntityUserInterfaceWorldComponent.h"
#include "entities/IPersistentEntity.h"
#include "entities/WorldEntity.h"
#include "io/ByteReader.h"
#include "io/TagWorldSave.h"
#include "model/actors/Entity.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "tests/Play.h"
#include "tests/chaos/Mischief.h"
#include "tests/chaos/RandomPlayer.h"
#include "tools/fuzz/hostile/Mutator.h"
#include "tools/fuzz/hostile/Round.h"
#include "world/sync/WorldMessages.h"

namespace tolvaren {

namespace {

// Real messages by action and length, so that rare kinds are picked as often as those sent in every step.
using Corpus = std::map<std::pair<int, std::size_t>, std::vector<Bytes>>;

void AddTo(Corpus &corpus, std::span<const std::uint8_t> packet) {
	corpus[{packet[1], packet.size()}].emplace_back(packet.begin(), packet.end());
}

class BusyWorld {
public:
	explicit BusyWorld(std::int32_t seed)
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
	}

	void AttackHost() {
		const Corpus corpus = RecordGuest();
		_play.Load(_file);
		Mischief mischief(_play.GetWorld(), _mutator.random.NextInt());
		for (Play::Guest *guest = &_play.FirstGuest(); Round::GoesOn(); guest->received.clear()) {
			mischief.Act();
			_other.Act(guest->Player()); // begins drags, without which some messages do nothing
			if (_mutator.random.NextBool(4))
				HandSpoiltTalk(*guest);
			for (int i = 0; i < 4; i++)
				HandSpoilt(_mutator.AnyOf(_mutator.AnyOf(corpus).second), guest->id);
			PlayOn(1);
			if (guest->disconnected) {
				Round::tally->refused++;
				guest = &_play.Steps().SeatGuest(guest->guid);
			}
		}
		_play.SaveAndLoad();
	}

	void AttackGuest() {
		Corpus corpus;
		for (const Play::Packet &packet : _play.FirstGuest().received)
			AddTo(corpus, packet.bytes);
		while (Round::GoesOn()) {
			Play::Guest newcomer;
			newcomer.guid = _witness->guid;
			newcomer.snapshot = _witness->snapshot;
			const bool isSpoilt = _mutator.random.NextBool(2);
			if (isSpoilt) {
				newcomer.snapshot.bytes = _mutator.SpoilPackedMessage(newcomer.snapshot.bytes);
				Round::tally->spoilt++;
			}
			if (Round::IsTaken([&] { _play.ReplayAsGuest(newcomer); }))
				Round::Outlives([&] { isSpoilt ? (void)_play.Steps(5) : HearLies(corpus); });
		}
	}

	void AttackFile() {
		while (Round::GoesOn()) {
			Round::tally->spoilt++;
			LoadAndPlay(_mutator.SpoilFile(_file, _tileBytes));
		}
	}

	// A repaired file has to load; a migrated one may be refused.
	void AttackRepair() {
		const Bytes old = FileOfFirstVersion();
		while (Round::GoesOn()) {
			Round::tally->spoilt++;
			const bool migrates = _mutator.random.NextBool(2);
			const Bytes file = _mutator.SpoilFile(_mutator.random.NextBool(2) ? old : _file, _tileBytes);
			Bytes mended;
			if (!Round::IsTaken([&] { mended = Rewritten(file, migrates ? &World::Migrate : &World::Fix); }))
				continue;
			if (!migrates) {
				ByteReader reader(mended);
				_play.FreshWorld().Load(reader);
			}
			LoadAndPlay(mended);
		}
	}

private:
	void LoadAndPlay(const Bytes &file) {
		ByteReader reader(file);
		if (Round::IsTaken([&] { _play.FreshWorld().Load(reader); }))
			Round::Outlives([&] {
				_play.Enter();
				PlayOn(15);
				_play.SavedBytes();
			});
	}

	Bytes Rewritten(const Bytes &file, void (World::*mend)(ByteReader &)) {
		ByteReader reader(file);
		World &world = _play.FreshWorld();
		(world.*mend)(reader);
		return Play::BytesOf(world.CachedSave());
	}

	// The first version wrote times in single precision.
	Bytes FileOfFirstVersion() {
		TagWorldSave document;
		ByteReader reader(_file);
		document.ReadReplaceAll(reader, true);
		CellMap<float>::Saved targets;
		for (const auto &[cell, time] : document.GetDeserializeCompound<CellMap<double>::Saved>("tile_growing_target"))
			targets.Add(cell, static_cast<float>(time));
		document.PlaceHolder("tile_growing_target", targets);
		document.PlaceHolder("world_time_second", 30000.f);
		document.HeaderPlaceHolder("world_version_id", 1);
		return Play::BytesOf(document);
	}

	void PlayOn(int steps) {
		for (int i = 0; i < steps; i++) {
			if (PlayerCharacter *player = _play.GetWorld().Players().GetLocalPlayer())
				_play.controls = _own.Act(*player);
			_play.Steps();
		}
	}

	// Plays on as a guest, and returns the messages that it sends.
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
		Round::tally->spoilt++;
	}

	// Opens a talk with a creature first: without one, the host ignores the guest's answers and purchases.
	void HandSpoiltTalk(const Play::Guest &guest) {
		auto &talks = _play.GetWorld().GetComponent<EntityUserInterfaceWorldComponent>();
		TolvarenRandom &random = _mutator.random;
		for (const auto &[id, entity] : _play.GetWorld().Entities().All()) {
			const auto *saved = dynamic_cast<const IPersistentEntity *>(entity.get());
			if (!saved || !talks.TryGetInterfaceNode(saved->persistGuid))
				continue;
			const Guid guid = saved->persistGuid;
			if (!talks.ServerOpenInterface(guest.Player(), guid)) // the tap has ended an earlier talk
				talks.ServerOpenInterface(guest.Player(), guid);
			Message request(ServerActions::ComponentSync);
			request.Write(talks.id, random.NextByte(0, 3), guid, random.NextInt(4), random.NextInt(4));
			_play.Hand(request, guest.id);
			const std::span<const std::uint8_t> bytes = request.RawToArraySegment();
			return HandSpoilt({bytes.begin(), bytes.end()}, guest.id);
		}
	}

	// Hands a guest the host's messages with spoilt ones in between. Unlike the game, goes on after refusing a message.
	void HearLies(const Corpus &corpus) {
		WorldMessages ears(_play.GetWorld());
		int step = _witness->snapshot.step;
		for (const Play::Packet &packet : _witness->received) {
			if (std::exchange(step, packet.step) != packet.step)
				PlayOn(1);
			_play.Hand(Message::FromPacket(packet.bytes, 0).value(), 0);
			try {
				ears.FixedUpdate();
			} catch (const std::exception &) { // an earlier spoilt message may have made this one wrong
			}
			HandSpoilt(_mutator.random.NextBool(2) ? packet.bytes : _mutator.AnyOf(_mutator.AnyOf(corpus).second), 0);
			Round::IsTaken([&] { ears.FixedUpdate(); });
			if (!Round::GoesOn() || HasHalfAnEntity())
				return;
		}
	}

	// Whether a refused spawn has left an entity that is not initialised. The game would have quit, and no step can
	// run with such an entity.
	bool HasHalfAnEntity() const {
		for (const auto &[id, entity] : _play.GetWorld().Entities().All())
			if (!entity->isInitialized)
				return true;
		return false;
	}

	Mutator _mutator;
	RandomPlayer _own, _other;
	Play _play;
	const Play::Guest *_witness = nullptr; // joined when the world was already busy
	Bytes _file;
	std::size_t _tileBytes = 0;
};

} // namespace

void AttackHost(std::int32_t seed) {
	BusyWorld(seed).AttackHost();
}

void AttackGuest(std::int32_t seed) {
	BusyWorld(seed).AttackGuest();
}

void AttackFile(std::int32_t seed) {
	BusyWorld(seed).AttackFile();
}

void AttackRepair(std::int32_t seed) {
	BusyWorld(seed).AttackRepair();
}

} // namespace tolvaren
