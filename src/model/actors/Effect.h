#pragma once

#include "model/AssetContent.h"
#include "model/actors/CallerWorld.h"

namespace engine {
class Texture;
}

namespace tolvaren {

class CoreStats;
class IDataContainer;
class SpriteBatch;

// Something that lasts on a creature or player: fire, hunger, a blessing. The definition is cloned for each holder, who
// has at most one effect of each kind and counts its time down.
class Effect : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Effects";

	float startDuration = 0;  // the duration when it last started or was renewed
	float duration = 0;       // seconds left; infinity: until it is removed
	CallerWorld owner;        // the holder
	CallerWorld currentAdder; // who caused it last
	engine::Texture *displayTexture = nullptr;

	virtual void OnNewEffectSetup() {}
	virtual void OnEffectRemove() {}
	virtual void EffectDraw(SpriteBatch &) {} // called only for players
	virtual void EffectFixedUpdate() {}
	virtual void EffectUserStats(CoreStats &) const {} // called each time the holder's stats are rebuilt

	// Called on the host when the holder gets the same effect again: this one goes on, the new one is dropped.
	virtual void OnSameEffectOverride(Effect &effect);

	// Each Write adds data to a message of the host, which the Read below it reads on a guest.
	virtual void ServerOnNewEffectWriteMessage(IDataContainer &) {}
	virtual void ClientOnNewEffectReadMessage(IDataContainer &) {}
	virtual void ServerOnSameEffectWriteMessage(IDataContainer &) {}
	virtual void ClientOnSameEffectReadMessage(IDataContainer &) {}
	virtual void OnEffectDataUpdate(const TagCompound &tagCompound);
	virtual void ServerWriteEffectDataUpdate(IDataContainer &message);
	virtual void ClientReadEffectDataUpdate(IDataContainer &message);
	// Read the effect's own messages on a guest. If the effect has ended there, a message for the first function
	// throws, and one for the second is dropped.
	virtual void ClientReadEffectMessage(IDataContainer &) {}
	virtual void ClientReadEffectOtherMessage(IDataContainer &) {}

	// What the effect itself keeps in saves. On a guest, ReadEffectSave gets null.
	virtual std::shared_ptr<TagCompound> EffectSaving() { return nullptr; }
	virtual void ReadEffectSave(const std::shared_ptr<TagCompound> &) {}

	virtual std::shared_ptr<Effect> CreateNewInstance() const;
};

} // namespace tolvaren
