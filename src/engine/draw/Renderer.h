#pragma once

#include "engine/base/Color.h"
#include "engine/base/Vector3.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace engine {

class Camera;
class Material;
class Texture;

struct Drawn {
	const Mesh *mesh;
	const Material *material;
	int layer;
	const Camera *camera;
};

// Takes meshes for this frame, or for the next RenderNow of an on-demand camera, without copying them. Their vertices
// are places in the world. A camera skips meshes whose layer it does not see. On the screen, translucent fragments are
// blended after the opaque ones, by `order` and then as submitted. In a render texture, which has no depth, all are
// blended as submitted.
struct Renderer {
	static void DrawMesh(Mesh &mesh, Material &material, int layer, Camera &camera, int order = 0);
	// One pixel wide, for the main camera.
	static void DrawLine(Vector3 from, Vector3 to, Color color);
	// Values that every shader can read. A texture that was never set reads as white, a destroyed one as its last
	// picture.
	static void SetGlobal(const std::string &name, float value);
	static void SetGlobal(const std::string &name, Texture *value);
	// What active cameras were given to draw in the last frame, even without GL. Meshes of on-demand cameras are
	// copies, because the originals may change right after they were drawn.
	static const std::vector<Drawn> &Submitted();

	// For the engine alone.
	static void Render(Camera &camera);
	static void Forget(const Camera &camera);
	static void Forget(const Mesh &mesh);
	static void Forget(const Material &material);
};

// Base of components that show themselves in the world. Every camera that sees the layer of their object calls Draw,
// which passes their meshes to Renderer::DrawMesh.
class WorldGraphic : public Component {
public:
	WorldGraphic();
	~WorldGraphic() override;
	virtual void Draw(Camera &camera) = 0;

protected:
	// Includes the scale of all parents.
	Vector3 WorldScale() const;
	Vector3 ToWorld(Vector3 point) const;
};

class MeshRenderer : public WorldGraphic {
public:
	Mesh *mesh = nullptr;
	Material *material = nullptr;

	void Draw(Camera &camera) override;

private:
	Mesh _placed; // `mesh`, moved, turned and scaled like the object
};

} // namespace engine
