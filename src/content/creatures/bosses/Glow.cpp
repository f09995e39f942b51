/*
 * Lights a spot for one frame, under a key made of the entity and a name.
 */
#include "content/creatures/bosses/Glow.h"

#include "model/actors/Entity.h"
#include "render/PictureAssets.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldLighting.h"

namespace tolvaren {

void Glow(const Entity &source, std::string_view name, Vector2 at, float size, Color32 color) {
	World &world = World::Main();
	// Entity 12 with the name body gives the key boss-12-body. The light lasts one frame's time,
	// so a steady glow needs a call in each frame.
	world.Lighting().EmitDynamicLight("boss-" + std::to_string(source.worldId) + "-" + std::string(name),
		{at.x, at.y, size, size}, PictureAssets::defaultLightTexture, 0, color, world.Time().internalDeltaTime);
}

} // namespace tolvaren
