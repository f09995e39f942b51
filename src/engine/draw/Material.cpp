#include "engine/draw/Material.h"

#include "engine/draw/Renderer.h"

namespace engine {

namespace {

template<class T> T GetNamed(const std::map<std::string, T> &values, const std::string &name, T otherwise) {
	const auto value = values.find(name);
	return value == values.end() ? otherwise : value->second;
}

} // namespace

Material::~Material() {
	Renderer::Forget(*this);
}

void Material::SetFloat(const std::string &name, float value) {
	_floats[name] = value;
}

void Material::SetColor(const std::string &name, Color value) {
	_colors[name] = value;
}

void Material::SetTexture(const std::string &name, Texture *value) {
	_textures[name] = value;
}

float Material::GetFloat(const std::string &name, float otherwise) const {
	return GetNamed(_floats, name, otherwise);
}

Color Material::GetColor(const std::string &name, Color otherwise) const {
	return GetNamed(_colors, name, otherwise);
}

std::unique_ptr<Material> Material::Clone() const {
	return std::unique_ptr<Material>(new Material(*this));
}

} // namespace engine
