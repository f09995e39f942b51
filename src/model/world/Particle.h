#pragma once

#include "foundation/Types.h"
#include "model/AssetContent.h"

namespace tolvaren {

class BatchTextureAtlas;
class SpriteBatch;

// Something small that only looks good: sparks, leaves, rain. It exists on the device that shows it
// and never travels.
class Particle : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Particles";

	std::int32_t worldId = 0; // of this instance
	Vector2 position;
	const BatchTextureAtlas *texture = nullptr;

	virtual void OnSpawn() {}
	virtual void Draw(SpriteBatch &) {}
	virtual void OnDestroy() {}

	// One that flies; it gets the texture, the rest is set by its constructor.
	virtual std::unique_ptr<Particle> CreateNewInstance(std::int32_t worldId, Vector2 position) const;
};

} // namespace tolvaren
