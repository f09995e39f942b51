/*
 * Keeps a pop for each tile that was hit and shrinks it in every frame. A host also collects its
 * hits and announces them once per step; the reader plays each through the same method as a local
 * hit.
 */
#include "world/view/TileHitEffects.h"

#include "engine/Clock.h"
#include "foundation/Ease.h"
#include "net/Sync.h"

namespace tolvaren {

void TileHitEffects::PlayTileHitEffect(int x, int y, int layer) {
	_pops.Add({x, y, layer}, {.size = 1, .xSubtract = 1.5f});
	if (IsHost())
		_hitInThisStep.push_back({x, y, layer});
}

void TileHitEffects::ServerSendTileHitEffect() {
	if (_hitInThisStep.empty())
		return;
	Sync(ClientActions::TileHitEffect).Lossy().Announce([this](IDataContainer &message) {
		// The count goes first because the reader needs it to know how many cells follow.
		message.WriteInt(static_cast<std::int32_t>(_hitInThisStep.size()));
		for (const TilePosition &cell : _hitInThisStep)
			message.Write(cell.x, cell.y, cell.layer);
	});
	_hitInThisStep.clear();
}

void TileHitEffects::ClientReadTileHitEffect(IDataContainer &message) {
	// The cells need no check: they are only keys, and a cell outside of the map is never drawn.
	for (std::int32_t left = message.ReadCount(); left > 0; left--)
		Replay(message, *this, &TileHitEffects::PlayTileHitEffect);
}

void TileHitEffects::UpdateHitEffect() {
	const float kept = 1 - EaseShare(20, engine::Clock::Delta());
	for (auto &[cell, pop] : _pops) {
		// Both values shrink by the same share, so xSubtract stays 1.5 times size and is about
		// 0.15 when the pop is dropped.
		pop.size *= kept;
		pop.xSubtract *= kept;
		if (pop.size <= 0.1f)
			_pops.Remove(cell);
	}
}

} // namespace tolvaren
