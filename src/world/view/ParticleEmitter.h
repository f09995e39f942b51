#pragma once

#include "foundation/MinMax.h"
#include "model/world/Particle.h"

#include <string_view>

namespace tolvaren {

class TolvarenRandom;

// How the items of an emitter look and move. Each item picks a value from each range.
struct ParticleLook {
	MinMax<std::uint8_t> cells{0, 4}; // of the picture; the maximum is exclusive
	float size = 1;
	float randomSize = 0; // the most that is added to width and height
	MinMax<float> shrinkDelay = {};
	float shrinkSpeed = 0;
	MinMax<float> spin = {};
	float spinBrake = 0;
	float spinThreshold = 0.1f;  // a slower spin stops
	MinMax<float> distance = {}; // from the emitter, at the start
	MinMax<float> speed = {};    // away from the emitter
	float brake = 0;
	MinMax<Color32> colors{{255, 255, 255, 255}};
};

// A particle that throws out small pictures, its items: see EmmisionParticle for a burst and OvertimeParticle for a
// stream. It stands still in a pause.
class ParticleEmitter : public Particle {
public:
	float lifetime; // seconds left; then its items vanish, too
	ParticleLook look;

	void OnLoadPhaseOne() override;

protected:
	struct Item {
		std::uint8_t textureId = 0;
		Color32 color{255, 255, 255, 255};
		Vector2 position;
		Vector2 velocity;
		Vector2 size;
		float rotation = 0;
		float spin = 0;
		float shrinkDelay = 0;
		float lifetime = 0; // used only in a stream

		bool IsVisible() const { return size != Vector2{}; }
	};

	ParticleEmitter(std::string_view picture, float lifetime, const ParticleLook &look)
		: lifetime(lifetime), look(look), _picture(picture) {}

	static TolvarenRandom &Random();
	static float DeltaTime();

	// An item that appears in that direction from the emitter.
	Item NewItem(Vector2 direction) const;
	void Spin(Item &item, float seconds) const;
	void Shrink(Item &item, float seconds) const;
	void DrawItem(SpriteBatch &batch, const Item &item) const;
	// By default the depth of the item's lower edge.
	virtual float GetDepth(const Item &item) const;

	const std::string_view _picture;
};

} // namespace tolvaren
