/*
 * Chooses the texture and the part of it that a picture shows. The atlas overloads reduce their
 * arguments to a texture and a rectangle, which the last overload stores.
 */
#include "ui/ImageUI.h"

#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "foundation/Errors.h"
#include "render/BatchTextureAtlas.h"

namespace tolvaren {

void ImageUI::Set(const BatchTextureAtlas *atlas, int textureRegion) {
	// An atlas of 16 cells takes 0 to 15. Without an atlas the number is ignored.
	if (atlas && (textureRegion < 0 || textureRegion >= atlas->textureCount))
		throw OutOfRangeError("The texture atlas has no cell " + std::to_string(textureRegion) + "!");
	Set(atlas, atlas ? atlas->uvCoord[static_cast<std::size_t>(textureRegion)] : fullRect);
}

void ImageUI::Set(const BatchTextureAtlas *atlas, engine::RectF part) {
	Set(atlas ? atlas->material.mainTexture : nullptr, part);
}

void ImageUI::Set(engine::Texture *shown, engine::RectF part) {
	texture = shown;
	uv = part;
}

engine::Material &ImageUI::UseFill(const char *shader) {
	engine::Material &own = OwnMaterial();
	own.shader = engine::Shader::Find(shader);
	return own;
}

} // namespace tolvaren
