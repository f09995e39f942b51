/*
 * Implements a villager whose data live in two places. The elf's own fields are saved with it and
 * serve to build its interface node; the title, the choice of dialog and the tiers then read the
 * node instead. EnsureNode links the two: it runs from SetElfProperties and from PostSpawn and
 * does nothing when the node exists. Guests get the gender with the spawn message and the job
 * through the node.
 */
#include "villages/ElfEntity.h"

#include "ai/TargetedMeleeDamageCombatControllerEntityAI.h"
#include "components/EntityUserInterfaceWorldComponent.h"
#include "content/creatures/Assemblies.h"
#include "foundation/Format.h"
#include "io/IDataContainer.h"
#include "io/TagCompound.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "model/TranslationContainer.h"
#include "model/actors/EntityContent.h"
#include "net/NetworkMode.h"
#include "render/PictureAssets.h"
#include "villages/VillageTargeterCombatControllerEntityAI.h"
#include "world/World.h"

namespace tolvaren {

namespace {

constexpr std::int32_t elfNames = 30; // for each gender
// A job's frames start at its value times this, so a job with value 2 starts at 10.
constexpr std::int32_t framesOfJob = 5;

EntityUserInterfaceWorldComponent &Interfaces() {
	return World::Main().GetComponent<EntityUserInterfaceWorldComponent>();
}

ElfEntityJob JobIn(const TagCompound &data) {
	const auto job = static_cast<ElfEntityJob>(data.GetDeserialize<std::uint8_t>("job"));
	// A byte beyond Hunter counts as None.
	return job <= ElfEntityJob::Hunter ? job : ElfEntityJob::None;
}

// The value isn't checked here; PicturesOf shows anything but Female as male.
ElfGender GenderIn(const TagCompound &data) {
	return static_cast<ElfGender>(data.GetDeserialize<std::uint8_t>("gender"));
}

const Content<ElfEntity> elfEntity{"ElfEntity", 41, "elf",
	{.health = 45,
		.speed = 2,
		.family = FamilyId::protector,
		.persistType = PersistentEntityType::Chunk,
		.autoDespawn = false,
		.picture = "s_male_elf_entity"}};

} // namespace

// Starts with an empty compound, so that a new elf has job data to save and to put into its node.
ElfEntity::ElfEntity(const Values &values) : CombatEntity(values), _jobData(std::make_shared<TagCompound>()) {
	_isInteractable = true;
}

void ElfEntity::OnLoadPhaseOne() {
	CombatEntity::OnLoadPhaseOne();
	const auto load = [](std::string_view gender) {
		const auto atlas = [gender](const char *folder, const char *kind) {
			return &PictureAssets::LoadTextureAtlas(
				Format("{0}s_{1}_elf_{2}", folder, gender, kind), Assets::pixelScaleSize);
		};
		return Pictures{atlas(Assets::entityAssetResourceDirectory, "entity"),
			atlas(Assets::entityChildAssetResourceDirectory, "ui")};
	};
	// The order must match PicturesOf, which takes 0 for male and 1 for female.
	_pictures = {load("male"), load("female")};
}

void ElfEntity::OnNewInstanceAddCombatAI() {
	const auto walker = std::make_shared<TagCompound>();
	walker->SetSerialize("can_open_door", true);
	auto &targeter = AddAI<VillageTargeterCombatControllerEntityAI>();
	targeter.fleeingFamily = {FamilyId::beast};
	targeter.pathfindingData = walker;
	AddAI<TargetedMovingCombatControllerEntityAI>(Gait{.usesDoors = true});
	// Never strikes, because an elf hunts nobody.
	AddAI<TargetedMeleeDamageCombatControllerEntityAI>(Attack{.damage = 20});
	_drawer = &AddAI<MovingCombatDrawerCombatAI>(assembly::biped);
}

// ---- Who it is

void ElfEntity::SetElfProperties(ElfGender gender, ElfEntityJob job) {
	// The gender comes first because DrawName builds the key from it, and the name comes before
	// EnsureNode, which copies it into the node.
	_gender = gender;
	_job = job;
	DrawName(elfNames);
	EnsureNode();
}

void ElfEntity::DrawName(std::int32_t choices) {
	// The upper end is exclusive: with 30 choices a female elf gets a key from
	// tolvaren:elfName.female#0 to #29.
	_name = Format("tolvaren:elfName.{0}#{1}", _gender == ElfGender::Female ? "female" : "male",
		World::Main().Random().NextInt(0, choices));
}

void ElfEntity::EnsureNode() {
	// Guests don't make nodes, and an elf without a job gets none. A node that exists is kept,
	// together with its offers and sayings.
	if (IsGuest() || _job == ElfEntityJob::None || Interfaces().TryGetInterfaceNode(persistGuid))
		return;
	// Reached when neither SetElfProperties nor a save has given the elf a name.
	if (_name.empty())
		DrawName(10);
	EntityUserInterfaceNode &node = Interfaces().ServerCreateEntityInterface(persistGuid, id);
	TagCompound &data = *node.aditionalData;
	data.SetSerialize("job", static_cast<std::uint8_t>(_job));
	data.SetSerialize("data", _jobData);
	// GrantElfTiers reads this list, so it has to be there, though empty, before the call below.
	data.SetSerialize("tier", std::vector<std::string>());
	data.SetSerialize("gender", static_cast<std::uint8_t>(_gender));
	data.SetSerialize("name", _name);
	GrantElfTiers(World::Main(), node, _job); // also sends the data to the guests
}

// Reads the node and not _job, because the spawn message doesn't carry the job to guests.
ElfEntityJob ElfEntity::GetJob() const {
	const EntityUserInterfaceNode *node = Interfaces().TryGetInterfaceNode(persistGuid);
	return node ? JobIn(*node->aditionalData) : ElfEntityJob::None;
}

// ---- Its life

void ElfEntity::OnServerSpawnWriteMessage(IDataContainer &message) {
	CombatEntity::OnServerSpawnWriteMessage(message);
	// OnPreClientSpawn has to read in the same order: first the base class's part, then the
	// gender.
	message.Write(_gender);
}

void ElfEntity::OnPreClientSpawn(IDataContainer &message) {
	CombatEntity::OnPreClientSpawn(message);
	message.ReadInto(_gender);
}

void ElfEntity::OnSpawn() {
	CombatEntity::OnSpawn();
	// Taken from the definition registered under this id, since this elf's own _pictures are
	// empty.
	texture = static_cast<const ElfEntity &>(EntityContent::GetEntity(id)).PicturesOf(_gender).figure;
}

void ElfEntity::PostSpawn() {
	CombatEntity::PostSpawn();
	// Makes the node anew for an elf that was loaded from a save but whose node is lost.
	EnsureNode();
}

void ElfEntity::Draw(SpriteBatch &batch) {
	// Asks until the job is known: a guest may get the elf's node after the elf. A job never changes.
	if (_drawer->drawingIndexOffset == 0)
		_drawer->drawingIndexOffset = static_cast<std::int32_t>(GetJob()) * framesOfJob;
	CombatEntity::Draw(batch);
}

void ElfEntity::MasterOnPersistentEntityRemoved(const Guid &guid) const {
	Interfaces().ServerRemoveEntityInterface(guid);
}

// The keys must match those in OnReadingSaveEntity; renaming one would cut off the value in
// existing saves.
void ElfEntity::OnSavingEntity(TagCompound &data) {
	CombatEntity::OnSavingEntity(data);
	data.SetSerialize("gender", static_cast<std::uint8_t>(_gender));
	data.SetSerialize("name", _name);
	data.SetSerialize("job", static_cast<std::uint8_t>(_job));
	data.SetSerialize("job_tag_compound", _jobData);
}

void ElfEntity::OnReadingSaveEntity(const TagCompound &data) {
	CombatEntity::OnReadingSaveEntity(data);
	_gender = GenderIn(data);
	_name = data.GetDeserialize<std::string>("name");
	_job = JobIn(data);
	_jobData = data.GetDeserialize<std::shared_ptr<TagCompound>>("job_tag_compound");
}

// ---- Talking to it

bool ElfEntity::OpenInterface(PlayerCharacter &player) {
	return Interfaces().ServerOpenInterface(player, persistGuid);
}

void ElfEntity::CloseInterface() {
	Interfaces().ServerCloseInterface(persistGuid, true);
}

IInteractableEntity::Title ElfEntity::MasterGetInterfaceTitle(const EntityUserInterfaceNode &node) const {
	// Has to run on the definition, which has the pictures. Name, gender and job therefore come
	// from the node and not from the fields.
	const TagCompound &data = *node.aditionalData;
	return {TranslationContainer::GetTranslation(data.GetDeserialize<std::string>("name")),
		PicturesOf(GenderIn(data)).portraits, static_cast<std::int32_t>(JobIn(data))};
}

std::int32_t ElfEntity::ServerMasterChooseDialog(
	const EntityUserInterfaceNode &node, std::optional<std::int32_t> current) const {
	std::vector<std::int32_t> sayings;
	// Leaves out the current saying so that it isn't repeated at once: of sayings 0 to 3 with 2
	// current, the draw is among 0, 1 and 3. An empty current equals no index, so nothing is left
	// out then. If no saying remains, the result is 0.
	for (std::int32_t index = 0; index < std::ssize(node.entityInteractions); index++)
		if (index != current && node.entityInteractions[index].type.starts_with("wisdom_"))
			sayings.push_back(index);
	return sayings.empty() ? 0 : sayings[World::Main().Random().NextInt(0, static_cast<int>(sayings.size()))];
}

// A boss may have been defeated since the last talk, which adds a tier.
void ElfEntity::ServerMasterOnOpenInteraction(EntityUserInterfaceNode &node) const {
	// The job comes from the node for the same reason as in MasterGetInterfaceTitle.
	GrantElfTiers(World::Main(), node, JobIn(*node.aditionalData));
}

} // namespace tolvaren
