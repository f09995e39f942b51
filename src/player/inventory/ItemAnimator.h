#pragma once

#include "model/items/Item.h"

#include <memory>

namespace tolvaren {

class SpriteBatch;
class TagCompound;
struct BatchRectangle;

// Draws an item in somebody's hand, and moves it when it is used. The holder fills in the fields, then calls
// DrawAnimation and UpdateAnimation in every frame.
class ItemAnimator {
public:
	using Style = Item::ItemAnimationStyle;

	ItemAnimatorSettings settings;
	Vector3 position; // of the hand; z is the depth
	float lookRotation = 0;
	bool userFlipX = false; // the holder faces left
	const BatchTextureAtlas *texture = nullptr;
	std::uint8_t textureId = 0;
	Vector3 anchorDrawOffset; // added to the offset of the settings, until the next reset

	void LookAt(Vector2 lookPosition);

	void PlayAnimation(Style style);
	void UpdateAnimation(float deltaTime);
	void DrawAnimation(SpriteBatch &batch, Style style) const;
	BatchRectangle GetRectangle(Style style) const;

	// Ends all motions; a swung item stays on the side to which it was swung.
	void ResetAnimation();

	// The side to which the item was swung, for a guest who joins.
	std::shared_ptr<TagCompound> SaveRuntime() const;
	void ReadRuntime(const TagCompound &data);

private:
	// The times count down.
	struct Motion {
		float swingTime = 0;
		float eatTime = 0;
		float eatAngle = 0;
		float swellTime = 0;
		float squishAngle = 0;
		float forwardTime = 0;
		float forwardDistance = 0;
	};

	float SwingSide() const { return _swingFlip ? -1.f : 1.f; }

	Motion _motion;
	bool _swingFlip = false;
	float _swingAngle = 0;
	Vector2 _squish{1, 1};
};

} // namespace tolvaren
