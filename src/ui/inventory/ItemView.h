#pragma once

#include "engine/widgets/Graphic.h"
#include "model/items/Recipe.h"

namespace tolvaren {

class ImageUI;

// A number in the small digits of stacks, at the lower right of its rectangle.
class CountUI : public engine::Graphic {
public:
	std::string digits;

	static CountUI &Add(engine::SceneObject &parent, const std::string &name);

protected:
	void Draw(engine::UiPainter &painter) override;

private:
	engine::Texture *_texture = nullptr;
};

// An item's picture and count in a slot.
struct ItemView {
	ImageUI *itemImage = nullptr;
	ImageUI *ring = nullptr;
	CountUI *itemCountText = nullptr;

	static ItemView Add(engine::SceneObject &slot);

	void Show(const ItemInfo &stack) const;
	void Show(const IRecipePart::Graphics &graphics) const;
	void SetRinged(bool isRinged) const;
	void SetDimmed(bool isDimmed) const;
};

} // namespace tolvaren
