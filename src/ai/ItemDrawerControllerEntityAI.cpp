/*
 * Draws the weapon that a creature holds and plays its animation. PlayAnimation and ChangeStyle
 * alter the animator and the style, then announce it; ReceiveServerControllerAIMessage answers
 * such a message by calling the same method. OnSpawn has to run before Draw, which reads the aim
 * through _attacker.
 */
#include "ai/ItemDrawerControllerEntityAI.h"

#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"
#include "entities/combat/CombatEntity.h"
#include "model/items/ItemContent.h"
#include "net/Sync.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

enum class HeldWeaponMessage : std::uint8_t {
	PlayAnimation,
	ChangeStyle, // followed by the style (u8)
};

} // namespace

ItemDrawerControllerEntityAI::ItemDrawerControllerEntityAI(const HeldWeapon &weapon) : animationStyle(weapon.style) {
	animator.textureId = weapon.frame;
	if (!weapon.movesLike.empty())
		animator.settings = ItemContent::GetItem(weapon.movesLike).itemAnimatorSettings;
}

void ItemDrawerControllerEntityAI::OnSpawn() {
	_attacker = &entity->GetAI<TargetedEmmisionSpawnerCombatControllerAI>();
	// The constructor has no creature to ask yet, so the texture is filled in here. One that was
	// set earlier stays.
	if (!animator.texture)
		animator.texture = entity->texture;
}

void ItemDrawerControllerEntityAI::PlayAnimation() {
	animator.PlayAnimation(animationStyle);
	GetSync().Announce(HeldWeaponMessage::PlayAnimation);
}

void ItemDrawerControllerEntityAI::ChangeStyle(Item::ItemAnimationStyle style) {
	animationStyle = style;
	animator.ResetAnimation();
	// The style travels as one byte, and the receiver reads exactly one; change both together.
	GetSync().Announce(HeldWeaponMessage::ChangeStyle, static_cast<std::uint8_t>(style));
}

void ItemDrawerControllerEntityAI::ReceiveServerControllerAIMessage(IDataContainer &message) {
	switch (message.Read<HeldWeaponMessage>()) {
	case HeldWeaponMessage::PlayAnimation:
		return PlayAnimation();
	case HeldWeaponMessage::ChangeStyle:
		return ChangeStyle(static_cast<Item::ItemAnimationStyle>(message.ReadByte()));
	}
}

void ItemDrawerControllerEntityAI::Draw(SpriteBatch &batch) {
	const World &world = World::Main();
	const Vector2 place = entity->interpolatedPosition;
	// Just in front of the body.
	animator.position = {place, world.GetDepth(place.y - 0.515f)};
	animator.LookAt(_attacker->aim);
	batch.ClearColor();
	animator.DrawAnimation(batch, animationStyle);
	// Comes after drawing, so that a new animation shows its first moment before time moves it on.
	animator.UpdateAnimation(world.Time().effectDeltaTime);
}

} // namespace tolvaren
