#pragma once

#include "foundation/Types.h"
#include "model/AssetContent.h"

namespace tolvaren {

class BatchTextureAtlas;
class SpriteBatch;

// Something small for show, such as sparks or rain. It exists only on the device that shows it.
class Particle : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Particles";

	Vector2 position;
	const BatchTextureAtlas *texture = nullptr;

	virtual void OnSpawn() {}
	virtual void Draw(SpriteBatch &) {}

	void Destroy() { _isDestroyed = true; }
	bool IsDestroyed() const { return _isDestroyed; }

	// A particle of the same class, with the same texture (see CreateSameClass).
	std::unique_ptr<Particle> CreateNewInstance(Vector2 position) const;

private:
	bool _isDestroyed = false;
};

} // namespace tolvaren
