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
// are places in the world. A camera first draws the opaque fragments of all meshes whose layer it sees, then blends
// the translucent ones by `order`, those of equal order as submitted. In a render texture, which has no depth, it
// blends all in the order of submission.
struct Renderer {
	static void DrawMesh(Mesh &mesh, Material &material, int layer, Camera &camera, int order = 0);
	// Draws a line one pixel wide, which the main camera sees.
	static void DrawLine(Vector3 from, Vector3 to, Color color);
	// Values that every shader can read. A texture that was never set reads as white. After a texture is destroyed,
	// shaders read its last picture until another texture is set.
	static void SetGlobal(const std::string &name, float value);
	static void SetGlobal(const std::string &name, Texture *value);
	// What active cameras were given to draw in the last frame, even without GL. Meshes of cameras that render on
	// demand are copies, because the originals may change right after they were drawn.
	static const std::vector<Drawn> &Submitted();

	// Only the engine calls these.
	static void Render(Camera &camera);
	static void Forget(const Camera &camera);
	static void Forget(const Mesh &mesh);
	static void Forget(const Material &material);
};

// Base of components that show themselves in the world: every camera that sees the layer of their
// object asks them for their meshes when it renders.
class WorldGraphic : public Component {
public:
	WorldGraphic();
	~WorldGraphic() override;
	virtual void Draw(Camera &camera) = 0;

protected:
	// The object's scale, multiplied by that of all its parents.
	Vector3 WorldScale() const;
	// Where a point of the object lies in the world.
	Vector3 ToWorld(Vector3 point) const;
};

// Shows a mesh at its object's place every frame.
class MeshRenderer : public WorldGraphic {
public:
	Mesh *mesh = nullptr;
	Material *material = nullptr;

	void Draw(Camera &camera) override;

private:
	Mesh _placed; // `mesh`, moved, turned and scaled like the object
};

} // namespace engine
