#pragma once

#include "entities/combat/EffectSave.h"
#include "entities/combat/IEffectUser.h"

#include <memory>
#include <span>
#include <vector>

namespace tolvaren {

class CoreStats;
class SpriteBatch;
struct EffectInflicts;

// The effects on one creature or player: at most one of each kind, in the order in which they came. The host changes
// them and announces it; a guest follows through Receive.
class EffectList {
public:
	// `user` and `holder` must be the same creature or player.
	EffectList(IEffectUser &user, const Actor &holder) : _user(user), _holder(holder) {}

	// If an effect of the same kind is running, it continues instead, and is returned. Returns none when the holder
	// takes no effects.
	Effect *AddEffect(std::shared_ptr<Effect> effect, const CallerWorld &caller);
	void Inflict(std::span<const EffectInflicts> inflicts, const CallerWorld &caller);
	// Both return false if the effect is not running. FixedUpdate removes an ended effect.
	bool UpdateEffect(std::uint16_t effectId, const TagCompound &updateData);
	bool EndEffect(std::uint16_t effectId);
	// Throws if the effect is not running, as GetEffect does.
	void ServerRemoveEffect(std::uint16_t effectId);
	void ServerClearEffect();

	bool HasEffect(std::uint16_t effectId) const { return TryGetEffect(effectId) != nullptr; }
	Effect *TryGetEffect(std::uint16_t effectId) const;
	Effect &GetEffect(std::uint16_t effectId) const;
	const std::vector<std::shared_ptr<Effect>> &All() const { return _effects; }

	// Only the host removes ended effects.
	void FixedUpdate(float seconds);
	void Draw(SpriteBatch &batch);
	void ApplyTo(CoreStats &stats) const;

	// On a guest: reads the rest of a message of that kind.
	void Receive(EffectMessage kind, IDataContainer &message);

	// The effects as a save stores them or, with `includeMessage`, as the PlayerInfo for a guest does.
	std::vector<EffectSave> Save(bool includeMessage) const;
	// Restore and ReadData only put effects back. PostSpawn starts them, once the holder is in the world.
	void Restore(std::span<const EffectSave> saves);
	void WriteData(IDataContainer &message) const;
	void ReadData(IDataContainer &message);
	void PostSpawn();
	// Drops all effects, but calls no hooks and sends no messages.
	void Forget() { _effects.clear(); }

private:
	Effect &Put(std::shared_ptr<Effect> effect);
	void Start(Effect &effect);
	void Remove(std::uint16_t effectId);

	IEffectUser &_user;
	const Actor &_holder;
	std::vector<std::shared_ptr<Effect>> _effects;
};

} // namespace tolvaren
