/*
 * Draws meshes and the interface with OpenGL ES 3 into render textures or into an offscreen
 * framebuffer, which Show copies to the window. GL objects remember the context they were made in,
 * so that after Close and a new Open they are made again when next needed. Open comes first. A
 * camera's picture then takes BeginTarget, SetView, DrawMesh for the meshes and EndTarget, while
 * DrawInterface sets a view of its own and draws over the offscreen framebuffer. Use picks the
 * program for a pass, and SetValues fills its uniforms from the material, the globals and the
 * shader's defaults.
 */
#include "engine/draw/Gpu.h"

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Ui.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <cstring>
#include <map>
#include <sstream>
#include <stdexcept>

namespace engine {

namespace {

// Counts the contexts, because GL names of one mean nothing in the next.
unsigned lastContext = 0;
// Open sets a fresh number and Close sets 0. A GL object that has stored another number belongs to
// a context that is gone, so it is neither used nor deleted.
unsigned currentContext = 0; // 0: none

// Mesa's software renderer copies the picture to the X server itself, and hangs or crashes when that server has ended.
// Window::Present checks the server just before the copy, so all drawing has to be finished by then.
bool drawsInSoftware = false;

} // namespace

// Owns one GL texture. It is held by shared pointers, so that a global texture can keep the
// picture when its Texture is destroyed, see Forget.
struct GpuTexture {
	GLuint name = 0;
	unsigned context = currentContext;

	GpuTexture() { glGenTextures(1, &name); }
	~GpuTexture() {
		if (context == currentContext)
			glDeleteTextures(1, &name);
	}
};

// The framebuffer of the screen or of a texture. With several samples, a texture is drawn into a second framebuffer
// first.
struct GpuTarget {
	// Holds the finished picture with one sample per pixel.
	GLuint framebuffer = 0;
	GLuint samplesFramebuffer = 0; // 0: one sample per pixel
	// The screen uses both, a texture with several samples only the first, and other textures
	// neither.
	GLuint buffers[2] = {};        // colour, depth
	int width = 0;
	int height = 0;
	unsigned context = currentContext;

	~GpuTarget() {
		if (context != currentContext)
			return;
		// GL ignores the name 0, so targets that lack some of these objects need no special case.
		glDeleteFramebuffers(1, &framebuffer);
		glDeleteFramebuffers(1, &samplesFramebuffer);
		glDeleteRenderbuffers(2, buffers);
	}
};

struct GpuMesh {
	// Counted in indices, not in triangles or bytes.
	struct Range {
		std::size_t first = 0;
		std::size_t count = 0;
	};

	GLuint array = 0;
	// The index is the stream's number in Mesh: positions, colours, the uv channels and the
	// triangles' indices.
	GLuint buffers[Mesh::uvChannels + 3] = {};
	// Parts of the index buffer; empty if an index points past the vertices.
	Range all;
	// A triangle with both kinds of vertices is in both ranges. The Emit function of each pass
	// then picks the fragments that belong to it.
	Range opaque;      // triangles with an opaque vertex
	Range translucent; // triangles with a translucent vertex
	unsigned context = currentContext;

	GpuMesh() {
		glGenVertexArrays(1, &array);
		glGenBuffers(std::size(buffers), buffers);
	}
	~GpuMesh() {
		if (context != currentContext)
			return;
		glDeleteVertexArrays(1, &array);
		glDeleteBuffers(std::size(buffers), buffers);
	}
};

// A shader linked for one pass, with what ReadUniforms and ReadPragmas found out about it.
struct GpuProgram {
	struct Uniform {
		std::string name;
		GLint location;
		GLenum type;
		int unit;        // texture unit, for samplers
		Color otherwise; // default value
	};

	GLuint name = 0; // 0: the shader does not compile
	// Stays -1 if the program does not use the uniform. GL ignores values that are set at -1.
	GLint camera = -1;
	GLint time = -1;
	bool adds = false;
	std::vector<Uniform> uniforms;
	unsigned context = currentContext;

	~GpuProgram() {
		if (context == currentContext)
			glDeleteProgram(name);
	}
};

namespace {

// Once the texture is destroyed, shaders read `picture`.
struct GlobalTexture {
	// Not owned. None after Forget, which fills `picture` in its place.
	Texture *texture;
	std::shared_ptr<GpuTexture> picture;
};

// SetValues looks here when the material has no float of that name.
std::map<std::string, float> globalFloats;
// Never destroyed, so that it outlives all textures.
auto &globalTextures = *new std::map<std::string, GlobalTexture>;

// The screen and the white texture belong to the context: Open makes them, and Close drops them.
std::unique_ptr<GpuTarget> screen;
std::unique_ptr<Texture> whiteTexture;
// Stays in force for all draws until the next SetView. DrawInterface replaces it, too.
Gpu::View currentView;

// While this is 0, PrepareInterface makes the array and both buffers.
GLuint interfaceArray = 0;
GLuint interfaceVertices = 0;
GLuint interfaceIndices = 0;
std::size_t interfaceQuads = 0; // how many the index buffer has room for

const char *const vertexStart = R"(#version 300 es
#define VERTEX
#define varying out
precision highp float;
precision highp int;
precision highp sampler2D;
uniform mat4 _Camera;
uniform float _Time;
uniform sampler2D _MainTex;
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 uv0;
layout(location = 3) in vec2 uv1;
layout(location = 4) in vec2 uv2;
layout(location = 5) in vec2 uv3;
layout(location = 6) in vec2 uv4;
layout(location = 7) in vec2 uv5;
layout(location = 8) in vec2 uv6;
layout(location = 9) in vec2 uv7;
#line 1
)";

// Both stages compile the same source. `varying` becomes `out` in the vertex stage and `in` here,
// so one declaration serves both, and only the vertex stage defines VERTEX.
const char *const fragmentStart = R"(#version 300 es
#define varying in
precision highp float;
precision highp int;
precision highp sampler2D;
uniform float _Time;
uniform sampler2D _MainTex;
out vec4 emitted;
)";

// One for each Pass. Opaque and Translucent together draw every visible fragment once.
const char *const emitFunctions[] = {
	R"(void Emit(vec4 result) {
	if (result.a < 0.99)
		discard;
	emitted = vec4(result.rgb, 1.0);
}
#line 1
)",
	R"(void Emit(vec4 result) {
	if (result.a < 0.004 || result.a >= 0.99)
		discard;
	emitted = result;
}
#line 1
)",
	R"(void Emit(vec4 result) {
	if (result.a < 0.004)
		discard;
	emitted = result;
}
#line 1
)"};

// The pointer leads into the map, so it is valid only as long as the entry exists.
template<class T> const T *FindNamed(const std::map<std::string, T> &values, const std::string &name) {
	const auto value = values.find(name);
	return value == values.end() ? nullptr : &value->second;
}

// Compiles `start`, `emit` and `source` as one text. The caller owns the returned shader object.
// On failure the object is deleted and the first line of the compiler's message is thrown.
GLuint CompileStage(
	GLenum stage, const std::string &shader, const char *start, const char *emit, const std::string &source) {
	const GLuint name = glCreateShader(stage);
	const char *parts[] = {start, emit, source.c_str()};
	glShaderSource(name, 3, parts, nullptr);
	glCompileShader(name);
	GLint done = 0;
	glGetShaderiv(name, GL_COMPILE_STATUS, &done);
	if (done)
		return name;
	char text[500] = "";
	glGetShaderInfoLog(name, sizeof text, nullptr, text);
	glDeleteShader(name);
	// Ends the text at its first line break. Without one, strcspn returns the length, and the
	// final zero is just written again.
	text[std::strcspn(text, "\n")] = 0;
	throw std::runtime_error("the shader " + shader + " has an error in its " +
		(stage == GL_VERTEX_SHADER ? "vertex" : "fragment") + " stage: " + text);
}

// Compiles the source once for each stage and links the two. Only the Emit function differs
// between passes. The caller owns the program.
GLuint LinkProgram(const std::string &shader, const std::string &source, Gpu::Pass pass) {
	const GLuint vertex = CompileStage(GL_VERTEX_SHADER, shader, vertexStart, "", source);
	GLuint fragment = 0;
	try {
		fragment = CompileStage(GL_FRAGMENT_SHADER, shader, fragmentStart, emitFunctions[pass], source);
	} catch (...) {
		// Nothing else would free the vertex stage if the fragment stage fails.
		glDeleteShader(vertex);
		throw;
	}
	const GLuint program = glCreateProgram();
	glAttachShader(program, vertex);
	glAttachShader(program, fragment);
	glLinkProgram(program);
	// The program still has both stages attached, so GL only marks them here and frees them
	// together with the program.
	glDeleteShader(vertex);
	glDeleteShader(fragment);
	GLint done = 0;
	glGetProgramiv(program, GL_LINK_STATUS, &done);
	if (done)
		return program;
	char text[500] = "";
	glGetProgramInfoLog(program, sizeof text, nullptr, text);
	glDeleteProgram(program);
	text[std::strcspn(text, "\n")] = 0;
	throw std::runtime_error("the stages of the shader " + shader + " do not fit together: " + text);
}

void ReadPragmas(const std::string &source, GpuProgram &program) {
	std::istringstream lines(source);
	for (std::string line; std::getline(lines, line);) {
		std::istringstream words(line);
		std::string pragma, kind, name;
		// Lines of fewer than three words, or with a space after the `#`, are passed over.
		if (!(words >> pragma >> kind >> name) || pragma != "#pragma")
			continue;
		if (kind == "blend")
			program.adds = name == "add";
		if (kind != "value")
			continue;
		Color value{0, 0, 0, 0};
		words >> value.r >> value.g >> value.b >> value.a;
		for (GpuProgram::Uniform &uniform : program.uniforms)
			if (uniform.name == name)
				uniform.otherwise = value;
	}
}

// Lists the uniforms that the linked program really uses. The program has to be in use already,
// since glUniform1i writes to the current one.
void ReadUniforms(const std::string &shader, GpuProgram &program) {
	GLint count = 0;
	glGetProgramiv(program.name, GL_ACTIVE_UNIFORMS, &count);
	int unit = 0;
	for (GLint i = 0; i < count; i++) {
		char name[100] = "";
		GLint size = 0;
		GLenum type = 0;
		glGetActiveUniform(program.name, i, sizeof name, nullptr, &size, &type, name);
		const GLint location = glGetUniformLocation(program.name, name);
		if (!std::strcmp(name, "_Camera"))
			program.camera = location;
		else if (!std::strcmp(name, "_Time"))
			program.time = location;
		else if (type != GL_FLOAT && type != GL_FLOAT_VEC4 && type != GL_SAMPLER_2D)
			throw std::runtime_error(
				"the shader " + shader + " asks for " + name + ", which is neither float, vec4 nor sampler2D");
		else {
			// `unit` only matters for samplers. They get 0, 1, 2 and so on in the order in which
			// GL lists them. The program remembers its units, so SetValues only has to bind
			// textures to them.
			program.uniforms.push_back({name, location, type, unit, {0, 0, 0, 0}});
			if (type == GL_SAMPLER_2D)
				glUniform1i(location, unit++);
		}
	}
}

// Over a target alpha of 1, a source alpha of 0.25 gives 0.25 + 1 * (1 - 0.25) = 1. When adding,
// the colour below keeps its full weight.
void SetBlending(bool adds) {
	// An opaque target stays opaque, whatever is blended over it.
	glBlendFuncSeparate(GL_SRC_ALPHA, adds ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// Checks the framebuffer that is bound at the moment, so call it right after attaching the
// buffers.
void CheckFramebuffer(const char *what, int width, int height) {
	if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
		throw std::runtime_error("this device cannot draw " + std::to_string(width) + " x " + std::to_string(height) +
			" pixels into " + what);
}

// Makes the framebuffer that stands in for the screen: it always has 24 bits of depth, can be read at any time, and
// needs no window.
void PrepareScreen() {
	if (screen && screen->width == Screen::Width() && screen->height == Screen::Height())
		return;
	// After a change of size this deletes the old framebuffer together with its picture.
	screen = std::make_unique<GpuTarget>();
	screen->width = Screen::Width();
	screen->height = Screen::Height();
	glGenFramebuffers(1, &screen->framebuffer);
	glGenRenderbuffers(2, screen->buffers);
	glBindFramebuffer(GL_FRAMEBUFFER, screen->framebuffer);
	glBindRenderbuffer(GL_RENDERBUFFER, screen->buffers[0]);
	glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, screen->width, screen->height);
	glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, screen->buffers[0]);
	glBindRenderbuffer(GL_RENDERBUFFER, screen->buffers[1]);
	glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, screen->width, screen->height);
	glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, screen->buffers[1]);
	CheckFramebuffer("a renderbuffer", screen->width, screen->height);
}

// Fills one vertex buffer and ties it to the attribute `stream` of the vertex array that the
// caller has bound. Bytes are normalised, so a colour of 255 reaches the shader as 1.
template<class T>
void UploadStream(
	int stream, GLuint buffer, const std::vector<T> &values, std::size_t vertexCount, int components, GLenum type) {
	// A stream that is not set for every vertex reads as its default, see Open.
	if (values.empty() || values.size() < vertexCount) {
		glDisableVertexAttribArray(stream);
		return;
	}
	glBindBuffer(GL_ARRAY_BUFFER, buffer);
	glBufferData(GL_ARRAY_BUFFER, values.size() * sizeof(T), values.data(), GL_STREAM_DRAW);
	glVertexAttribPointer(stream, components, type, type == GL_UNSIGNED_BYTE, sizeof(T), nullptr);
	glEnableVertexAttribArray(stream);
}

// Leaves interfaceArray bound, with indices for at least `quads` quads. The indices depend only on
// a quad's number, so they are rebuilt only when there are too few.
void PrepareInterface(std::size_t quads) {
	if (!interfaceArray) {
		glGenVertexArrays(1, &interfaceArray);
		glGenBuffers(1, &interfaceVertices);
		glGenBuffers(1, &interfaceIndices);
		glBindVertexArray(interfaceArray);
		glBindBuffer(GL_ARRAY_BUFFER, interfaceVertices);
		const auto attribute = [](int index, int components, GLenum type, std::size_t offset) {
			glEnableVertexAttribArray(index);
			glVertexAttribPointer(index, components, type, type == GL_UNSIGNED_BYTE, sizeof(UiVertex),
				reinterpret_cast<const void *>(offset));
		};
		// Positions have two components here, so the shader's z reads as 0. `fill` arrives as uv1.
		attribute(0, 2, GL_FLOAT, offsetof(UiVertex, position));
		attribute(1, 4, GL_UNSIGNED_BYTE, offsetof(UiVertex, color));
		attribute(2, 2, GL_FLOAT, offsetof(UiVertex, uv));
		attribute(3, 2, GL_FLOAT, offsetof(UiVertex, fill));
		// The vertex array remembers this binding, unlike that of GL_ARRAY_BUFFER, which
		// DrawInterface therefore sets itself.
		glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, interfaceIndices);
	}
	glBindVertexArray(interfaceArray);
	if (quads <= interfaceQuads)
		return;
	// Room for twice the need, so that a slowly growing interface does not rebuild the buffer each
	// time: 100 quads make room for 200, and the next rebuild comes at 201.
	interfaceQuads = quads * 2;
	std::vector<std::uint32_t> indices;
	// Quad 2 owns the vertices 8 to 11 and becomes the triangles 8, 9, 10 and 8, 10, 11.
	for (std::uint32_t quad = 0; quad < interfaceQuads; quad++)
		for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
			indices.push_back(quad * 4 + corner);
	glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof indices[0], indices.data(), GL_STATIC_DRAW);
}

} // namespace

// Needs a current GL context. The number is set before anything else, because the objects made
// below store it.
void Gpu::Open() {
	currentContext = ++lastContext;
	whiteTexture = std::make_unique<Texture>("white", 1, 1, std::vector<Color32>{{255, 255, 255, 255}}, Filter::Point);
	// Defaults for streams that a mesh does not set: white as the colour, zero for the rest.
	glVertexAttrib4f(1, 1, 1, 1, 1);
	for (int stream = 2; stream < 2 + Mesh::uvChannels; stream++)
		glVertexAttrib4f(stream, 0, 0, 0, 1);
	// Rows of pixels follow each other without padding, both when reading and when uploading.
	glPixelStorei(GL_PACK_ALIGNMENT, 1);
	glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
	const char *renderer = reinterpret_cast<const char *>(glGetString(GL_RENDERER));
	drawsInSoftware = renderer && (std::strstr(renderer, "llvmpipe") || std::strstr(renderer, "softpipe"));
	PrepareScreen();
}

void Gpu::Close() {
	// The context frees its GL objects itself. Destructors leave them alone while no context is current.
	currentContext = 0;
	screen.reset();
	whiteTexture.reset();
	// Both have to be reset: the 0 makes PrepareInterface create new buffers, and without the
	// second it would take the new, empty index buffer for a filled one.
	interfaceArray = 0;
	interfaceQuads = 0;
}

// Binds and clears the target for the draws that follow. A texture with several samples shows them
// only after EndTarget.
void Gpu::BeginTarget(RenderTexture *target, Color background) {
	if (target) {
		Prepare(*target);
		const GpuTarget &gpu = *target->_target;
		glBindFramebuffer(GL_FRAMEBUFFER, gpu.samplesFramebuffer ? gpu.samplesFramebuffer : gpu.framebuffer);
		glViewport(0, 0, target->width, target->height);
	} else {
		PrepareScreen();
		glBindFramebuffer(GL_FRAMEBUFFER, screen->framebuffer);
		glViewport(0, 0, screen->width, screen->height);
	}
	// glClear obeys the scissor test and the depth mask, and a Translucent or Flat draw leaves the
	// mask off.
	glDisable(GL_SCISSOR_TEST);
	glDepthMask(GL_TRUE);
	glClearColor(background.r, background.g, background.b, background.a);
	// Render textures have no depth buffer. GL lets every fragment pass the depth test there, so
	// the order of drawing decides what covers what.
	glClear(GL_COLOR_BUFFER_BIT | (target ? 0 : GL_DEPTH_BUFFER_BIT));
}

// Merges the samples of each pixel into the texture that shaders read. Other targets are drawn
// directly and need nothing.
void Gpu::EndTarget(RenderTexture *target) {
	if (!target || !target->_target->samplesFramebuffer)
		return;
	glBindFramebuffer(GL_READ_FRAMEBUFFER, target->_target->samplesFramebuffer);
	glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target->_target->framebuffer);
	glBlitFramebuffer(
		0, 0, target->width, target->height, 0, 0, target->width, target->height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Gpu::SetView(const View &view) {
	currentView = view;
}

// Draws the mesh's triangles that matter for the pass. Opaque tests and writes depth, Translucent
// only tests it, and Flat ignores it. Run Opaque before Translucent, so that opaque surfaces hide
// what lies behind them.
void Gpu::DrawMesh(Mesh &mesh, const Material &material, Pass pass) {
	Upload(mesh);
	const GpuMesh &gpu = *mesh._gpu;
	// In these cases the Translucent pass can leave out triangles whose vertices are all opaque.
	// With any other texture it draws every triangle, and Emit discards the fragments that belong
	// to the Opaque pass.
	const bool isCutout = !material.mainTexture || material.mainTexture->IsCutout();
	const GpuMesh::Range range = pass == Opaque ? gpu.opaque
		: pass == Translucent && isCutout       ? gpu.translucent
												: gpu.all;
	// An empty range ends here, before a program is compiled for it.
	const GpuProgram *program = range.count && material.shader ? Use(*material.shader, pass) : nullptr;
	if (!program)
		return;
	if (pass == Flat)
		glDisable(GL_DEPTH_TEST);
	else
		glEnable(GL_DEPTH_TEST);
	// At equal depth, a later opaque mesh covers an earlier one, while a translucent fragment is
	// rejected.
	glDepthFunc(pass == Opaque ? GL_LEQUAL : GL_LESS);
	glDepthMask(pass == Opaque);
	if (pass == Opaque)
		glDisable(GL_BLEND);
	else
		glEnable(GL_BLEND);
	SetValues(*program, material, material.mainTexture);
	glBindVertexArray(gpu.array);
	// GL wants the start in bytes: a range that begins at index 300 starts at byte 600.
	glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(range.count), GL_UNSIGNED_SHORT,
		reinterpret_cast<const void *>(range.first * sizeof(std::uint16_t)));
}

// Draws the runs in their order, so later ones cover earlier ones. The screen's framebuffer has to
// exist, and its picture is kept underneath.
void Gpu::DrawInterface(const UiPicture &picture, float time) {
	if (picture.vertices.empty())
		return;
	// Looked up once, at the first picture that is not empty, and used for runs without a
	// material.
	static Shader *const plainShader = Shader::Find("Interface/image");
	static const Material plain(plainShader, nullptr);

	PrepareInterface(picture.vertices.size() / 4);
	glBindBuffer(GL_ARRAY_BUFFER, interfaceVertices);
	glBufferData(GL_ARRAY_BUFFER, picture.vertices.size() * sizeof(UiVertex), picture.vertices.data(), GL_STREAM_DRAW);
	glBindFramebuffer(GL_FRAMEBUFFER, screen->framebuffer);
	glViewport(0, 0, screen->width, screen->height);
	glDisable(GL_DEPTH_TEST);
	glEnable(GL_BLEND);
	const Vector2 half{screen->width / 2.f, screen->height / 2.f};
	// Makes one unit one pixel, counted from the lower left. With a width of 1280, center and
	// halfSize are 640, so x = 0 lands on -1 and x = 1280 on 1.
	SetView({half, half, time});
	for (const UiRun &run : picture.runs) {
		const Material &material = run.material ? *run.material : plain;
		const GpuProgram *program = material.shader ? Use(*material.shader, Flat) : nullptr;
		if (!program)
			continue;
		SetValues(*program, material, run.texture ? run.texture : material.mainTexture);
		glBindVertexArray(interfaceArray);
		// A negative width means no clipping. A negative height is raised to 0, because GL would
		// reject it and keep the previous run's rectangle.
		if (run.clip[2] < 0) {
			glDisable(GL_SCISSOR_TEST);
		} else {
			glEnable(GL_SCISSOR_TEST);
			glScissor(run.clip[0], run.clip[1], run.clip[2], std::max(run.clip[3], 0));
		}
		// Six indices of four bytes per quad: a run that begins at quad 10 starts at byte 240.
		glDrawElements(GL_TRIANGLES, run.quadCount * 6, GL_UNSIGNED_INT,
			reinterpret_cast<const void *>(run.firstQuad * 6 * sizeof(std::uint32_t)));
	}
	// Copying between framebuffers obeys the scissor test as well, so a leftover rectangle would
	// cut off the picture in Show.
	glDisable(GL_SCISSOR_TEST);
}

// Without a window the commands are only sent off. Otherwise the picture is copied to framebuffer
// 0, the window's own, but not yet presented.
void Gpu::Show(bool intoWindow) {
	if (!intoWindow) {
		glFlush();
		return;
	}
	glBindFramebuffer(GL_READ_FRAMEBUFFER, screen->framebuffer);
	glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
	glBlitFramebuffer(
		0, 0, screen->width, screen->height, 0, 0, screen->width, screen->height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
	if (drawsInSoftware)
		glFinish();
}

// Returns the top row first. GL delivers the bottom row first, so rows are swapped in pairs: of 5
// rows, 0 with 4 and 1 with 3, and the middle one stays.
std::vector<Color32> Gpu::ReadScreen(int &width, int &height) {
	width = screen->width;
	height = screen->height;
	std::vector<Color32> pixels(static_cast<std::size_t>(width) * height);
	glBindFramebuffer(GL_READ_FRAMEBUFFER, screen->framebuffer);
	glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
	for (int row = 0; row < height / 2; row++)
		std::swap_ranges(pixels.begin() + row * width, pixels.begin() + (row + 1) * width,
			pixels.begin() + (height - 1 - row) * width);
	// Whatever alpha the drawing left behind, the result is opaque.
	for (Color32 &pixel : pixels)
		pixel.a = 255;
	return pixels;
}

void Gpu::SetGlobal(const std::string &name, float value) {
	globalFloats[name] = value;
}

// Keeps only the pointer, so Forget has to be called before the texture is destroyed. None removes
// the entry.
void Gpu::SetGlobal(const std::string &name, Texture *value) {
	if (value)
		globalTextures[name] = {value, nullptr};
	else
		globalTextures.erase(name);
}

// Keeps the GL texture alive for the globals that refer to it. If it was never uploaded, or its
// context is gone, samplers of that name read white.
void Gpu::Forget(const Texture &texture) {
	for (auto &[name, global] : globalTextures)
		if (global.texture == &texture)
			global = {nullptr, texture._gpu};
}

// Returns none if the shader does not compile.
const GpuProgram *Gpu::Use(Shader &shader, Pass pass) {
	// A reference, so that the new program below is stored in the shader itself.
	std::shared_ptr<GpuProgram> &program = shader._programs[pass];
	// A shader that does not compile is stored with the name 0, so it is not tried again at every
	// draw, only in the next context.
	if (!program || program->context != currentContext) {
		program = std::make_shared<GpuProgram>();
		App::Guard([&shader, &program, pass] {
			program->name = LinkProgram(shader.name, shader._source, pass);
			glUseProgram(program->name);
			ReadUniforms(shader.name, *program);
			ReadPragmas(shader._source, *program);
		});
	}
	if (!program->name)
		return nullptr;
	glUseProgram(program->name);
	return program.get();
}

// Expects the program to be in use, since glUniform writes to the current one. Also binds the
// textures and sets the blending, which may differ from program to program.
void Gpu::SetValues(const GpuProgram &program, const Material &material, Texture *mainTexture) {
	// The depths that every camera sees, whatever its own z.
	constexpr float near = -9.9f, far = 40;
	// The edges of the view, center - halfSize and center + halfSize, land on -1 and 1. So do the
	// depths: z is 2 / 49.9, which takes -9.9 to -1 and 40 to 1.
	const float x = 1 / currentView.halfSize.x, y = 1 / currentView.halfSize.y, z = 2 / (far - near);
	// GL reads the matrix column by column, so the last four numbers are the shift.
	const float matrix[16] = {
		x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, -currentView.center.x * x, -currentView.center.y * y, -1 - near * z, 1};
	glUniformMatrix4fv(program.camera, 1, GL_FALSE, matrix);
	glUniform1f(program.time, currentView.time);

	for (const GpuProgram::Uniform &uniform : program.uniforms) {
		if (uniform.type == GL_FLOAT) {
			// The material's value wins over the global one, and that over the shader's default.
			// Colours have no globals.
			const float *value = FindNamed(material._floats, uniform.name);
			if (!value)
				value = FindNamed(globalFloats, uniform.name);
			glUniform1f(uniform.location, value ? *value : uniform.otherwise.r);
		} else if (uniform.type == GL_FLOAT_VEC4) {
			const Color *value = FindNamed(material._colors, uniform.name);
			const Color color = value ? *value : uniform.otherwise;
			glUniform4f(uniform.location, color.r, color.g, color.b, color.a);
		} else {
			// Samplers other than `_MainTex` get their texture only from the globals. A global
			// named `_MainTex` even replaces the main texture. Where nothing is found, the white
			// texture is used.
			Texture *texture = uniform.name == "_MainTex" ? mainTexture : nullptr;
			GLuint name = 0;
			if (const GlobalTexture *global = FindNamed(globalTextures, uniform.name)) {
				texture = global->texture;
				if (global->picture && global->picture->context == currentContext)
					name = global->picture->name;
			}
			// Upload binds the texture, too: choose the unit first.
			glActiveTexture(GL_TEXTURE0 + uniform.unit);
			if (!name)
				name = Upload(texture ? *texture : *whiteTexture);
			// Needed even after Upload, which returns without binding if the texture has not
			// changed.
			glBindTexture(GL_TEXTURE_2D, name);
		}
	}
	SetBlending(program.adds);
}

// Returns the GL name, after uploading the pixels if they are new to this context or have changed.
// A changed texture keeps its name.
unsigned Gpu::Upload(Texture &texture) {
	if (auto *target = dynamic_cast<RenderTexture *>(&texture)) {
		Prepare(*target);
		return texture._gpu->name;
	}
	const bool isNew = !texture._gpu || texture._gpu->context != currentContext;
	if (!isNew && !texture._changed)
		return texture._gpu->name;
	if (isNew)
		texture._gpu = std::make_shared<GpuTexture>();
	texture._changed = false;
	// Pictures begin with the top row, GL textures with the bottom row.
	std::vector<Color32> pixels;
	pixels.reserve(texture._pixels.size());
	// With a height of 3, the rows are copied in the order 2, 1, 0.
	for (int row = texture.height - 1; row >= 0; row--) {
		const auto start = texture._pixels.begin() + static_cast<std::ptrdiff_t>(row) * texture.width;
		pixels.insert(pixels.end(), start, start + texture.width);
	}
	const GLint filter = texture.filter == Filter::Point ? GL_NEAREST : GL_LINEAR;
	glBindTexture(GL_TEXTURE_2D, texture._gpu->name);
	// GL's default for shrinking expects mipmaps. With the single level uploaded here, the texture
	// would be incomplete.
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
	glTexImage2D(
		GL_TEXTURE_2D, 0, GL_RGBA8, texture.width, texture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
	return texture._gpu->name;
}

// Makes the texture and its framebuffers once per context. A picture drawn in an earlier context
// is not restored.
void Gpu::Prepare(RenderTexture &texture) {
	if (texture._target && texture._target->context == currentContext)
		return;
	texture._gpu = std::make_shared<GpuTexture>();
	texture._target = std::make_shared<GpuTarget>();
	GpuTarget &target = *texture._target;
	// SetValues can get here through Upload in the middle of a pass, so the target being drawn to
	// is remembered and bound again at the end.
	GLint before = 0;
	glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
	glBindTexture(GL_TEXTURE_2D, texture._gpu->name);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
	glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, texture.width, texture.height);
	glGenFramebuffers(1, &target.framebuffer);
	glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
	glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture._gpu->name, 0);
	CheckFramebuffer("a texture", texture.width, texture.height);
	glClearColor(0, 0, 0, 0);
	glClear(GL_COLOR_BUFFER_BIT);

	GLint mostSamples = 1;
	glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);
	// The device may allow fewer samples than the texture asks for: 8 become 4 where 4 is the
	// most. With 1, drawing goes straight into the texture.
	if (std::min(texture.samples, mostSamples) > 1) {
		glGenFramebuffers(1, &target.samplesFramebuffer);
		glGenRenderbuffers(1, target.buffers);
		glBindFramebuffer(GL_FRAMEBUFFER, target.samplesFramebuffer);
		glBindRenderbuffer(GL_RENDERBUFFER, target.buffers[0]);
		glRenderbufferStorageMultisample(
			GL_RENDERBUFFER, std::min(texture.samples, mostSamples), GL_RGBA8, texture.width, texture.height);
		glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, target.buffers[0]);
		CheckFramebuffer("a texture with several samples", texture.width, texture.height);
	}
	glBindFramebuffer(GL_FRAMEBUFFER, before);
}

// Brings the GL buffers up to date with the streams marked in `_changed`, one bit per stream. In a
// new context all bits are set, so everything is uploaded.
void Gpu::Upload(Mesh &mesh) {
	if (!mesh._gpu || mesh._gpu->context != currentContext) {
		mesh._gpu = std::make_shared<GpuMesh>();
		mesh._changed = ~0u;
	}
	if (!mesh._changed)
		return;
	GpuMesh &gpu = *mesh._gpu;
	const std::size_t count = mesh._positions.size();
	// New positions may change the number of vertices. A stream with fewer values than that is switched off, so all
	// streams are uploaded again.
	const std::uint32_t changed = mesh._changed & 1u << Mesh::PositionStream ? ~0u : mesh._changed;
	mesh._changed = 0;
	// The attributes and the index buffer set below are stored in this array, so it has to be
	// bound first.
	glBindVertexArray(gpu.array);
	if (changed & 1u << Mesh::PositionStream)
		UploadStream(Mesh::PositionStream, gpu.buffers[Mesh::PositionStream], mesh._positions, count, 3, GL_FLOAT);
	if (changed & 1u << Mesh::ColorStream)
		UploadStream(Mesh::ColorStream, gpu.buffers[Mesh::ColorStream], mesh._colors, count, 4, GL_UNSIGNED_BYTE);
	for (int channel = 0; channel < Mesh::uvChannels; channel++) {
		const int stream = Mesh::FirstUvStream + channel;
		if (changed & 1u << stream)
			UploadStream(stream, gpu.buffers[stream], mesh._uvs[channel], count, 2, GL_FLOAT);
	}
	// Colours decide which triangles are opaque, so a change of colours sorts the triangles again.
	// New positions do so, too, as they mark all streams.
	if (changed & (1u << Mesh::IndexStream | 1u << Mesh::ColorStream))
		UploadTriangles(mesh);
}

// Uploads all triangles and, where only some are translucent, also the opaque and the translucent ones separately, so
// that a pass can draw only those that it needs.
void Gpu::UploadTriangles(const Mesh &mesh) {
	GpuMesh &gpu = *mesh._gpu;
	// If an index is out of range, these stay empty, and DrawMesh skips the mesh instead of
	// reading past its buffers.
	gpu.all = gpu.opaque = gpu.translucent = {};
	const std::vector<std::uint16_t> &indices = mesh._indices;
	// Leaves out one or two indices at the end that do not make up a triangle.
	const std::size_t count = indices.size() - indices.size() % 3;
	for (const std::uint16_t index : indices)
		if (index >= mesh._positions.size()) {
			Log::Warning("a mesh of " + std::to_string(mesh._positions.size()) + " vertices has a triangle at vertex " +
				std::to_string(index) + " and is not drawn");
			return;
		}

	std::vector<std::uint16_t> opaque, translucent;
	// With too few colours, UploadStream switches the stream off and the mesh is drawn white, so
	// the colours must not count here either.
	if (mesh._colors.size() >= mesh._positions.size())
		for (std::size_t i = 0; i < count; i += 3) {
			const auto [lowest, highest] = std::minmax(
				{mesh._colors[indices[i]].a, mesh._colors[indices[i + 1]].a, mesh._colors[indices[i + 2]].a});
			// 253 of 255 is the first alpha of at least 0.99.
			if (highest >= 253)
				opaque.insert(opaque.end(), &indices[i], &indices[i] + 3);
			// Not an `else`: alphas of 255, 255 and 100 put a triangle into both lists.
			if (lowest < 253)
				translucent.insert(translucent.end(), &indices[i], &indices[i] + 3);
		}
	gpu.all = {0, count};
	std::vector<std::uint16_t> uploaded = indices;
	// Puts a part behind what is already there and returns its range. A part with all triangles
	// equals the full list and needs no copy. Of 12 indices with 9 opaque and 6 translucent ones,
	// the ranges are {12, 9} and {21, 6}.
	const auto append = [&uploaded, count](const std::vector<std::uint16_t> &part) -> GpuMesh::Range {
		if (part.size() == count)
			return {0, count};
		uploaded.insert(uploaded.end(), part.begin(), part.end());
		return {uploaded.size() - part.size(), part.size()};
	};
	if (opaque.empty() && translucent.empty())
		gpu.opaque = gpu.all; // a mesh without colours is white
	else {
		gpu.opaque = append(opaque);
		gpu.translucent = append(translucent);
	}
	// Goes to the vertex array that Upload has bound.
	glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, gpu.buffers[Mesh::IndexStream]);
	glBufferData(GL_ELEMENT_ARRAY_BUFFER, uploaded.size() * sizeof(std::uint16_t), uploaded.data(), GL_STREAM_DRAW);
}

} // namespace engine
