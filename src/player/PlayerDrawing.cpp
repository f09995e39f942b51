/*
 * Draws one player in a frame and keeps the small animation states that this needs: spin, facing,
 * walk cell and flash. Draw works out one rectangle and one cell, and the body and both pieces of
 * armour share them, so they stay aligned while the player spins, turns and walks. The item and
 * the effects follow, then the shadow. The timers advance inside the helpers, so each helper may
 * run only once a frame.
 */
#include "player/PlayerDrawing.h"

#include "engine/Clock.h"
#include "entities/combat/EffectList.h"
#include "foundation/Ease.h"
#include "foundation/Utility.h"
#include "model/actors/PlayerCharacterType.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerHealth.h"
#include "player/PlayerInput.h"
#include "player/PlayerMovement.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/WornItems.h"
#include "render/BatchRectangle.h"
#include "render/BatchTextureAtlas.h"
#include "render/Shadow.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldCamera.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

// Cell 0 shows the player standing and cells 1 to 4 show it walking.
constexpr int walkCells = 4, bodyCells = 1 + walkCells;
constexpr float dashSpin = -1340; // degrees a second
constexpr float blinkPeriod = 0.25f;
constexpr std::uint8_t blinkAlpha = 55;
constexpr float armorLead = 0.0001f; // depth by which armour is in front of the body

} // namespace

void PlayerDrawing::LockPlayerFlip(bool flip, float seconds) {
	// `flipX` is set too, so the player keeps this side after the lock has run out, until it walks
	// sideways.
	flipX = lockingFlipX = flip;
	lockingFlipTime = seconds;
}

void PlayerDrawing::Draw(SpriteBatch &batch) {
	// Stands before the check for death, so the spin of a dead player still settles; the other
	// timers pause until it is drawn again.
	Spin(_player.world.Time().effectDeltaTime);
	if (_player.IsDead())
		return;

	const float seconds = engine::Clock::Delta();
	// On whole pixels, like the camera, so that the edges do not flicker.
	const Vector2 position = WorldCamera::SnapToPixels(*_player.world.camera, _player.GetInterpolatedPosition());
	const float feet = position.y - 0.5f, depth = _player.world.GetDepth(feet);
	BatchRectangle quad(position.x, position.y, 1, 1);
	quad.Rotate(_spin, position.x, position.y);
	if (Face(seconds))
		quad.ReflectX(position.x);

	const PlayerCharacterType &hero = _player.CharacterType();
	const int cell = Walk(seconds);
	batch.SetColor32(Tint(seconds));
	batch.CenterSet(hero.texture, cell, quad, depth);

	// Keeps the flash and the blinking off the armour.
	batch.ClearColor();
	// A chestplate's cells for female heroes follow the first five: walk cell 2 becomes 7.
	const int cut = hero.genderType == PlayerGenderType::Female ? bodyCells : 0;
	DrawArmor(batch, _player.inventory.GetHelmetSlotItem(), cell, quad, depth);
	DrawArmor(batch, _player.inventory.GetChestplateSlotItem(), cell + cut, quad, depth);

	// The local player's item follows the pointer in every frame, not only in every step.
	const float look =
		_player.IsLocal() ? Utility::GetAngle(position, _player.input.pointerWorldPosition) : _player.GetLookRotation();
	_player.inventory.Draw(batch, position, look, flipX);
	_player.Effects().Draw(batch);

	DrawShadow(batch, {position.x, feet}, depth + 0.1f, 0.8f);
	batch.ClearColor();
}

// Spins during a dash, and then turns upright by the shortest way.
void PlayerDrawing::Spin(float seconds) {
	if (_player.GetCurrentDashVelocity() > 0)
		_spin = std::remainder(_spin + dashSpin * seconds, 360.f);
	else
		_spin -= _spin * EaseShare(10, seconds);
}

// Whether to mirror the picture.
bool PlayerDrawing::Face(float seconds) {
	if (lockingFlipTime > 0) {
		lockingFlipTime -= seconds;
		return lockingFlipX;
	}
	// Walking straight up or down, or standing, keeps the last side.
	if (const float way = _player.input.moveNormalDirection.x; way != 0)
		flipX = way < 0;
	return flipX;
}

// Gives the cell of the hero's picture to draw.
int PlayerDrawing::Walk(float seconds) {
	if (!_player.movement.isMoving) {
		_walkCell = 1;
		_nextWalkCell.Restart();
		return 0;
	}
	if (_nextWalkCell.Elapse(seconds)) {
		// Runs 1, 2, 3, 4 and back to 1, since 4 % 4 + 1 is 1; the standing cell 0 is never part
		// of the walk.
		_walkCell = _walkCell % walkCells + 1;
		_nextWalkCell.Restart();
	}
	return _walkCell;
}

Color32 PlayerDrawing::Tint(float seconds) {
	// Read before the countdown runs, so even a long frame shows the flash once.
	Color32 tint = _flash.IsOver() ? Color32{255, 255, 255, 255} : Color32{255, 0, 0, 255};
	_flash.RunDown(seconds);
	// Faint in the lower half of each period: with 0.3 seconds left the rest is 0.05 and the
	// player is faint, with 0.2 left it is solid. Only alpha changes, so a red flash stays red.
	if (const float imunity = _player.health.ImunityTimeLeft();
		imunity > 0 && std::fmod(imunity, blinkPeriod) < blinkPeriod / 2)
		tint.a = blinkAlpha;
	return tint;
}

void PlayerDrawing::DrawArmor(
	SpriteBatch &batch, const ItemInfo &worn, int cell, const BatchRectangle &quad, float depth) const {
	const auto *armor = worn.IsValid() ? dynamic_cast<const IArmorItem *>(&worn.GetItem()) : nullptr;
	// Asks for at least five cells even when the player stands, so armour without walk cells is
	// left out entirely and does not vanish at the first step.
	if (armor && armor->bodyTexture && armor->bodyTexture->textureCount > std::max(cell, walkCells))
		batch.CenterSet(armor->bodyTexture, cell, quad, depth - armorLead);
}

} // namespace tolvaren
