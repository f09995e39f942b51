/*
 * Keeps a material's named values in maps, where a later value replaces an earlier one, and
 * withdraws the material from the renderer's lists when it is destroyed.
 */
#include "engine/draw/Material.h"

#include "engine/draw/Renderer.h"

namespace engine {

Material::~Material() {
	Renderer::Forget(*this);
}

void Material::SetFloat(const std::string &name, float value) {
	_floats[name] = value;
}

void Material::SetColor(const std::string &name, Color value) {
	_colors[name] = value;
}

float Material::GetFloat(const std::string &name, float otherwise) const {
	const auto value = _floats.find(name);
	return value == _floats.end() ? otherwise : value->second;
}

std::unique_ptr<Material> Material::Clone() const {
	// Not make_unique, which cannot reach the private copy constructor.
	return std::unique_ptr<Material>(new Material(*this));
}

} // namespace engine
