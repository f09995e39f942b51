/*
 * Fills several pictures by one share, each through its own material. OnCreate gives them the
 * shader, then SetFill writes the first values.
 */
#include "ui/FillImageControllerUI.h"

#include "engine/draw/Material.h"
#include "ui/ImageUI.h"
#include "ui/WidgetPart.h"

namespace tolvaren {

void FillImageControllerUI::OnCreate() {
	for (const FillImageItem &item : images)
		RequirePart(item.image, *this).UseFill(_shader);
	SetFill(_fill);
}

void FillImageControllerUI::SetFill(float value) {
	_fill = value;
	for (std::size_t i = 0; i < images.size(); i++) {
		// Written again with each fill, so changes made directly to `images` reach the materials
		// here.
		SetImageItemSettings(static_cast<int>(i), images[i].textureId, images[i].cellSize);
		images[i].image->OwnMaterial().SetFloat("_Fill", value);
	}
}

void FillImageControllerUI::SetImageItemSettings(int index, int textureId, int textureCellSize) {
	// An index outside the list throws; a negative one becomes a huge number and throws too.
	FillImageItem &item = images.at(static_cast<std::size_t>(index));
	item.textureId = textureId;
	item.cellSize = textureCellSize;
	engine::Material &material = item.image->OwnMaterial();
	material.SetFloat("_TextureID", static_cast<float>(textureId));
	material.SetFloat("_TextureCellSize", static_cast<float>(textureCellSize));
}

} // namespace tolvaren
