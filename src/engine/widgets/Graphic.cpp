/*
 * Keeps a registry of canvases and turns images into textured quads. Canvases enter and leave the
 * registry with their lifetime, and Visible filters and sorts it on each call. Both Draw methods
 * first let FindPart choose the piece of texture, then hand quads to the painter; SpriteImage cuts
 * that piece into nine when it has a border.
 */
#include "engine/widgets/Graphic.h"

#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/widgets/UiPainter.h"
#include "engine/widgets/UiRect.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Never freed, so that it outlives all canvases.
std::vector<Canvas *> &AllCanvases() {
	static auto *all = new std::vector<Canvas *>;
	return *all;
}

} // namespace

Canvas::Canvas() {
	AllCanvases().push_back(this);
}

Canvas::~Canvas() {
	std::erase(AllCanvases(), this);
}

void Canvas::OnCreate() {
	if (!UiRect::Of(Object()))
		Object().Add<UiRect>();
}

const std::vector<Canvas *> &Canvas::Visible() {
	// Reused by each call, so a returned reference shows the new content after the next one.
	static std::vector<Canvas *> visible;
	visible.clear();
	for (Canvas *canvas : AllCanvases())
		if (!canvas->IsDestroyed() && canvas->Object().ActiveInHierarchy())
			visible.push_back(canvas);
	// A stable insertion sort, because the canvases are few and mostly in order.
	for (std::size_t i = 1; i < visible.size(); i++)
		for (std::size_t j = i; j > 0 && visible[j]->order < visible[j - 1]->order; j--)
			std::swap(visible[j], visible[j - 1]);
	return visible;
}

Graphic::Graphic() = default;
Graphic::~Graphic() = default;

Material &Graphic::OwnMaterial() {
	// The first call copies the shared material, so that changes to the copy leave other users of
	// the original alone.
	if (!_own) {
		_own = material ? material->Clone() : std::make_unique<Material>(Shader::Find("Interface/image"), nullptr);
		material = _own.get();
	}
	return *_own;
}

bool Image::FindPart(RectF &part) const {
	if (!texture)
		return false;
	part = uv;
	// An explicit uv takes precedence over the material's texture cells.
	if (!material || uv != RectF{0, 0, 1, 1})
		return true;
	const int cell = static_cast<int>(material->GetFloat("_TextureCellSize"));
	if (cell < 1)
		return true;
	const int columns = texture->width / cell, rows = texture->height / cell;
	if (columns * rows <= 1)
		return true;
	// Rounded, because a plain cast would turn 2.9999 into 2.
	const int id = static_cast<int>(std::nearbyint(material->GetFloat("_TextureID")));
	if (id < 0 || id >= columns * rows)
		return false;
	const float width = static_cast<float>(cell) / static_cast<float>(texture->width);
	const float height = static_cast<float>(cell) / static_cast<float>(texture->height);
	// In a 64 x 64 texture with cells of 16, id 5 is column 1, row 1, giving x 0.25 and y 1 - 2 *
	// 0.25 = 0.5. Rows count from the top, v from the bottom.
	part = {static_cast<float>(id % columns) * width, 1 - static_cast<float>(id / columns + 1) * height, width, height};
	return true;
}

void Image::Draw(UiPainter &painter) {
	RectF part;
	if (FindPart(part))
		painter.AddQuad(material, texture, {0, 0, painter.Size().x, painter.Size().y}, part, color);
}

void SpriteImage::Draw(UiPainter &painter) {
	RectF part;
	if (!FindPart(part))
		return;
	const Vector2 size = painter.Size();
	if (border <= 0)
		return painter.AddQuad(material, texture, {0, 0, size.x, size.y}, part, color);

	const float texels = static_cast<float>(border);
	// At most half the size, so that opposite edges never overlap: a border of 8 in a width of 10
	// shrinks to 5, and the empty middle column is skipped below.
	const float edgeX = std::min(texels, size.x / 2), edgeY = std::min(texels, size.y / 2);
	const float edgeU = texels / static_cast<float>(texture->width),
				edgeV = texels / static_cast<float>(texture->height);
	const float x[]{0, edgeX, size.x - edgeX, size.x}, y[]{0, edgeY, size.y - edgeY, size.y};
	const float u[]{part.x, part.x + edgeU, part.x + part.width - edgeU, part.x + part.width};
	const float v[]{part.y, part.y + edgeV, part.y + part.height - edgeV, part.y + part.height};
	for (int row = 0; row < 3; row++)
		for (int column = 0; column < 3; column++) {
			const RectF area{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
			if (area.width > 0 && area.height > 0)
				painter.AddQuad(material, texture, area,
					{u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, color);
		}
}

} // namespace engine
