#include "world/view/SeeThrough.h"

#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "world/World.h"
#include "world/view/TileDrawing.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

void SeeThrough::Gather(const World &world) {
	_figures.clear();
	const auto note = [&](const auto &figure) {
		const Vector2 middle = figure.GetInterpolatedPosition(), way = middle - world.cameraPosition.Plane();
		if (!figure.IsDead() && std::abs(way.x) < TileDrawing::renderHalfWidthSize &&
			std::abs(way.y) < TileDrawing::renderHalfHeightSize)
			_figures.push_back(middle);
	};
	for (const auto &player : world.Players().GetPlayers())
		note(*player);
	for (const auto &[worldId, entity] : world.Entities().All())
		if (const auto *creature = dynamic_cast<const CombatEntity *>(entity.get()))
			note(*creature);
}

float SeeThrough::Opacity(Vector2 foot, float size) const {
	constexpr float thinnest = 0.38f;
	constexpr float fadingWay = 0.3f; // tiles that a figure walks while the picture fades to `thinnest`
	// A figure is covered as soon as its feet, half a tile below its centre, are behind the picture's foot, so the
	// picture must be most transparent by then.
	constexpr float beforeFoot = 0.5f - fadingWay, toFace = 0.1f;
	float deepest = 0;
	for (const Vector2 figure : _figures) {
		const Vector2 way = figure - foot;
		deepest = std::max(deepest, std::min({size / 2 - std::abs(way.x), way.y - beforeFoot, size - way.y - toFace}));
	}
	return std::lerp(1.f, thinnest, std::min(deepest / fadingWay, 1.f));
}

} // namespace tolvaren
