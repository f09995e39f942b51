/*
 * Runs the rain from its random start to its end. The server starts it, decides on thunder and
 * removes it when its time is up; guests take the starting values and the thunder from messages.
 * On each device WorldEventFixedUpdate keeps drops and sound going, while WorldEventDraw moves the
 * drops along with the local player. OnNewWorldEventSetup has to come before both, since it
 * creates the particle they use.
 */
#include "content/worldgen/RainWorldEvent.h"

#include "audio/SoundAssets.h"
#include "audio/SoundGroup.h"
#include "content/particles/RainOvertimeParticle.h"
#include "io/TagCompound.h"
#include "model/Content.h"
#include "model/world/BiomeContent.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/WorldBiome.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

enum class RainMessage : std::uint8_t { Thunder };

// The group made under this key when the world is set up is the one KeepFalling plays on.
const std::string rainAudioGroupKey = "rain_world_event";
// Seconds between two bursts of drops, by the strength of the rain.
constexpr MinMax<float> rainEmitDelays[] = {{0.195f, 0.245f}, {0.115f, 0.145f}, {0.085f, 0.1f}};

const ParticleId rainParticle{"rain_overtime"};
const ContentId<BiomeContent> blizzardBiome{"snow"};
const Content<RainWorldEvent> rainEvent{"RainWorldEvent", 0, "rain"};

} // namespace

void RainWorldEvent::OnLoadPhaseOne() {
	_sounds = {SoundAssets::GetAudioClip("aud_rain"), SoundAssets::GetAudioClip("aud_blizzard"),
		SoundAssets::GetSoundGroup("rain_thunder")};
}

void RainWorldEvent::OnActiveWorldPostSceneInitialize(World &world) {
	world.Sound().CreateMultipleAudioGroup(rainAudioGroupKey, SoundType::Ambience);
}

void RainWorldEvent::OnActiveWorldMasterFixedUpdate(World &world) {
	// On average one step in 200000 starts a rain.
	if (IsGuest() || !world.Random().NextBool(200000))
		return;
	auto &rain = dynamic_cast<RainWorldEvent &>(*world.Events().ServerQueueCreateWorldEvent(id));
	// The default of 200 seconds becomes 200 to 1400.
	rain.duration += world.Random().NextFloat(0, 1200);
}

std::unique_ptr<WorldEvent> RainWorldEvent::CreateNewInstance() const {
	auto rain = CreateSameClass<RainWorldEvent>();
	// The sounds are loaded in OnLoadPhaseOne, so a new rain takes over the pointers of the
	// instance that makes it.
	rain->_sounds = _sounds;
	return rain;
}

void RainWorldEvent::OnNewWorldEventSetup() {
	World &world = World::Main();
	// Without a local player the drops start at the origin, and WorldEventDraw moves them once
	// there is one.
	const PlayerCharacter *player = world.Players().GetLocalPlayer();
	_particle =
		world.Particles().SpawnParticle<RainOvertimeParticle>(rainParticle, player ? player->GetPosition() : Vector2{});
	_particle->particleRotation = rotation;
	// Strength 0 cools by 3.5 and strength 2 by 10.5. The function reads `strength` when called,
	// so a later override counts at once. It holds `this`, so the subscription must not outlive
	// the rain.
	_cooling = world.Biomes().getAmbientTemperatureModifyAction.Listen(
		[this](float &temperature) { temperature -= (static_cast<float>(strength) + 1) * 3.5f; });
}

void RainWorldEvent::OnSameWorldEventOverride(WorldEvent &other) {
	const auto &second = dynamic_cast<const RainWorldEvent &>(other);
	// Times are not added: 100 seconds left and a second rain of 300 give 300.
	duration = std::max(duration, second.duration);
	thunderChance = std::max(thunderChance, second.thunderChance);
	rotation = second.rotation;
	strength = std::max(strength, second.strength);
}

void RainWorldEvent::WorldEventDraw(SpriteBatch &) {
	if (const PlayerCharacter *player = World::MainPlayer().GetLocalPlayer())
		_particle->position = player->GetPosition();
	_particle->particleRotation = rotation;
	// Strength may come from a save or a message, so it is checked before it serves as an index.
	// Outside 0 to 2, the particle keeps its last delay.
	if (strength >= 0 && strength < std::ssize(rainEmitDelays))
		_particle->particleEmitDelay = rainEmitDelays[strength];
}

void RainWorldEvent::WorldEventFixedUpdate() {
	World &world = World::Main();
	// Guests count down as well, but their rain goes on past zero until the server removes it.
	duration -= world.Time().fixedDeltaTime;
	KeepFalling(world);
	if (IsGuest())
		return;

	_runtimeThunderDelay -= world.Time().fixedDeltaTime;
	// The delay is tested first, so no random number is drawn while it runs. It goes on falling
	// below zero until thunder comes, and only then starts again.
	if (_runtimeThunderDelay <= 0 && world.Random().NextBool(thunderChance)) {
		_runtimeThunderDelay = thunderDelay;
		PlayThunder();
		Sync({ClientActions::SyncWorldEvent, id}).Announce(RainMessage::Thunder);
	}
	// Written this way round so that a duration that is not a number also ends the rain.
	if (!(duration > 0))
		world.Events().ServerRemoveWorldEvent(id);
}

// Called in every step, because drops and sound end some seconds after the last call.
void RainWorldEvent::KeepFalling(World &world) {
	// Asked anew in each step, so rain turns into a blizzard as soon as the player walks into the
	// snow.
	const bool isBlizzard = world.Biomes().GetLocalBiomeId() == blizzardBiome;
	_particle->particleEmitTime = _particle->lifetime = 10;
	_particle->particleSpriteOffset = isBlizzard ? 4 : 0;
	world.Sound().PlayOnMultipleGroup(rainAudioGroupKey, isBlizzard ? _sounds.blizzard : _sounds.rain, 1);
}

void RainWorldEvent::PlayThunder() const {
	World::MainSound().Play(_sounds.thunder->GetRandomizedId(), {}, SoundType::Ambience, 0);
}

void RainWorldEvent::OnWorldEventRemove() {
	// No new drops appear, but those in the air get five more seconds to fall.
	_particle->particleEmitTime = 0;
	_particle->lifetime = 5;
	_cooling = {};
}

void RainWorldEvent::ServerOnNewWorldEventWriteMessage(IDataContainer &message) {
	// ClientOnNewWorldEventReadMessage must read the same types in the same order. The thunder
	// values are left out because guests do not use them to decide on thunder.
	message.Write(duration, rotation, strength);
}

void RainWorldEvent::ClientOnNewWorldEventReadMessage(IDataContainer &message) {
	duration = message.ReadFloat();
	rotation = message.ReadFloat();
	strength = message.ReadInt();
}

void RainWorldEvent::ServerOnSameWorldEventWriteMessage(IDataContainer &message) {
	ServerOnNewWorldEventWriteMessage(message);
}

void RainWorldEvent::ClientOnSameWorldEventReadMessage(IDataContainer &message) {
	ClientOnNewWorldEventReadMessage(message);
}

void RainWorldEvent::ClientReadWorldEventMessage(IDataContainer &message) {
	if (message.Read<RainMessage>() == RainMessage::Thunder)
		PlayThunder();
}

bool RainWorldEvent::WorldEventSaving(std::shared_ptr<TagCompound> &saveCompound) {
	saveCompound = std::make_shared<TagCompound>();
	saveCompound->SetSerialize("duration", duration);
	saveCompound->SetSerialize("thunder_chance", thunderChance);
	saveCompound->SetSerialize("thunder_delay", thunderDelay);
	saveCompound->SetSerialize("runtime_thunder_delay", _runtimeThunderDelay);
	saveCompound->SetSerialize("rotation", rotation);
	saveCompound->SetSerialize("strength", strength);
	return true;
}

void RainWorldEvent::ReadWorldEventSave(const std::shared_ptr<TagCompound> &saveCompound) {
	// A missing save is read like an empty one, so both cases take the same path.
	const TagCompound nothing;
	const TagCompound &saved = saveCompound ? *saveCompound : nothing;
	duration = saved.GetDeserialize<float>("duration");
	// At least 1, since the value means one in this many steps.
	thunderChance = std::max(saved.GetDeserialize<std::int32_t>("thunder_chance", thunderChance), 1);
	thunderDelay = saved.GetDeserialize<float>("thunder_delay", thunderDelay);
	_runtimeThunderDelay = saved.GetDeserialize<float>("runtime_thunder_delay");
	rotation = saved.GetDeserialize<float>("rotation");
	strength = saved.GetDeserialize<std::int32_t>("strength");
}

} // namespace tolvaren
