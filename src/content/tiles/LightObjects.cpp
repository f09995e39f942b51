/*
 * Defines the torches and the campfire, objects that emit a flickering light and play a looping
 * flame animation. Light and animation are computed from the cell's position and the world's
 * clocks on each call, with nothing stored in between, which keeps the functions read-only. The
 * campfire adds a temperature that falls with distance and is damped by other campfires.
 */
#include "content/tiles/DefaultObject.h"
#include "model/Content.h"
#include "render/PictureAssets.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/tiles/CellSquare.h"

#include <cmath>

namespace tolvaren {

namespace {

using Colors = ParticleColors;

// A flame, which flickers differently in each cell. Its light and animation functions also run on worker threads, so
// they may only read.
class LightObject : public DefaultObject {
public:
	using DefaultObject::DefaultObject;

	void OnLoadPhaseOne() override {
		// The base goes first, so that the light settings below have the last word.
		DefaultObject::OnLoadPhaseOne();
		lightTexture = PictureAssets::defaultLightTexture;
		lightDrawSize = 16;
	}

	bool IsEmitLight(int, int) const override { return true; }
	Color GetLightColor(int x, int y) const override {
		const auto second = static_cast<float>(World::MainTime().internalUnsyncedSecond);
		// The large factors give neighbouring cells unrelated phases. The sine lies between -1 and
		// 1, so the first and last parts of the colour swing between 0 and 2.
		const float flicker = std::sin(783 * static_cast<float>(x) + 294 * static_cast<float>(y) + second);
		return {1 + flicker, 1, 1, 1 + flicker};
	}

	bool HasAnimation(int, int) const override { return true; }
	void AnimationModifyDrawSettings(int x, int y, std::uint8_t &textureId) const override {
		// Runs at 12 frames per second of the effect clock. Cell (1, 2) at 0.5 seconds has passed
		// 3 + 6 = 9 frames and shows frame 1 of 4.
		textureId = FrameAt(x + y + 12 * World::MainTime().effectSecond, 4);
	}
};

// Gives warmth up to three and a half tiles away, and less of it when other campfires are near.
class CampfireObject : public LightObject {
public:
	using LightObject::LightObject;

	void OnLoadPhaseOne() override {
		LightObject::OnLoadPhaseOne();
		hasOwnTemperature = true;
	}

	bool GetTemperature(int x, int y, int centerX, int centerY, float &temperature) const override {
		const float distance = Distance(Vector2Int{x, y}, Vector2Int{centerX, centerY});
		// The factor is about 0.88 at distance 1, 0.36 at 3 and 0.02 at 3.5, and negative soon
		// after. Distance 0 is set to 1 because the formula would give 0.95 there.
		const float factor = distance == 0 ? 1 : 1 - 0.05f * std::exp(0.85f * distance);
		// Out of range, the caller's temperature stays untouched.
		if (factor > 0)
			temperature = factor * Heat(x, y);
		return false;
	}

private:
	// Each campfire found takes 2.5 percent off what is left: two of them give 2.85 * 0.975 *
	// 0.975, about 2.71. Torches have another id and do not count.
	float Heat(int x, int y) const {
		const World &world = World::Main();
		float heat = 2.85f;
		for (const auto [nearX, nearY] : CellSquare({x, y}, 3))
			if (world.GetTileID(nearX, nearY, layer) == id)
				heat *= 0.975f;
		return heat;
	}
};

const Content<LightObject> torches[] = {
	{"WoodenTorchObject", 6, "wooden_torch",
		{{.health = 10, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"wooden_torch"}}},
			{.shadow = 0.5f, .isCentered = true}}},
	{"AtomicDenseTorchObject", 48, "atomic_dense_torch",
		{{.health = 10, .sounds = "rock", .particles = Colors::woodObjectParticleColor, .isUnbreakable = true},
			{.shadow = 0.5f, .isCentered = true}}},
};
const Content<CampfireObject> campfire{"CampfireObject", 37, "campfire",
	{{.health = 25, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"campfire"}}},
		{.hitbox = {0.75f, 0.5625f}}}};

} // namespace

} // namespace tolvaren
