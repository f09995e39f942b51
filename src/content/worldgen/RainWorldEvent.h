#pragma once

#include "foundation/Types.h"
#include "model/world/WorldEvent.h"

namespace engine {
class AudioClip;
}

namespace tolvaren {

class RainOvertimeParticle;
class SoundGroup;

// Now and then it rains on the whole world, and all biomes get colder. Each device shows the rain around its own
// player, or a blizzard if that player is in the snow.
class RainWorldEvent : public WorldEvent {
public:
	float duration = 200;             // seconds left
	float rotation = -80;             // direction in which the drops fall
	std::int32_t strength = 2;        // 0 to 2
	std::int32_t thunderChance = 300; // after thunderDelay, one in this many steps brings thunder
	float thunderDelay = 5;           // minimum time between two thunders

	void OnLoadPhaseOne() override;
	void OnActiveWorldPostSceneInitialize(World &world) override;
	void OnActiveWorldMasterFixedUpdate(World &world) override;
	std::unique_ptr<WorldEvent> CreateNewInstance() const override;

	void OnNewWorldEventSetup() override;
	void OnSameWorldEventOverride(WorldEvent &other) override;
	void WorldEventDraw(SpriteBatch &batch) override;
	void WorldEventFixedUpdate() override;
	void OnWorldEventRemove() override;

	void ServerOnNewWorldEventWriteMessage(IDataContainer &message) override;
	void ClientOnNewWorldEventReadMessage(IDataContainer &message) override;
	void ServerOnSameWorldEventWriteMessage(IDataContainer &message) override;
	void ClientOnSameWorldEventReadMessage(IDataContainer &message) override;
	void ClientReadWorldEventMessage(IDataContainer &message) override;

	bool WorldEventSaving(std::shared_ptr<TagCompound> &saveCompound) override;
	void ReadWorldEventSave(const std::shared_ptr<TagCompound> &saveCompound) override;

private:
	struct Sounds {
		engine::AudioClip *rain = nullptr;
		engine::AudioClip *blizzard = nullptr;
		const SoundGroup *thunder = nullptr;
	};

	void KeepFalling(World &world);
	void PlayThunder() const;

	Sounds _sounds;
	float _runtimeThunderDelay = thunderDelay;
	std::shared_ptr<RainOvertimeParticle> _particle;
	Subscription _cooling;
};

} // namespace tolvaren
