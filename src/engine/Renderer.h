#pragma once

#include "engine/Color.h"
#include "engine/Component.h"
#include "engine/Vector3.h"

#include <string>
#include <vector>

namespace engine {

class Camera;
class Material;
class Mesh;
class Texture;

struct Drawn {
	const Mesh *mesh;
	const Material *material;
	int layer;
	const Camera *camera;
};

// Takes meshes for this frame. A camera draws the opaque fragments of all of them first, then blends
// the translucent ones, by order and then as they were submitted.
struct Renderer {
	static void DrawMesh(Mesh &mesh, Material &material, int layer, Camera &camera, int order = 0);
	static void DrawLine(Vector3 from, Vector3 to, Color color);
	// Values that every shader can read. A texture never set reads white.
	static void SetGlobal(const std::string &name, float value);
	static void SetGlobal(const std::string &name, Texture *value);
	// What was submitted in the last frame, with readable meshes; also without GL.
	static const std::vector<Drawn> &Submitted();
};

// Shows a mesh at its object's place every frame.
class MeshRenderer : public Component {
public:
	Mesh *mesh = nullptr;
	Material *material = nullptr;
};

} // namespace engine
