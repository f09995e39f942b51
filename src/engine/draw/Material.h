/*
 * Describes what a mesh is drawn with: a shader, a main texture and values by name, open to Gpu as
 * a friend.
 */
#pragma once

#include "engine/base/Color.h"

#include <map>
#include <memory>
#include <string>

namespace engine {

class Shader;
class Texture;

// Materials are compared by address and never move.
class Material {
public:
	Material(Shader *shader, Texture *mainTexture) : shader(shader), mainTexture(mainTexture) {}
	~Material();
	Material &operator=(const Material &) = delete;

	Shader *shader;
	Texture *mainTexture;

	void SetFloat(const std::string &name, float value);
	void SetColor(const std::string &name, Color value);
	float GetFloat(const std::string &name, float otherwise = 0) const;

	std::unique_ptr<Material> Clone() const;

private:
	friend class Gpu;
	// Private, so that other code copies through Clone and each copy has an address of its own.
	// Shader and texture are shared, the maps are copied.
	Material(const Material &) = default;

	std::map<std::string, float> _floats;
	std::map<std::string, Color> _colors;
};

} // namespace engine
