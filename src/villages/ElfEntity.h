#pragma once

#include "components/EntityUserInterfaceNode.h"
#include "entities/combat/CombatEntity.h"
#include "villages/ElfTiers.h"

#include <array>

namespace tolvaren {

class MovingCombatDrawerCombatAI;

enum class ElfGender : std::uint8_t { Male, Female };

// A villager. It flees from monsters, goes home at night, and talks and trades with whoever taps it. Its name, job,
// sayings and offers are in its node (see EntityUserInterfaceWorldComponent), which guests have too.
class ElfEntity : public CombatEntity, public IInteractableEntity {
public:
	explicit ElfEntity(const Values &values);

	// Call it once, right after queueing a new elf.
	void SetElfProperties(ElfGender gender, ElfEntityJob job);
	// ElfEntityJob::None while it has no node.
	ElfEntityJob GetJob() const;

	Title MasterGetInterfaceTitle(const EntityUserInterfaceNode &node) const override;
	std::int32_t ServerMasterChooseDialog(
		const EntityUserInterfaceNode &node, std::optional<std::int32_t> current) const override;
	void ServerMasterOnOpenInteraction(EntityUserInterfaceNode &node) const override;
	void MasterOnPersistentEntityRemoved(const Guid &guid) const override;

	void OnLoadPhaseOne() override;
	void OnPreClientSpawn(IDataContainer &message) override;
	void OnSpawn() override;
	void OnServerSpawnWriteMessage(IDataContainer &message) override;
	void PostSpawn() override;
	void Draw(SpriteBatch &batch) override;
	void OnSavingEntity(TagCompound &data) override;
	void OnReadingSaveEntity(const TagCompound &data) override;

protected:
	void OnNewInstanceAddCombatAI() override;
	bool OpenInterface(PlayerCharacter &player) override;
	void CloseInterface() override;

private:
	struct Pictures {
		const BatchTextureAtlas *figure = nullptr;
		const BatchTextureAtlas *portraits = nullptr;
	};

	const Pictures &PicturesOf(ElfGender gender) const { return _pictures[gender == ElfGender::Female]; }
	void DrawName(std::int32_t choices);
	void EnsureNode();

	std::array<Pictures, 2> _pictures; // male, female; only the definition has them
	MovingCombatDrawerCombatAI *_drawer = nullptr;

	// Saved with the elf itself, so that a lost node can be made anew.
	ElfGender _gender = ElfGender::Male;
	std::string _name; // a key of the translations
	ElfEntityJob _job = ElfEntityJob::None;
	std::shared_ptr<TagCompound> _jobData;
};

} // namespace tolvaren
