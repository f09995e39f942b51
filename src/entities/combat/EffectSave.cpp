/*
 * Turns an effect into a plain record and back, and the record into a tag or a binary container.
 * Create fills either the effect's own tag or its spawn message, never both. Read rebuilds the
 * effect from everything but the spawn message, which EffectList::Restore applies afterwards.
 */
#include "entities/combat/EffectSave.h"

#include "io/Counted.h"
#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "model/actors/EffectContent.h"

namespace tolvaren {

namespace {

// The string keys are the stored format: both methods must use the same ones, and renaming one
// cuts off the saves that already hold it.
struct EffectSaveTagSerializer : TagValueSerializer<EffectSave, std::shared_ptr<TagCompound>> {
	std::shared_ptr<TagCompound> Serialize(const EffectSave &save) const override {
		auto tag = std::make_shared<TagCompound>();
		tag->SetSerialize("effect_id", save.effectId);
		tag->SetSerialize("effect_duration", save.effectDuration);
		tag->SetSerialize("effect_start_duration", save.effectStartDuration);
		tag->SetSerialize("effect_tag", save.effectTag);
		tag->SetSerialize("effect_current_caller", save.effectCurrentCaller);
		// The key is written only if there is a message; Deserialize takes its absence to mean
		// none.
		if (save.effectClientSpawnMessage) {
			const auto bytes = save.effectClientSpawnMessage->ToArraySegment();
			tag->SetSerialize("effect_client_spawn_message", std::vector(bytes.begin(), bytes.end()));
		}
		return tag;
	}
	EffectSave Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		EffectSave save;
		save.effectId = tag->GetDeserialize<std::uint16_t>("effect_id");
		save.effectDuration = tag->GetDeserialize<float>("effect_duration");
		save.effectStartDuration = tag->GetDeserialize<float>("effect_start_duration");
		save.effectTag = tag->GetDeserialize<std::shared_ptr<TagCompound>>("effect_tag", nullptr);
		save.effectCurrentCaller = tag->GetDeserialize<CallerWorld>("effect_current_caller");
		if (tag->ContainsTag("effect_client_spawn_message"))
			save.effectClientSpawnMessage = std::make_shared<DataContainer>(
				tag->GetDeserialize<std::vector<std::uint8_t>>("effect_client_spawn_message"));
		return save;
	}
};
const EffectSaveTagSerializer effectSaveTagSerializer;

} // namespace

EffectSave EffectSave::Create(Effect &effect, bool includeMessage) {
	EffectSave save{effect.id, effect.duration, effect.startDuration, effect.currentAdder, nullptr, nullptr};
	// The message comes from the hook that also announces a new effect, so the guest can read both
	// with ClientOnNewEffectReadMessage.
	if (includeMessage) {
		save.effectClientSpawnMessage = std::make_shared<DataContainer>();
		effect.ServerOnNewEffectWriteMessage(*save.effectClientSpawnMessage);
	} else
		save.effectTag = effect.EffectSaving();
	return save;
}

// The id must exist, which Restore checks first. ReadEffectSave runs last, when the times and the
// caller are set, and must accept a null tag, as a record with a spawn message has none.
std::shared_ptr<Effect> EffectSave::Read() const {
	std::shared_ptr<Effect> effect = EffectContent::CreateEffect(effectId);
	effect->startDuration = effectStartDuration;
	effect->duration = effectDuration;
	effect->currentAdder = effectCurrentCaller;
	effect->ReadEffectSave(effectTag);
	return effect;
}

// CreateFromContainer must read in this same order. The flag is written even without a message,
// because it tells the reader whether counted bytes follow.
void EffectSave::WriteContainer(IDataContainer &container) const {
	container.Write(effectId, effectDuration, effectStartDuration, effectCurrentCaller);
	TagSerializerIO::WriteOptionalTag(container, effectTag.get());
	container.Write(effectClientSpawnMessage != nullptr);
	if (effectClientSpawnMessage)
		WriteCounted(container, effectClientSpawnMessage->ToArraySegment());
}

EffectSave EffectSave::CreateFromContainer(IDataContainer &container) {
	EffectSave save;
	container.ReadInto(save.effectId, save.effectDuration, save.effectStartDuration, save.effectCurrentCaller);
	save.effectTag = TagSerializerIO::ReadOptionalTag(container);
	if (container.ReadBool())
		save.effectClientSpawnMessage = std::make_shared<DataContainer>(ReadCounted<std::uint8_t>(container));
	return save;
}

} // namespace tolvaren
