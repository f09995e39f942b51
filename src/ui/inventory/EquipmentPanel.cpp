/*
 * Shows the slots of worn items beside a portrait made of three layers. The constructor builds the
 * layers and an empty group for the slots; the slots themselves follow in OnLocalPlayerSpawn,
 * because they are read from what the player can wear. They are made through the shared
 * SlotWidgets, which also fills them with items, so Update here refreshes just the portrait.
 */
#include "ui/inventory/EquipmentPanel.h"

#include "engine/widgets/UiRect.h"
#include "model/actors/PlayerCharacterType.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/WornItems.h"
#include "render/BatchTextureAtlas.h"
#include "ui/ImageUI.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "ui/inventory/SlotWidgets.h"

namespace tolvaren {

namespace {

// The position of a worn item's slot, from the middle of all such slots.
Vector2 PlaceOfWorn(std::int32_t slotId) {
	switch (slotId) {
	case SlotId::helmet:
		return {18, 27};
	case SlotId::chestplate:
		return {18, 9};
	case SlotId::powerup:
		return {-18, 27};
	default:
		// Accessories 0 to 3 run down the middle column at y 27, 9, -9 and -27. Later ones
		// continue in the left column below the powerup slot, so index 4 lands at (-18, 9).
		const auto index = static_cast<float>(SlotId::AccessoryIndex(slotId));
		return index < 4 ? Vector2(0, 27 - 18 * index) : Vector2(-18, 9 - 18 * (index - 4));
	}
}

void ShowArmor(ImageUI &image, ItemInfo stack, int cell) {
	const auto *armor = dynamic_cast<const IArmorItem *>(&stack.GetItem());
	const BatchTextureAtlas *texture = armor ? armor->bodyTexture : nullptr;
	// An item that is no armor, or whose texture has too few cells, sets the layer to no texture
	// instead of reading a cell that does not exist.
	image.Set(texture && cell < texture->textureCount ? texture : nullptr, cell);
}

} // namespace

EquipmentPanel::EquipmentPanel(const HudFrame &hud, engine::SceneObject &window, SlotWidgets &slots)
	: _hud(hud), _slots(slots), _slotParent(AddGroup(window, "slots", {{54, 72}, {10, 13}, atBottomLeft})) {
	engine::SceneObject &portrait = AddImage(window, "portrait", board, {{72, 72}, {-10, 13}, atBottomRight}).Object();
	for (ImageUI **layer : {&_body, &_helmet, &_chestplate})
		*layer = &AddImage(portrait, "layer", {""}, {{48, 48}, {0, 3}});
}

void EquipmentPanel::OnLocalPlayerSpawn() {
	for (const Equipment::Slot &slot : _hud.Player().inventory.Worn().All())
		_slots.Add(_slotParent, slot.id).Rect().SetAnchoredPosition(PlaceOfWorn(slot.id));
}

void EquipmentPanel::Update() const {
	const PlayerCharacter &player = _hud.Player();
	const PlayerCharacterType &hero = player.CharacterType();
	_body->Set(hero.texture, 0);
	ShowArmor(*_helmet, player.inventory.GetHelmetSlotItem(), 0);
	ShowArmor(
		*_chestplate, player.inventory.GetChestplateSlotItem(), hero.genderType == PlayerGenderType::Female ? 5 : 0);
}

} // namespace tolvaren
