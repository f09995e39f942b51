/*
 * Passes a world's requests for sound on to a SoundSources, which exists only from
 * OnWorldSceneInitialize on; until then the Play overloads return false and the other methods have
 * no effect. The overloads that take a group draw one id from it and go on to the overload that
 * takes an id. Only the path without a key measures the distance to the camera.
 */
#include "world/view/WorldSoundPlayer.h"

#include "audio/SoundGroup.h"
#include "audio/SoundSources.h"
#include "foundation/SceneTemplate.h"
#include "model/tiles/FloorContent.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

constexpr const char *worldAudioPath = "Audio/Prefabs/go_world_audio";
// LoadTemplate below asks for the same path, so both use the one constant.
const SceneTemplate worldAudio{worldAudioPath, SoundSources::BuildAudioSource};

} // namespace

WorldSoundPlayer::WorldSoundPlayer(World &world) : _world(world) {}

// Defined here because the header only declares SoundSources, and unique_ptr needs the complete
// type to delete it.
WorldSoundPlayer::~WorldSoundPlayer() = default;

void WorldSoundPlayer::OnWorldSceneInitialize() {
	_sources = std::make_unique<SoundSources>(*engine::Scenes::LoadTemplate(worldAudioPath));
}

void WorldSoundPlayer::Update() {
	if (_sources)
		_sources->Update(_world.Time().internalDeltaTime);
}

bool WorldSoundPlayer::Play(const SoundGroup *group, Vector2 position, SoundType type) {
	return _sources && group && Play(group->GetRandomizedId(), position, type, 1);
}

// With a spatialBlend of 1, a sound 31 tiles away is refused; with 0.1 or less it is passed on
// from any distance.
bool WorldSoundPlayer::Play(const std::string &id, Vector2 position, SoundType type, float spatialBlend) {
	// Distant sounds must not use up the sources.
	if (!_sources || (spatialBlend > 0.1f && Distance(position, _world.cameraPosition.Plane()) > hearingDistance))
		return false;
	return _sources->Play({id, type, position, spatialBlend});
}

bool WorldSoundPlayer::Play(const std::string &key, const SoundGroup *group, Vector2 position, SoundType type) {
	return _sources && group && Play(key, group->GetRandomizedId(), position, type, 1);
}

bool WorldSoundPlayer::Play(
	const std::string &key, const std::string &id, Vector2 position, SoundType type, float spatialBlend) {
	return _sources && _sources->Play({id, type, position, spatialBlend}, key);
}

void WorldSoundPlayer::PlayStepSound(Vector2 worldPosition, float yOffset) {
	// yOffset only chooses the cell whose floor is looked up; the sound itself comes from the
	// unshifted position.
	const Vector2Int cell = World::GetWorldPositionIndex(worldPosition + Vector2{0, yOffset});
	const std::uint16_t floor = _world.GetTileID(cell.x, cell.y, WorldTilemap::FLOOR_INDEX);
	Play(FloorContent::GetFloorTile(floor).stepSound, worldPosition);
}

void WorldSoundPlayer::CreateMultipleAudioGroup(const std::string &key, SoundType type) {
	if (_sources)
		_sources->CreateMultipleAudioGroup(key, type);
}

void WorldSoundPlayer::PlayOnMultipleGroup(const std::string &key, engine::AudioClip *clip, float timeDelay) {
	if (_sources)
		_sources->PlayOnMultipleGroup(key, clip, timeDelay);
}

} // namespace tolvaren
