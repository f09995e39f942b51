#pragma once

#include "foundation/Countdown.h"
#include "foundation/Types.h"

#include <cstdint>

namespace tolvaren {

class PlayerCharacter;
class SpriteBatch;
struct BatchRectangle;
struct ItemInfo;

// Draws a player: the hero's picture, the armour on it, the item in its hand and a shadow below.
class PlayerDrawing {
public:
	explicit PlayerDrawing(PlayerCharacter &player) : _player(player) {}

	// On a guest, these come from the host for all players but the local one.
	bool flipX = false;        // the player faces left
	float lockingFlipTime = 0; // seconds in which walking does not turn the player
	bool lockingFlipX = false;

	void LockPlayerFlip(bool flip, float seconds);
	// Turns the player red for a moment.
	void Flash() { _flash.Restart(); }
	void EndFlash() { _flash.left = 0; }

	void Draw(SpriteBatch &batch);

private:
	void Spin(float seconds);
	bool Face(float seconds);
	int Walk(float seconds);
	Color32 Tint(float seconds);
	void DrawArmor(SpriteBatch &batch, const ItemInfo &worn, int cell, const BatchRectangle &quad, float depth) const;

	PlayerCharacter &_player;
	float _spin = 0;
	int _walkCell = 1;
	Countdown _nextWalkCell{0.15f};
	Countdown _flash{0.25f, 0};
};

} // namespace tolvaren
