/*
 * Keeps the effects of one holder and mirrors their changes to the guests. AddEffect, UpdateEffect
 * and ServerRemoveEffect alter the list and then announce the result through the holder's
 * EffectSync; Receive reads those messages on a guest. Put inserts an effect, and Start gives it
 * its owner and runs its setup. They are separate so that restored effects can wait for PostSpawn.
 */
#include "entities/combat/EffectList.h"

#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "model/actors/EffectContent.h"
#include "net/Sync.h"

#include <algorithm>

namespace tolvaren {

Effect *EffectList::AddEffect(std::shared_ptr<Effect> effect, const CallerWorld &caller) {
	if (!_user.CanTakeEffects())
		return nullptr;
	_user.SetNeedStatsRefreshed();
	effect->currentAdder = caller;

	// The running effect takes in the new one, which is not added to the list. The message is
	// written after that, so it carries the resulting times and caller.
	if (Effect *running = TryGetEffect(effect->id)) {
		running->OnSameEffectOverride(*effect);
		_user.EffectSync(EffectMessage::SameEffectSync)
			.Announce(running->id, running->startDuration, running->duration, running->currentAdder,
				[=](IDataContainer &message) { running->ServerOnSameEffectWriteMessage(message); });
		return running;
	}

	effect->startDuration = effect->duration;
	// Put gets a copy of the pointer, because the effect is still needed below.
	Start(Put(effect));
	// Announced after Start, so that a duration changed by the setup is the one that guests
	// receive.
	_user.EffectSync(EffectMessage::NewEffect)
		.Announce(effect->id, effect->duration, caller,
			[&](IDataContainer &message) { effect->ServerOnNewEffectWriteMessage(message); });
	return effect.get();
}

void EffectList::Inflict(std::span<const EffectInflicts> inflicts, const CallerWorld &caller) {
	for (const EffectInflicts &inflict : inflicts)
		AddEffect(EffectContent::CreateEffect(inflict), caller);
}

bool EffectList::UpdateEffect(std::uint16_t effectId, const TagCompound &updateData) {
	Effect *effect = TryGetEffect(effectId);
	if (!effect)
		return false;
	effect->OnEffectDataUpdate(updateData);
	// Sends what the effect writes about itself after the update, not the update data as it came.
	_user.EffectSync(EffectMessage::EffectDataUpdate).Announce(effectId, [=](IDataContainer &message) {
		effect->ServerWriteEffectDataUpdate(message);
	});
	return true;
}

bool EffectList::EndEffect(std::uint16_t effectId) {
	if (!HasEffect(effectId))
		return false;
	// Ending is an ordinary update with zero times. The effect stays in the list until FixedUpdate
	// on the host finds no time left.
	TagCompound noTime;
	noTime.SetSerialize("start_duration", 0.f);
	noTime.SetSerialize("duration", 0.f);
	return UpdateEffect(effectId, noTime);
}

void EffectList::ServerRemoveEffect(std::uint16_t effectId) {
	Remove(effectId);
	_user.SetNeedStatsRefreshed();
	_user.EffectSync(EffectMessage::RemoveEffect).Announce(effectId);
}

void EffectList::ServerClearEffect() {
	// Takes the front anew each time, because every removal shortens the list and its hook may
	// change it too.
	while (!_effects.empty())
		ServerRemoveEffect(_effects.front()->id);
}

Effect *EffectList::TryGetEffect(std::uint16_t effectId) const {
	for (const std::shared_ptr<Effect> &effect : _effects)
		if (effect->id == effectId)
			return effect.get();
	return nullptr;
}

Effect &EffectList::GetEffect(std::uint16_t effectId) const {
	if (Effect *effect = TryGetEffect(effectId))
		return *effect;
	throw Error("The effect " + std::to_string(effectId) + " is not active!");
}

void EffectList::FixedUpdate(float seconds) {
	// Loops by index, and keeps each effect alive, so that a running effect may change the list.
	for (std::size_t i = 0; i < _effects.size(); i++) {
		const std::shared_ptr<Effect> effect = _effects[i];
		effect->EffectFixedUpdate();
		effect->duration -= seconds;
	}
	if (IsGuest())
		return;
	// The index stays after a removal, because the next effect has moved into its place. With
	// durations of 0 and 3, the first goes, and index 0 then holds the 3.
	for (std::size_t i = 0; i < _effects.size();)
		if (_effects[i]->duration > 0)
			i++;
		else
			ServerRemoveEffect(_effects[i]->id);
}

void EffectList::Draw(SpriteBatch &batch) {
	for (const std::shared_ptr<Effect> &effect : _effects)
		effect->EffectDraw(batch);
}

void EffectList::ApplyTo(CoreStats &stats) const {
	for (const std::shared_ptr<Effect> &effect : _effects)
		effect->EffectUserStats(stats);
}

// Only SyncOtherEffect tolerates an effect that is not running. NewEffect is the reverse case: Put
// throws if the effect is already there.
void EffectList::Receive(EffectMessage kind, IDataContainer &message) {
	const auto effectId = message.Read<std::uint16_t>();
	switch (kind) {
	case EffectMessage::NewEffect: {
		Effect &effect = Put(EffectContent::CreateEffect(effectId));
		// The order matches what AddEffect writes: duration, caller, then the effect's own data.
		// Start comes last, so the setup sees all of it.
		message.ReadInto(effect.duration, effect.currentAdder);
		effect.startDuration = effect.duration;
		effect.ClientOnNewEffectReadMessage(message);
		return Start(effect);
	}
	case EffectMessage::SameEffectSync: {
		Effect &effect = GetEffect(effectId);
		message.ReadInto(effect.startDuration, effect.duration, effect.currentAdder);
		return effect.ClientOnSameEffectReadMessage(message);
	}
	case EffectMessage::SyncEffect:
		return GetEffect(effectId).ClientReadEffectMessage(message);
	case EffectMessage::SyncOtherEffect:
		if (Effect *effect = TryGetEffect(effectId))
			effect->ClientReadEffectOtherMessage(message);
		return;
	case EffectMessage::RemoveEffect:
		return Remove(effectId);
	case EffectMessage::EffectDataUpdate:
		return GetEffect(effectId).ClientReadEffectDataUpdate(message);
	}
}

std::vector<EffectSave> EffectList::Save(bool includeMessage) const {
	std::vector<EffectSave> saves;
	for (const std::shared_ptr<Effect> &effect : _effects)
		saves.push_back(EffectSave::Create(*effect, includeMessage));
	return saves;
}

void EffectList::Restore(std::span<const EffectSave> saves) {
	for (const EffectSave &save : saves) {
		// An unknown or repeated effect would throw, which would close the world whenever the holder spawns.
		if (!EffectContent::Exists(save.effectId) || HasEffect(save.effectId))
			continue;
		Effect &effect = Put(save.Read());
		if (save.effectClientSpawnMessage) {
			// Reads from a copy, so that the position of the save's own message does not move.
			DataContainer message = *save.effectClientSpawnMessage;
			message.SeekBegin();
			effect.ClientOnNewEffectReadMessage(message);
		}
	}
}

void EffectList::WriteData(IDataContainer &message) const {
	message.Write(static_cast<std::int32_t>(_effects.size()));
	for (const std::shared_ptr<Effect> &effect : _effects) {
		message.Write(effect->id, effect->duration);
		effect->ServerOnNewEffectWriteMessage(message);
	}
}

void EffectList::ReadData(IDataContainer &message) {
	for (std::int32_t left = message.ReadCount(); left > 0; left--) {
		Effect &effect = Put(EffectContent::CreateEffect(message.ReadUShort()));
		// Only the time left is sent, so it also becomes the start: an effect of 10 seconds with 4
		// left starts at 4 here.
		effect.startDuration = effect.duration = message.ReadFloat();
		effect.ClientOnNewEffectReadMessage(message);
	}
}

void EffectList::PostSpawn() {
	// A setup hook must not add or remove effects here, since that would invalidate the running
	// loop.
	for (const std::shared_ptr<Effect> &effect : _effects)
		Start(*effect);
}

// Keeps the rule of one effect per kind. The reference outlasts growth of the list, which holds
// pointers and not the effects themselves.
Effect &EffectList::Put(std::shared_ptr<Effect> effect) {
	if (HasEffect(effect->id))
		throw Error("The effect " + effect->idName + " is already active!");
	return *_effects.emplace_back(std::move(effect));
}

void EffectList::Start(Effect &effect) {
	effect.owner = CallerWorld::Create(_holder);
	effect.OnNewEffectSetup();
}

void EffectList::Remove(std::uint16_t effectId) {
	// The hook runs while the effect is still listed. The erasure then searches by id, since the
	// hook may have moved entries.
	GetEffect(effectId).OnEffectRemove();
	std::erase_if(_effects, [=](const std::shared_ptr<Effect> &effect) { return effect->id == effectId; });
}

} // namespace tolvaren
