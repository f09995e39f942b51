// The renderer against a bare loop of GL calls that draws the same quads.
#include "bench/Bench.h"
#include "engine/Frame.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Screen.h"

#include <GLES3/gl3.h>

#include <cstddef>
#include <memory>
#include <random>

namespace bench {

namespace {

// A frame holds 20 * 500 = 10,000 quads, or 40,000 vertices and 60,000 indices.
constexpr int batchCount = 20;
// Indices have 16 bits and start from 0 in each batch. 500 quads reach index 1999; above 16,384
// quads they would wrap.
constexpr int quadCount = 500;
constexpr int frames = 30;

// The data of one mesh, in the engine's own vertex layout, so that both contenders upload the same
// bytes.
struct Quads {
	std::vector<engine::Vertex> vertices;
	std::vector<std::uint16_t> indices;
};

// Small squares all over the screen, at depths like those of the game.
std::vector<Quads> MakeBatches(std::uint8_t alpha) {
	// Seeded anew in each call, so the opaque and the translucent batches have the same squares in
	// the same places.
	std::mt19937 random(1);
	// The bare loop's vertex shader divides by the same 12 and 6.75, so these ranges just fill its
	// picture. Change them together.
	std::uniform_real_distribution<float> x(-12, 12), y(-6.75f, 6.75f), depth(1, 18);
	std::vector<Quads> batches(batchCount);
	for (Quads &batch : batches)
		for (int quad = 0; quad < quadCount; quad++) {
			const engine::Vector3 middle{x(random), y(random), depth(random)};
			const float half = 0.15f;
			// Quads 0, 4, 8 and so on get `alpha`, which is 125 of the 500 in a batch.
			const engine::Color32 color{255, 255, 255, quad % 4 ? std::uint8_t{255} : alpha};
			batch.vertices.push_back({middle + engine::Vector3{-half, -half}, color, {0, 0}});
			batch.vertices.push_back({middle + engine::Vector3{-half, half}, color, {0, 1}});
			batch.vertices.push_back({middle + engine::Vector3{half, half}, color, {1, 1}});
			batch.vertices.push_back({middle + engine::Vector3{half, -half}, color, {1, 0}});
			// Two triangles that share the diagonal from corner 0 to corner 2. Quad 2 gives 8, 9,
			// 10 and 8, 10, 11.
			for (const int corner : {0, 1, 2, 0, 2, 3})
				batch.indices.push_back(static_cast<std::uint16_t>(quad * 4 + corner));
		}
	return batches;
}

// A round picture.
std::vector<engine::Color32> MakePixels() {
	std::vector<engine::Color32> pixels;
	for (int y = 0; y < 16; y++)
		for (int x = 0; x < 16; x++) {
			// Twice the distance from the middle, which lies between two pixels, so the values are
			// odd numbers from -15 to 15. At the edge 15 and 1 give 226, still opaque; 15 and 3
			// give 234, already clear.
			const int dx = 2 * x - 15, dy = 2 * y - 15;
			pixels.push_back({static_cast<std::uint8_t>(x * 16), static_cast<std::uint8_t>(y * 16), 128,
				static_cast<std::uint8_t>(dx * dx + dy * dy < 230 ? 255 : 0)});
		}
	return pixels;
}

// Camera, texture, material and meshes are made before the clock starts. Vertices and indices are
// uploaded again in every frame, as the bare loop does too.
double TimeRenderer(const std::vector<Quads> &batches) {
	engine::Camera &camera = engine::Scenes::Instantiate(
		{"", [](engine::SceneObject &root) {
			 root.Add<engine::Camera>();
		 }}).Require<engine::Camera>();
	engine::Texture texture("bench", 16, 16, MakePixels(), engine::Filter::Point);
	engine::Material material(engine::Shader::Find("Interface/image"), &texture);
	std::vector<std::unique_ptr<engine::Mesh>> meshes;
	for (int i = 0; i < batchCount; i++)
		meshes.push_back(std::make_unique<engine::Mesh>());
	const double ms = BestOf(frames, [&] {
		for (int i = 0; i < batchCount; i++) {
			meshes[i]->SetVertices(batches[i].vertices.data(), quadCount * 4);
			meshes[i]->SetIndices(batches[i].indices.data(), quadCount * 6);
			engine::Renderer::DrawMesh(*meshes[i], material, 0, camera);
		}
		engine::frame::Render();
		// GL may return before the drawing is done. Waiting here puts the graphics work into the
		// time as well.
		glFinish();
	});
	// The next round makes its own camera, so this one must not stay in the scene.
	engine::Scenes::Destroy(camera.Object());
	return ms;
}

GLuint CompileBare(GLenum stage, const char *source) {
	const GLuint shader = glCreateShader(stage);
	glShaderSource(shader, 1, &source, nullptr);
	glCompileShader(shader);
	return shader;
}

// The baseline: state is set once, and a frame is then one clear plus two uploads and one draw for
// each batch. It ignores the quads' depth and paints them in the order of the batches. Needs the
// GL context that App::Start has made.
double TimeBareLoop(const std::vector<Quads> &batches) {
	const GLuint program = glCreateProgram();
	glAttachShader(program, CompileBare(GL_VERTEX_SHADER, R"(#version 300 es
		layout(location = 0) in vec3 position;
		layout(location = 1) in vec4 color;
		layout(location = 2) in vec2 uv;
		out vec4 tint;
		out vec2 place;
		void main() {
			tint = color;
			place = uv;
			gl_Position = vec4(position.xy / vec2(12.0, 6.75), 0.0, 1.0);
		})"));
	glAttachShader(program, CompileBare(GL_FRAGMENT_SHADER, R"(#version 300 es
		precision highp float;
		uniform sampler2D picture;
		in vec4 tint;
		in vec2 place;
		out vec4 result;
		void main() { result = texture(picture, place) * tint; })"));
	glLinkProgram(program);
	glUseProgram(program);

	GLuint texture, target, framebuffer, array, buffers[2];
	const std::vector<engine::Color32> pixels = MakePixels();
	// The shader's `picture` is not set, and a sampler starts at 0, so the texture must be bound
	// to unit 0.
	glActiveTexture(GL_TEXTURE0);
	glGenTextures(1, &texture);
	glBindTexture(GL_TEXTURE_2D, texture);
	// There are no mipmaps, and GL's default filter asks for them: without this line the texture
	// would be incomplete.
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
	glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 16, 16, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
	glGenRenderbuffers(1, &target);
	glBindRenderbuffer(GL_RENDERBUFFER, target);
	// Gives the bare loop a target of its own, with as many pixels as the screen.
	glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, engine::Screen::Width(), engine::Screen::Height());
	glGenFramebuffers(1, &framebuffer);
	glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
	glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, target);
	glGenVertexArrays(1, &array);
	// Must be bound before the index buffer and the attributes, because the vertex array records
	// both.
	glBindVertexArray(array);
	glGenBuffers(2, buffers);
	glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
	glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
	// Each attribute refers to the array buffer bound at the time of the call, hence the binding
	// above. Bytes are normalized, so that a color's 255 reaches the shader as 1.0; floats pass as
	// they are.
	const auto attribute = [](int index, int components, GLenum type, std::size_t offset) {
		glEnableVertexAttribArray(index);
		glVertexAttribPointer(index, components, type, type == GL_UNSIGNED_BYTE, sizeof(engine::Vertex),
			reinterpret_cast<const void *>(offset));
	};
	attribute(0, 3, GL_FLOAT, offsetof(engine::Vertex, position));
	attribute(1, 4, GL_UNSIGNED_BYTE, offsetof(engine::Vertex, color));
	attribute(2, 2, GL_FLOAT, offsetof(engine::Vertex, uv));

	glDisable(GL_DEPTH_TEST);
	glEnable(GL_BLEND);
	glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
	const double ms = BestOf(frames, [&] {
		glClear(GL_COLOR_BUFFER_BIT);
		for (const Quads &batch : batches) {
			// Replaces the buffer's whole storage, so one buffer can serve all batches while
			// earlier draws still use the old contents.
			glBufferData(
				GL_ARRAY_BUFFER, batch.vertices.size() * sizeof(engine::Vertex), batch.vertices.data(), GL_STREAM_DRAW);
			glBufferData(GL_ELEMENT_ARRAY_BUFFER, batch.indices.size() * 2, batch.indices.data(), GL_STREAM_DRAW);
			// With an index buffer bound the null pointer means offset 0 in it.
			glDrawElements(GL_TRIANGLES, quadCount * 6, GL_UNSIGNED_SHORT, nullptr);
		}
		glFinish();
	});
	glDeleteProgram(program);
	glDeleteTextures(1, &texture);
	glDeleteRenderbuffers(1, &target);
	glDeleteFramebuffers(1, &framebuffer);
	glDeleteVertexArrays(1, &array);
	glDeleteBuffers(2, buffers);
	return ms;
}

const Benchmark drawing{"drawing 20 batches of 500 quads", [] {
							engine::App::Start(engine::AppMode::Offscreen);
							for (const std::uint8_t alpha : {std::uint8_t{255}, std::uint8_t{100}}) {
								const std::vector<Quads> batches = MakeBatches(alpha);
								// Measured in a statement of its own, so that the renderer's turn
								// surely comes before the bare loop's.
								const double renderer = TimeRenderer(batches);
								Report(alpha == 255 ? "pictures" : "pictures, a quarter of them translucent", renderer,
									"bare loop that blends", TimeBareLoop(batches), 1.5);
							}
							engine::App::End();
						}};

} // namespace

} // namespace bench
