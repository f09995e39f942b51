#pragma once

#include "entities/combat/Attack.h"
#include "foundation/Layer.h"
#include "foundation/Types.h"

#include <limits>
#include <optional>
#include <string_view>

// The groups of values that describe a kind of projectile. Sounds, particles and other projectiles are named by their
// keys.
namespace tolvaren {

class BatchTextureAtlas;

inline constexpr float forever = std::numeric_limits<float>::infinity();

// Runs from ProjectileLook::frame to lastFrame.
struct ProjectileAnimation {
	std::int32_t lastFrame = 0;
	float delay = 0.1f;
	bool loops = false; // otherwise the picture is gone after the last frame
	bool kills = false; // the projectile ends after the last frame
};

// A row of quads in the direction of ProjectileLook::angle: first ProjectileLook::frame, then the next frame `segments`
// times, then the one after that.
struct ProjectileBeam {
	std::int32_t segments = 0;
	float depth = 0;
};

struct ProjectileLight {
	Color32 color{255, 255, 255, 255};
	Vector2 size{1, 1};
};

struct ProjectileLook {
	std::string_view picture = {}; // the whole path; may be none
	std::int32_t cellSize = 16;
	std::int32_t frame = 0;
	std::optional<ProjectileAnimation> animation = {};
	Vector2 size{1, 1};
	Vector2 offset = {};
	std::optional<float> angle = {}; // none: along its flight
	float spin = 0;                  // degrees per second, starting from the flight's direction
	bool hasShadow = false;
	std::optional<ProjectileBeam> beam = {};
	std::optional<ProjectileLight> light = {};
	std::string_view spawnSound = {};
	std::string_view spawnParticle = {};
	std::string_view killSound = {};
	std::string_view killParticle = {};
	Color32 killColor{255, 255, 255, 255};

	// None without a picture.
	const BatchTextureAtlas *LoadPicture() const;
	// While content loads, throws for a misspelt sound or particle.
	void CheckKeys() const;
};

// A projectile with a body flies along its rotation, and dies when it touches a wall.
struct ProjectileBody {
	Vector2 size{1, 1};
	Vector2 offset = {};
	bool passesTiles = false;
	std::int32_t colliderCheckSize = 1; // tiles up to that many cells away get colliders; -1: none
};

// A lobbed projectile is harmless while it is high, and dies when it lands. With a spawnTargetPointer it rises just
// enough to land there, but at most 10 tiles away.
struct ProjectileArc {
	float gravity = 9.8f;
	float upwardSpeed = 0;
};

// Where a projectile looks for hitboxes in each step: in a circle if there is a radius, or else in a box.
struct ProjectileCast {
	float radius = 0;
	Vector2 box = {};
	Vector2 offset = {};  // turns with the projectile
	float time = forever; // how long it looks; 0: one step only
	std::int32_t layers = Layer::entityHitboxLayerMask | Layer::playerHitboxLayerMask;
	bool needsSight = false; // spares those whom a wall hides from the owner
	// If set, tiles up to that many cells away get hitboxes, but only on the tile layers in tileLayerBits. `layers`
	// must include Layer::tileHitboxLayerMask.
	std::optional<std::int32_t> tileCheckSize = {};
	std::int32_t tileLayerBits = -1;
};

struct ProjectilePierce {
	std::int32_t count = 0; // hits after the first; below 0: no limit
	float frameTime = 0;    // seconds until it can hit the same target again
	bool kills = true;      // the projectile ends with its last hit; otherwise it flies on, harmless
};

// Projectiles that fly off evenly in all directions.
struct ProjectileBurst {
	std::string_view projectile = {};
	std::int32_t count = 1;
	float speed = 0;
	bool passesAll = false; // these projectiles get the attack's penetration and effects, too
};

} // namespace tolvaren
