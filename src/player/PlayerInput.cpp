#include "player/PlayerInput.h"

#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "io/IDataContainer.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/items/Item.h"
#include "model/items/ItemOptionContent.h"
#include "model/tiles/TileCollider.h"
#include "net/NetworkMode.h"
#include "physics/ActorPart.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInfo.h"
#include "player/PlayerSkills.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace tolvaren {

namespace {

constexpr float tapRadius = 0.05f;
constexpr int pointerMargin = 64; // how many cells beyond the map a guest may point

Vector2 ClampPointer(Vector2 point, const World &world) {
	const auto clamp = [](float value, int size) {
		return std::clamp(value, static_cast<float>(-pointerMargin), static_cast<float>(size + pointerMargin));
	};
	return {clamp(point.x, world.Width()), clamp(point.y, world.Height())};
}

Vector2 ReadFiniteVector(IDataContainer &message) {
	const auto vector = message.Read<Vector2>();
	if (!std::isfinite(vector.x) || !std::isfinite(vector.y))
		throw Error(Format("The input is not finite: {0}, {1}", vector.x, vector.y));
	return vector;
}

HeldSkills ReadHeldSkills(IDataContainer &message) {
	HeldSkills skills;
	for (int left = message.ReadByte(); left > 0; left--)
		if (const std::size_t index = message.ReadByte(); index < skills.size())
			skills.set(index);
	return skills;
}

} // namespace

void PlayerInput::Listen(const Controls &controls) {
	// Reads the chosen slot: the active one changes only when the host has read this input.
	const Item &item = _player.inventory.GetItemInfo(static_cast<std::uint8_t>(controls.inventorySlotId)).GetItem();
	itemOptionId = item.itemOptionId;
	itemOptionSettings = item.GetItemOptionSettingsId();
	inventorySlotId = controls.inventorySlotId;
	playerCharacterType = controls.playerCharacterType.value_or(playerCharacterType);
	moveNormalDirection = controls.move;
	if (Hold(controls.isPressing, controls.skills)) {
		if (controls.isPressing)
			isPointerJoystick = controls.isPointerJoystick;
		pointerWorldPosition = controls.pointer;
		pointerTileIndexPosition = World::GetWorldPositionIndex(controls.pointer);
	}
}

// Returns whether the pointer may move. Until a press is seen, the pointer stays where the press was, except that the
// aiming stick's press follows the thumb.
bool PlayerInput::Hold(bool pointer, HeldSkills skills) {
	const bool isKept = _isPressUnseen && !isPointerJoystick;
	_isPressUnseen |= pointer && !isPressing;
	_unseenSkills |= skills & ~_skills;
	isPressing = pointer || _isPressUnseen;
	_skills = skills | _unseenSkills;
	return !isKept;
}

void PlayerInput::MarkPressesSeen() {
	_isPressUnseen = false;
	_unseenSkills.reset();
}

void PlayerInput::TickLogic() {
	isPointerTickDown = !std::exchange(_wasPressing, isPressing) && isPressing;
	if (!isPressing)
		isPointerBusy = false;
	if (IsGuest()) // a guest marks presses as seen when it sends them
		return;
	MarkPressesSeen();
	if (isPointerTickDown && !isPointerJoystick) {
		TapEntities();
		TapTiles();
	}
}

void PlayerInput::TapEntities() {
	WorldEntity::Colliders found;
	WorldEntity::CircleOverlapEntityInteractableHitboxAll(found, pointerWorldPosition, tapRadius);
	for (const engine::BoxCollider *collider : found)
		if (auto *creature = ActorPart::OwnerOf<CombatEntity>(*collider); creature && !isPointerBusy)
			creature->ServerOnInteract(_player);
}

// Taps only tiles of the cell under the pointer, though a neighbour's hitbox may reach into it.
void PlayerInput::TapTiles() {
	const Vector2Int cell = pointerTileIndexPosition;
	WorldEntity::Colliders found;
	_player.world.Entities().OverlapTileHitboxCircleAll(found, cell.x, cell.y, -1, 2, pointerWorldPosition, tapRadius);
	for (const engine::BoxCollider *collider : found) {
		const TilePosition tile = collider->Object().Require<TileHitbox>().tilePosition;
		if (!isPointerBusy && tile.x == cell.x && tile.y == cell.y)
			_player.world.ServerPointerDownTile(tile.x, tile.y, tile.layer, _player.Caller());
	}
}

void PlayerInput::ClientWriteInputMessage(IDataContainer &message) {
	message.Write(playerCharacterType, moveNormalDirection, pointerTileIndexPosition, pointerWorldPosition, isPressing,
		isPointerJoystick, inventorySlotId, itemOptionId, itemOptionSettings, _player.skills.ActiveCharacterType(),
		static_cast<std::uint8_t>(_skills.count()));
	for (std::uint8_t index = 0; index < _skills.size(); index++)
		if (_skills[index])
			message.Write(index);
	MarkPressesSeen();
}

void PlayerInput::ReceiveClientInputMessage(IDataContainer &message) {
	const auto wish = message.Read<std::uint16_t>();
	const Vector2 move = ReadFiniteVector(message);
	message.Read<Vector2Int>(); // skips the cell, which follows from the pointer
	const Vector2 pointer = ReadFiniteVector(message);
	bool pressing, joystick;
	std::int32_t slot, settings;
	std::uint16_t option, hero;
	message.ReadInto(pressing, joystick, slot, option, settings, hero);
	// Skills are numbered per hero, so a press for another hero's skill is dropped.
	const HeldSkills skills = hero == _player.skills.ActiveCharacterType() ? ReadHeldSkills(message) : HeldSkills();
	if (slot < 0 || slot >= PlayerInfo::inventorySize)
		throw Error(Format("There is no inventory slot {0}", slot));
	// These throw for unknown ids.
	PlayerCharacterTypeContent::GetPlayerCharacterType(wish);
	PlayerCharacterTypeContent::GetPlayerCharacterType(hero);
	ItemOptionContent::GetItemOption(option);

	playerCharacterType = wish;
	moveNormalDirection = move / std::max(std::hypot(move.x, move.y), 1.f);
	inventorySlotId = slot;
	itemOptionId = option;
	itemOptionSettings = settings;
	if (Hold(pressing, skills)) {
		isPointerJoystick = joystick;
		pointerWorldPosition = ClampPointer(pointer, _player.world);
		pointerTileIndexPosition = World::GetWorldPositionIndex(pointerWorldPosition);
	}
}

} // namespace tolvaren
