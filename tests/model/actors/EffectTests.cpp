/*
 * Checks how a running effect merges with a new one of its kind, how an effect survives being
 * saved or packed for a client, and how inflicted effects are told as text. LoadEffects fills the
 * catalogue first, because the cases then create effects by the id 1 or the name "poison".
 * PoisonEffect adds one field of its own, strength, which shows whether a subclass's state came
 * through.
 */
#include "entities/combat/EffectSave.h"
#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "model/TranslationContainer.h"
#include "model/actors/EffectContent.h"

#include "tests/model/TestCatalogue.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

struct PoisonEffect : Named<Effect> {
	std::int32_t strength = 1;

	PoisonEffect() : Named(1, "poison") { duration = 10; }
	std::shared_ptr<TagCompound> EffectSaving() override {
		auto tag = std::make_shared<TagCompound>();
		tag->SetSerialize("strength", strength);
		return tag;
	}
	void ReadEffectSave(const std::shared_ptr<TagCompound> &tag) override {
		// The -1 stands for a read without a tag, so a lost tag cannot pass for a saved strength.
		strength = tag ? tag->GetDeserialize<std::int32_t>("strength") : -1;
	}
	void ServerOnNewEffectWriteMessage(IDataContainer &message) override { message.WriteInt(strength); }
};

void LoadEffects() {
	static const PrivateContent<Effect> none("NoEffect", 0, "none");
	static const PrivateContent<PoisonEffect> poison("PoisonEffect", 1, "poison");
	LoadTestCatalogue({&none, &poison});
}

} // namespace

TEST_CASE("effects: the longer one of two counts") {
	LoadEffects();
	const std::shared_ptr<Effect> running = EffectContent::CreateEffect(1);
	CHECK(running->duration == 10);
	CHECK(running->startDuration == 0);
	// With 3 left and 10 added the new duration wins; with 12 left and 10 added the old one stays.
	// The start duration follows the result, and the caller is taken from the newcomer even when
	// its duration loses.
	for (const auto &[left, added, after] : {std::array{3.f, 10.f, 10.f}, {12.f, 10.f, 12.f}}) {
		running->duration = left;
		const std::shared_ptr<Effect> again = EffectContent::CreateEffect(EffectInflicts{"poison", added});
		again->currentAdder.callerId = 5;
		running->OnSameEffectOverride(*again);
		CHECK(running->duration == after);
		CHECK(running->startDuration == after);
		CHECK(running->currentAdder.callerId == 5);
	}

	TagCompound update;
	update.SetSerialize("duration", 4.f);
	// The tag holds a duration alone, so the start duration keeps the 12 of the last row above.
	running->OnEffectDataUpdate(update);
	CHECK(running->duration == 4);
	CHECK(running->startDuration == 12);
	CHECK(running->currentAdder.callerId == 5);
}

TEST_CASE("effects: saved with their own state, and sent with what new ones tell") {
	LoadEffects();
	PoisonEffect poison;
	poison.duration = 4;
	poison.startDuration = 8;
	poison.strength = 3;
	const auto restored = [](const EffectSave &save) {
		return TagSerializerIO::Deserialize<EffectSave>(TagSerializerIO::Serialize(save));
	};

	const std::shared_ptr<Effect> loaded = restored(EffectSave::Create(poison, false)).Read();
	CHECK(loaded->duration == 4);
	CHECK(loaded->startDuration == 8);
	CHECK(dynamic_cast<PoisonEffect &>(*loaded).strength == 3);

	DataContainer bytes;
	EffectSave::Create(poison, true).WriteContainer(bytes);
	bytes.SeekBegin();
	// Packed with true, the effect carries its spawn message instead of a tag, and that message
	// must also survive the extra round trip.
	const EffectSave received = restored(EffectSave::CreateFromContainer(bytes));
	CHECK(received.effectTag == nullptr);
	received.effectClientSpawnMessage->SeekBegin();
	CHECK(received.effectClientSpawnMessage->ReadInt() == 3);
}

TEST_CASE("effects: what a weapon inflicts is told in one line") {
	LoadEffects();
	CHECK_FALSE(EffectInflicts::CreateEffectInflictsDesc({}).has_value());
	const std::string inflicts = TranslationContainer::GetTranslation("tolvaren:item#variable.effect_inflicts");
	const std::string poison = EffectContent::GetEffect(1).GetDisplayName();
	// The same effect inflicted twice is listed twice, not merged.
	CHECK(EffectInflicts::CreateEffectInflictsDesc({{"poison", 2}, {"poison", 3}}) ==
		inflicts + " " + poison + ", " + poison);
}
