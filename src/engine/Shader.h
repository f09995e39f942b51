#pragma once

#include <string>

namespace engine {

// A GLSL file below resources/, known by its name and compiled when it is first used.
class Shader {
public:
	static Shader *Find(const std::string &name); // or none

	std::string name;

private:
	friend class Gpu;
	explicit Shader(std::string name, std::string source) : name(std::move(name)), _source(std::move(source)) {}

	std::string _source;
	unsigned _programs[3] = {}; // opaque pass, translucent pass, targets without depth
};

} // namespace engine
