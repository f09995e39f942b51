#pragma once

#include "engine/base/Handle.h"
#include "foundation/Types.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <array>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {
class Camera;
class Material;
} // namespace engine

namespace tolvaren {

class BatchTextureAtlas;
struct BatchRectangle;

// Data of a quad for the shaders: two numbers for each corner, from the bottom left clockwise.
struct BatchUserData {
	float c0x = 0, c0y = 0;
	float c1x = 0, c1y = 0;
	float c2x = 0, c2y = 0;
	float c3x = 0, c3y = 0;
};

// Draws pictures in the world. Their quads are added in every frame anew:
//     batch.Clear();
//     batch.CenterSet(texture, cell, x, y, depth, 1, 1);  // as often as needed
//     batch.UpdateMeshes();
//     batch.Render();
// Quads of one material share meshes, which saves draw calls. Clear and CenterSet are for one
// thread at a time, which may be a worker; the last two steps belong to the main thread.
class SpriteBatch {
public:
	// A mesh holds `maxQuadCount` quads, at most 16384. `initialMeshCount` and `defaultTargetListSize` (meshes of one
	// material) only reserve memory. Each slot of user data reaches the shaders as a channel of its own: uv2, uv3...
	SpriteBatch(int initialMeshCount, int maxQuadCount, int userDataCount, int defaultTargetListSize,
		engine::Camera &targetCamera, int targetLayer);
	~SpriteBatch();
	SpriteBatch(const SpriteBatch &) = delete;
	SpriteBatch &operator=(const SpriteBatch &) = delete;

	const int maxQuadCount;
	const int userDataCount;
	const int targetLayer;
	int order = 0; // translucent pictures lie on top of those of batches with a lower order

	// Also makes the colour white and the user data zero.
	void Clear();

	// The colour of the quads that follow.
	void SetColor32(Color32 tint) { _verticesColor32 = tint; }
	void SetColor32(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) { SetColor32({r, g, b, a}); }
	void ClearColor() { SetColor32(255, 255, 255, 255); }
	// The user data of the quads that follow.
	void SetUserData(int index, float x, float y) { SetUserData(index, {x, y, x, y, x, y, x, y}); }
	void SetUserData(int index, const BatchUserData &userDataInput);

	// Adds a cell of an atlas; x and y are its middle, smaller z is nearer. Throws for a null atlas or an unknown cell.
	void CenterSet(const BatchTextureAtlas *atlas, int textureID, float x, float y, float z, float sizeX, float sizeY);
	void CenterSet(const BatchTextureAtlas *atlas, int textureID, const BatchRectangle &rectangle, float z);

	// Like CenterSet, but for several threads at once. Slots that `userData` leaves out are zero.
	void AtomicCenterSet(const BatchTextureAtlas *atlas, int textureID, float x, float y, float z, float sizeX,
		float sizeY, Color32 color, std::span<const BatchUserData> userData);
	void AtomicCenterSet(const BatchTextureAtlas *atlas, int textureID, const BatchRectangle &rectangle, float z,
		Color32 color, std::span<const BatchUserData> userData);

	// Copies the added quads into the meshes that Render draws.
	void UpdateMeshes();
	// Draws the materials in the order in which they were first used.
	void Render();

	int DrawCall() const { return _drawCallID; } // how many meshes the next Render draws
	int MeshCount() const { return static_cast<int>(_meshes.size()); }

private:
	struct MeshProperties;
	using MeshList = std::vector<MeshProperties *>;

	MeshProperties *FindMesh(const BatchTextureAtlas *atlas, int textureID);
	MeshProperties &OpenMesh(const BatchTextureAtlas *atlas, int textureID);
	void Append(MeshProperties &mesh, const std::array<Vector2, 4> &cell, const BatchRectangle &rectangle, float z);
	template<class... Place> void AppendFirst(const BatchTextureAtlas *atlas, int textureID, Place... place);
	void AddMesh();
	template<class Call> void ForEachMesh(Call &&call);

	const int _defaultTargetListSize;
	engine::Handle<engine::Camera> _targetCamera;
	std::vector<std::uint16_t> _cachedTriangles; // indices of a full mesh; smaller ones use the first of them

	std::vector<std::unique_ptr<MeshProperties>> _meshes; // the first _drawCallID are in use, at least one is spare
	std::vector<std::unique_ptr<MeshList>> _targetPool;   // a list for each mesh, lent to the materials of this frame
	UnsafeDictionary<engine::Material *, MeshList *> _batchList;
	int _drawCallID = 0;

	// The mesh of a material's last quad. Several are kept, because neighbouring tiles often differ in material.
	struct LastMesh {
		engine::Material *material = nullptr;
		MeshProperties *mesh = nullptr;
	};
	static std::size_t LastMeshOf(const engine::Material &material) {
		return reinterpret_cast<std::uintptr_t>(&material) / 32 % 64;
	}
	std::array<LastMesh, 64> _lastMeshes;

	Color32 _verticesColor32{255, 255, 255, 255};
	std::vector<BatchUserData> _userData;
	std::mutex _drawLock; // for AtomicCenterSet: guards the choice of a mesh and of a place in it
};

} // namespace tolvaren
