/*
 * Lays out the text, turns its letters into textured quads in world space and draws one mesh for
 * each texture page that holds letters. The layout and meshes belong to the component and are
 * reused from one draw to the next, while materials are shared by all text on the same page.
 */
#include "engine/draw/TextMesh.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "engine/scene/SceneObject.h"
#include "engine/widgets/Text.h"

#include <map>

namespace engine {

namespace {

constexpr int textOrder = 2; // over translucent sprites

Material &MaterialOf(Texture *page) {
	static std::map<Texture *, std::unique_ptr<Material>> materials;
	std::unique_ptr<Material> &material = materials[page];
	if (!material)
		material = std::make_unique<Material>(Shader::Find("Interface/image"), page);
	return *material;
}

} // namespace

void TextMesh::Draw(Camera &camera) {
	Font *const usedFont = font ? font : Text::defaultFont;
	if (text.empty() || !usedFont)
		return;
	_layout.Update(text, usedFont);
	// The camera shows twice its orthographicSize from bottom to top: with size 5 and 1080 pixels,
	// one unit is 108 pixels. Together with the scale this picks the letter resolution.
	const float pixelsPerUnit = static_cast<float>(camera.PixelHeight()) / (2 * camera.orthographicSize);
	const Vector2 dot = WorldScale().Plane() / Font::lineHeight;
	const int texels = Font::TexelsFor(dot.y * pixelsPerUnit);
	const Vector3 origin = Object().Position();
	const Vector2 right = Rotate({dot.x, 0}, Object().Rotation()), up = Rotate({0, dot.y}, Object().Rotation());

	// One draw takes one material, and so one page; letters are therefore sorted by page first.
	std::map<Texture *, std::vector<Vertex>> pages;
	const auto addLetter = [&](const TextLayout::Letter &letter, Vector2 side, Color shown) {
		const Font::Letter &drawn = *letter.drawn;
		if (!drawn.page)
			return;
		const Vector2 place = _layout.Place(letter, 0) + Vector2{0, _layout.Height() / 2} + drawn.area.Min() + side;
		const Vector2 size = drawn.area.Size();
		std::vector<Vertex> &vertices = pages[drawn.page];
		const auto add = [&](float x, float y) {
			const Vector2 corner = place + Vector2{x * size.x, y * size.y};
			vertices.push_back({origin + Vector3(right * corner.x + up * corner.y, 0), shown,
				{drawn.uv.x + x * drawn.uv.width, drawn.uv.y + y * drawn.uv.height}});
		};
		// The corners go round the quad, and the index pattern below relies on this order.
		add(0, 0);
		add(0, 1);
		add(1, 1);
		add(1, 0);
	};
	const std::vector<TextLayout::Letter> &letters = _layout.Letters(texels);
	// The outline is the same letters shifted one dot each way. They are added first, so the
	// letters proper cover them within a page.
	if (outline.a > 0)
		for (const Vector2 side : {Vector2(-1, 0), {1, 0}, {0, 1}, {0, -1}})
			for (const TextLayout::Letter &letter : letters)
				addLetter(letter, side, outline * Color(1, 1, 1, color.a));
	for (const TextLayout::Letter &letter : letters)
		addLetter(letter, {}, letter.isMarked ? letter.color * Color(1, 1, 1, color.a) : color);

	while (_meshes.size() < pages.size())
		_meshes.push_back(std::make_unique<Mesh>());
	auto mesh = _meshes.begin();
	for (const auto &[page, vertices] : pages) {
		std::vector<std::uint16_t> triangles;
		triangles.reserve(vertices.size() / 4 * 6);
		// Each quad becomes two triangles: the one starting at vertex 4 gets 4, 5, 6 and 4, 6, 7.
		for (std::size_t first = 0; first < vertices.size(); first += 4)
			for (const int corner : {0, 1, 2, 0, 2, 3})
				triangles.push_back(static_cast<std::uint16_t>(first + corner));
		(*mesh)->SetVertices(vertices.data(), static_cast<int>(vertices.size()));
		(*mesh)->SetIndices(triangles.data(), static_cast<int>(triangles.size()));
		Renderer::DrawMesh(**mesh++, MaterialOf(page), Object().Layer(), camera, textOrder);
	}
}

} // namespace engine
