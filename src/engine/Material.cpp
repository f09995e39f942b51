/*
 * Keeps a material's values in one list per type, searched by name from the front. Setters and
 * getters share the two templates, and the destructor reports to the Renderer.
 */
#include "engine/Material.h"

#include "engine/Renderer.h"

namespace engine {

namespace {

// Overwrites in place or appends, so a name set twice still has one entry and keeps its position.
template<class T> void SetNamed(std::vector<std::pair<std::string, T>> &values, const std::string &name, T value) {
	for (auto &[key, old] : values)
		if (key == name) {
			old = value;
			return;
		}
	values.emplace_back(name, value);
}

template<class T>
T GetNamed(const std::vector<std::pair<std::string, T>> &values, const std::string &name, T otherwise) {
	for (const auto &[key, value] : values)
		if (key == name)
			return value;
	return otherwise;
}

} // namespace

Material::~Material() {
	// Runs before the members are destroyed, so the Renderer is handed a material that is still
	// whole.
	Renderer::Forget(*this);
}

void Material::SetFloat(const std::string &name, float value) {
	SetNamed(_floats, name, value);
}

void Material::SetColor(const std::string &name, Color value) {
	SetNamed(_colors, name, value);
}

void Material::SetTexture(const std::string &name, Texture *value) {
	SetNamed(_textures, name, value);
}

float Material::GetFloat(const std::string &name, float otherwise) const {
	return GetNamed(_floats, name, otherwise);
}

Color Material::GetColor(const std::string &name, Color otherwise) const {
	return GetNamed(_colors, name, otherwise);
}

std::unique_ptr<Material> Material::Clone() const {
	// The caller owns the copy, whose destructor makes its own call to Forget.
	return std::unique_ptr<Material>(new Material(*this));
}

} // namespace engine
