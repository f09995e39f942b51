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

// All calls of OpenGL ES. Textures, meshes and shaders are plain data elsewhere; their GL objects are made here when
// they are first drawn, and again in a new context. For the engine alone.
class Gpu {
public:
	// How the fragments of a mesh reach the target. A shader is compiled for each pass in which it is used.
	enum Pass {
		Opaque,      // only opaque fragments, with depth
		Translucent, // only translucent fragments that lie in front of the opaque ones, blended
		Flat,        // all fragments, blended, without depth
	};

	// The area of the world that a camera shows: its middle and half its size.
	struct View {
		Vector2 center;
		Vector2 halfSize;
		float time;
	};

	static void Open(); // to be called once a new context is current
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
