/*
 * Draws an item's picture, its count and the ring of the active slot. ItemView::Add creates the
 * three widgets and returns a struct that merely points to them, so copies of a view change the
 * same widgets, and its methods can be const. A stack is first turned into the graphics of a
 * recipe part, which gives stacks and recipes one way to be shown.
 */
#include "ui/inventory/ItemView.h"

#include "engine/draw/Texture.h"
#include "engine/widgets/UiPainter.h"
#include "engine/widgets/UiRect.h"
#include "model/items/Item.h"
#include "render/PictureAssets.h"
#include "ui/ImageUI.h"
#include "ui/Widgets.h"

#include <algorithm>

namespace tolvaren {

CountUI &CountUI::Add(engine::SceneObject &parent, const std::string &name) {
	CountUI &count = AddGroup(parent, name, {}).Add<CountUI>();
	count.takesHits = false;
	count._texture = &PictureAssets::LoadTexture("UI/s_digits", engine::Filter::Point);
	return count;
}

void CountUI::Draw(engine::UiPainter &painter) {
	constexpr float width = 5, height = 7, pitch = 4; // neighbouring digits overlap by their rims
	// Aligns the number to the right edge. In a width of 18, "12" starts at 18 - 8 - 1 = 9; its
	// second digit starts at 13 and, being 5 wide, ends at 18.
	float x = painter.Size().x - pitch * static_cast<float>(digits.size()) - 1;
	for (const char digit : digits) {
		// The texture holds ten equal cells in a row, so '7' takes the part from 0.7 to 0.8. The
		// string may hold nothing but the digits 0 to 9.
		const RectF part{static_cast<float>(digit - '0') / 10, 0, 0.1f, 1};
		painter.AddQuad(material, _texture, {x, 0, width, height}, part, color);
		x += pitch;
	}
}

ItemView ItemView::Add(engine::SceneObject &slot) {
	const ItemView view{&AddImage(slot, "item", {""}, {{16, 16}}),
		&AddImage(slot, "ring", {"UI/Inventory/s_slot_ring"}, {}), &CountUI::Add(slot, "count")};
	view.SetRinged(false);
	return view;
}

void ItemView::Show(const ItemInfo &stack) const {
	if (!stack.IsValid())
		return Show(IRecipePart::Graphics{});
	const Item &item = stack.GetItem();
	// An item that cannot be stacked shows no number, while a single one of a stackable item shows
	// 1.
	const bool isSingle = item.maxStack == 1 && stack.count == 1;
	Show({item.texture, item.uiTextureIndex, item.uiDrawSize, isSingle ? "" : std::to_string(stack.count)});
}

void ItemView::Show(const IRecipePart::Graphics &graphics) const {
	itemImage->Set(graphics.texture, graphics.textureIndex);
	// Large weapons and tools shrink to the slot.
	const float largest = std::max({graphics.drawSize.x, graphics.drawSize.y, 1.f});
	// The longer side becomes 16: a size of 32 x 16 turns into 16 x 8, and 8 x 8 grows to 16 x 16.
	// The lower limit of 1 prevents a division by zero.
	itemImage->Object().Require<engine::UiRect>().SetSize(graphics.drawSize * (16 / largest));
	itemCountText->digits = graphics.count;
}

void ItemView::SetRinged(bool isRinged) const {
	ring->Object().SetActive(isRinged);
}

void ItemView::SetDimmed(bool isDimmed) const {
	itemImage->color = isDimmed ? Color(0.6f, 0.57f, 0.65f) : engine::white;
	itemCountText->color = isDimmed ? Color(0.65f, 0.6f, 0.6f) : engine::white;
}

} // namespace tolvaren
