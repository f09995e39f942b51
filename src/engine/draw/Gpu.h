#pragma once

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"

#include <string>
#include <vector>

namespace engine {

class Material;
class Mesh;
class RenderTexture;
class Shader;
class Texture;
struct GpuProgram;
struct UiPicture;

// All calls of OpenGL ES, for the engine alone. Textures, meshes and shaders get their GL objects here when they are
// first drawn, and again in a new context.
class Gpu {
public:
	// How fragments reach the target. A shader is compiled for each pass that uses it.
	enum Pass {
		Opaque,      // opaque fragments, with depth
		Translucent, // translucent fragments in front of the opaque ones, blended
		Flat,        // all fragments, blended, without depth
	};

	struct View {
		Vector2 center;
		Vector2 halfSize;
		float time;
	};

	static void Open(); // call this when a new context is current
	static void Close();

	// Clears the texture (none: the screen). Meshes are then drawn into it.
	static void BeginTarget(RenderTexture *target, Color background);
	static void EndTarget(RenderTexture *target);
	static void SetView(const View &view);
	static void DrawMesh(Mesh &mesh, const Material &material, Pass pass);
	static void DrawInterface(const UiPicture &picture, float time);

	// Ends the frame and, if wanted, copies the picture into the window.
	static void Show(bool intoWindow);
	static std::vector<Color32> ReadScreen(int &width, int &height);

	static void SetGlobal(const std::string &name, float value);
	static void SetGlobal(const std::string &name, Texture *value);
	static void Forget(const Texture &texture);

private:
	static const GpuProgram *Use(Shader &shader, Pass pass);
	static void SetValues(const GpuProgram &program, const Material &material, Texture *mainTexture);
	static unsigned Upload(Texture &texture);
	static void Upload(Mesh &mesh);
	static void UploadTriangles(const Mesh &mesh);
	static void Prepare(RenderTexture &texture);
};

} // namespace engine
