#pragma once

#include <memory>
#include <string>

namespace engine {

struct GpuProgram;

// A GLSL file below resources/. It holds both stages, separated by #ifdef VERTEX, and may have these lines:
//     #include "Folder/name"               another file, with functions that several shaders share
//     #pragma blend add                    blending (see Gpu::Pass) adds the colour, times its alpha, to what is there
//     #pragma value _MulColor 1 1 1 1      what a uniform reads while neither material nor globals set it
// The vertex stage reads position, color, uv0 to uv7 and _Camera, the matrix that places positions on the screen. Both
// stages read _MainTex and _Time. The fragment stage ends with Emit(colour).
//
// _Time counts seconds and starts again at 0 after 20 pi of them. So that no wave jumps then, multiply it by 0.1 or a
// multiple of that, and use it only in sin and cos: sin(_Time * 1.3).
class Shader {
public:
	static Shader *Find(const std::string &name); // or none

	std::string name;

private:
	friend class Gpu;
	explicit Shader(std::string name, std::string source) : name(std::move(name)), _source(std::move(source)) {}

	std::string _source;
	std::shared_ptr<GpuProgram> _programs[3]; // one for each Gpu::Pass
};

} // namespace engine
