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

// All that speaks OpenGL ES. Textures, meshes and shaders are plain records elsewhere; they get their
// counterparts here when they are first drawn, and get new ones when another context has taken the
// place of theirs. Only the renderer and the window call it.
class Gpu {
public:
	// How the fragments of a mesh reach the target. Every shader is compiled once for each.
	enum Pass {
		Opaque,      // only those that hide what is behind them, with depth
		Translucent, // only the others, blended, behind what the first pass drew
		Flat,        // all in one go, blended, without depth
	};

	// What a camera sees: the middle and half the size of its picture in the world.
	struct View {
		Vector2 center;
		Vector2 halfSize;
		float time;
	};

	static void Open(); // with a new context that is current
	static void Close();

	// Everything until the next call is drawn into this texture, or none for the screen.
	static void BeginTarget(RenderTexture *target, Color background);
	static void EndTarget(RenderTexture *target);
	static void SetView(const View &view);
	static void DrawMesh(Mesh &mesh, const Material &material, Pass pass);
	static void DrawInterface(const UiPicture &picture, float time);

	// Ends the frame; copies the picture into the window if there is one.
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
