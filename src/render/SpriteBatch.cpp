/*
 * Collects quads into vertex arrays that are allocated at full size and reused from frame to
 * frame. A quad first tries the mesh its material used last, through FindMesh; failing that,
 * OpenMesh checks the arguments, looks the material up and takes the next unused mesh if needed.
 * _batchList holds the meshes of each material, and UpdateMeshes and Render walk through it, so a
 * mesh that is not listed there is never drawn. Clear has to reset the list, the counts and the
 * cached meshes together.
 */
#include "render/SpriteBatch.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "foundation/Errors.h"
#include "render/BatchRectangle.h"
#include "render/BatchTextureAtlas.h"

#include <bit>
#include <cstring>

namespace tolvaren {

namespace {

using QuadCorners = std::array<Vector2, 4>;

// Four numbers that are written at once, which is quicker.
using Four = float __attribute__((vector_size(16)));

// Copies bytes, because the places written to need not be aligned to 16 bytes.
void Put(void *place, Four numbers) {
	std::memcpy(place, &numbers, sizeof(numbers));
}

} // namespace

// Each quad has four vertices: bottom left, top left, top right, bottom right.
struct SpriteBatch::MeshProperties {
	// The arrays never grow after construction, so AtomicCenterSet can write to them outside its
	// lock. Only the first drawVertCount entries belong to this frame.
	std::vector<Vector3> vertices;
	std::vector<Vector2> uv;            // in the atlas
	std::vector<Vector2> batchPosition; // the middle of the vertex's quad
	std::vector<std::vector<Vector2>> userData;
	std::vector<Color32> colors;
	const int maxVertCount;
	int drawVertCount = 0;

	engine::Mesh mesh;
	engine::Material *material = nullptr;

	MeshProperties(int vertexCount, int userDataCount)
		: vertices(vertexCount), uv(vertexCount), batchPosition(vertexCount),
		  userData(userDataCount, std::vector<Vector2>(vertexCount)), colors(vertexCount), maxVertCount(vertexCount) {}

	// Equality is enough: the count grows by 4 and the maximum is a multiple of 4.
	bool IsFull() const { return drawVertCount == maxVertCount; }

	void Write(int vertex, const QuadCorners &cell, const BatchRectangle &place, float z, Color32 color) {
		float *corner = &vertices.data()[vertex].x, *texel = &uv.data()[vertex].x;
		float *middle = &batchPosition.data()[vertex].x;
		void *tint = &colors.data()[vertex];
		// Three writes of four floats fill four vertices of three floats, so x, y and z run on
		// across the writes.
		Put(corner, Four{place.bottomLeftX, place.bottomLeftY, z, place.topLeftX});
		Put(corner + 4, Four{place.topLeftY, z, place.topRightX, place.topRightY});
		Put(corner + 8, Four{z, place.bottomRightX, place.bottomRightY, z});
		std::memcpy(texel, &cell, sizeof(cell));
		const Four center{place.centerX, place.centerY, place.centerX, place.centerY};
		Put(middle, center);
		Put(middle + 4, center);
		// Carries the four bytes of the colour as one float, so that a single write fills all four
		// vertices. No arithmetic may touch it, as its value as a number means nothing.
		const float bytes = std::bit_cast<float>(color);
		Put(tint, Four{bytes, bytes, bytes, bytes});
	}

	void WriteUserData(int vertex, std::span<const BatchUserData> data) {
		// Goes through the slots of the mesh, not of the input: missing ones overwrite old data
		// with zeros, and surplus ones are ignored.
		for (std::size_t slot = 0; slot < userData.size(); slot++) {
			const BatchUserData value = slot < data.size() ? data[slot] : BatchUserData{};
			Vector2 *corner = userData[slot].data() + vertex;
			corner[0] = {value.c0x, value.c0y};
			corner[1] = {value.c1x, value.c1y};
			corner[2] = {value.c2x, value.c2y};
			corner[3] = {value.c3x, value.c3y};
		}
	}

	void Upload(const std::vector<std::uint16_t> &triangles) {
		mesh.SetVertices(vertices.data(), drawVertCount);
		// Four vertices need six indices, so two quads upload 8 vertices and 12 indices.
		mesh.SetIndices(triangles.data(), drawVertCount / 4 * 6);
		mesh.SetUv(0, uv.data(), drawVertCount);
		mesh.SetUv(1, batchPosition.data(), drawVertCount);
		for (std::size_t slot = 0; slot < userData.size(); slot++)
			mesh.SetUv(2 + static_cast<int>(slot), userData[slot].data(), drawVertCount);
		mesh.SetColors(colors.data(), drawVertCount);
	}
};

SpriteBatch::SpriteBatch(int initialMeshCount, int maxQuadCount, int userDataCount, int defaultTargetListSize,
	engine::Camera &targetCamera, int targetLayer)
	: maxQuadCount(maxQuadCount), userDataCount(userDataCount), targetLayer(targetLayer),
	  _defaultTargetListSize(defaultTargetListSize), _targetCamera(targetCamera), _userData(userDataCount) {
	// 16384 quads have 65536 vertices, whose last index, 65535, is the largest that 16 bits hold.
	if (maxQuadCount < 1 || maxQuadCount > 16384)
		throw OutOfRangeError("A mesh of a sprite batch holds 1 to 16384 quads!");
	_cachedTriangles.reserve(maxQuadCount * 6);
	// Two triangles for each quad: quad 1 gives 4, 5, 6 and 4, 6, 7.
	for (int quad = 0; quad < maxQuadCount; quad++)
		for (const int corner : {0, 1, 2, 0, 2, 3})
			_cachedTriangles.push_back(static_cast<std::uint16_t>(quad * 4 + corner));
	// Makes one mesh even for a count of 0, because OpenMesh relies on a spare one.
	do
		AddMesh();
	while (MeshCount() < initialMeshCount);
}

SpriteBatch::~SpriteBatch() = default;

void SpriteBatch::Clear() {
	for (int i = 0; i < _drawCallID; i++)
		_meshes[i]->drawVertCount = 0;
	_batchList.Clear();
	_drawCallID = 0;
	// A cached mesh left from the last frame would still match its material and take quads, though
	// _batchList no longer lists it.
	_lastMeshes = {};
	ClearColor();
	_userData.assign(userDataCount, {});
}

void SpriteBatch::SetUserData(int index, const BatchUserData &userDataInput) {
	if (index < 0 || index >= userDataCount)
		throw OutOfRangeError("The sprite batch has no user data " + std::to_string(index) + "!");
	_userData[index] = userDataInput;
}

// The cached mesh for the next quad. If null, call OpenMesh, which finds one or throws.
inline SpriteBatch::MeshProperties *SpriteBatch::FindMesh(const BatchTextureAtlas *atlas, int textureID) {
	// As unsigned, a negative cell number becomes a huge one, so one comparison covers both ends.
	if (!atlas || static_cast<unsigned>(textureID) >= static_cast<unsigned>(atlas->textureCount))
		return nullptr;
	// Materials that fall on the same slot merely displace each other, and OpenMesh finds them
	// again through _batchList. An empty slot has a null material, which matches none, so its null
	// mesh is not followed.
	const LastMesh &last = _lastMeshes[LastMeshOf(atlas->material)];
	return last.material == &atlas->material && !last.mesh->IsFull() ? last.mesh : nullptr;
}

SpriteBatch::MeshProperties &SpriteBatch::OpenMesh(const BatchTextureAtlas *atlas, int textureID) {
	if (!atlas)
		throw Error("A quad was added without a texture atlas!");
	if (textureID < 0 || textureID >= atlas->textureCount)
		throw OutOfRangeError("The texture atlas has no cell " + std::to_string(textureID) + "!");

	engine::Material &material = atlas->material;
	MeshList **known = _batchList.Find(&material);
	// A new material borrows the list with the number of the mesh it is about to take, and
	// _drawCallID then moves on, so no two share one. If A fills mesh 0 and goes on in mesh 1, B
	// gets list 2 and mesh 2.
	MeshList &list = known ? **known : *_batchList.Add(&material, _targetPool[_drawCallID].get());
	// The list may still hold meshes of an earlier frame; clearing keeps its memory.
	if (!known)
		list.clear();
	if (!known || list.back()->IsFull()) {
		list.push_back(_meshes[_drawCallID].get());
		list.back()->material = &material;
		// Restores the spare mesh at once. Growing _meshes moves only the owning pointers, so
		// meshes in use keep their addresses.
		if (++_drawCallID == MeshCount())
			AddMesh();
	}
	_lastMeshes[LastMeshOf(material)] = {&material, list.back()};
	return *list.back();
}

inline void SpriteBatch::Append(
	MeshProperties &mesh, const QuadCorners &cell, const BatchRectangle &rectangle, float z) {
	const int vertex = mesh.drawVertCount;
	mesh.drawVertCount = vertex + 4;
	mesh.Write(vertex, cell, rectangle, z, _verticesColor32);
	if (userDataCount > 0)
		mesh.WriteUserData(vertex, _userData);
}

// Not inlined, so that CenterSet need not push registers that only this function uses.
template<class... Place>
[[gnu::noinline]] void SpriteBatch::AppendFirst(const BatchTextureAtlas *atlas, int textureID, Place... place) {
	// Leaves a mesh with room in the cache, so the CenterSet below takes its quick path and does
	// not come back here. Bad arguments throw before that.
	OpenMesh(atlas, textureID);
	CenterSet(atlas, textureID, place...);
}

void SpriteBatch::CenterSet(
	const BatchTextureAtlas *atlas, int textureID, float x, float y, float z, float sizeX, float sizeY) {
	if (MeshProperties *mesh = FindMesh(atlas, textureID)) [[likely]]
		Append(*mesh, atlas->uvCorners.data()[textureID], BatchRectangle(x, y, sizeX, sizeY), z);
	else
		AppendFirst(atlas, textureID, x, y, z, sizeX, sizeY);
}

void SpriteBatch::CenterSet(const BatchTextureAtlas *atlas, int textureID, const BatchRectangle &rectangle, float z) {
	if (MeshProperties *mesh = FindMesh(atlas, textureID)) [[likely]]
		Append(*mesh, atlas->uvCorners.data()[textureID], rectangle, z);
	else
		AppendFirst(atlas, textureID, rectangle, z);
}

void SpriteBatch::AtomicCenterSet(const BatchTextureAtlas *atlas, int textureID, float x, float y, float z, float sizeX,
	float sizeY, Color32 color, std::span<const BatchUserData> userData) {
	AtomicCenterSet(atlas, textureID, BatchRectangle(x, y, sizeX, sizeY), z, color, userData);
}

void SpriteBatch::AtomicCenterSet(const BatchTextureAtlas *atlas, int textureID, const BatchRectangle &rectangle,
	float z, Color32 color, std::span<const BatchUserData> userData) {
	MeshProperties *mesh;
	int vertex;
	{
		// Only choosing the mesh and reserving four vertices need the lock. If OpenMesh throws,
		// the lock is released and no vertices are reserved.
		const std::lock_guard lock(_drawLock);
		mesh = FindMesh(atlas, textureID);
		if (!mesh)
			mesh = &OpenMesh(atlas, textureID);
		vertex = mesh->drawVertCount;
		mesh->drawVertCount += 4;
	}
	// No other thread writes these vertices.
	mesh->Write(vertex, atlas->uvCorners[textureID], rectangle, z, color);
	mesh->WriteUserData(vertex, userData);
}

void SpriteBatch::AddMesh() {
	// Both vectors grow together, so that a mesh number is also a valid list number.
	_meshes.push_back(std::make_unique<MeshProperties>(maxQuadCount * 4, userDataCount));
	_targetPool.push_back(std::make_unique<MeshList>());
	_targetPool.back()->reserve(_defaultTargetListSize);
}

template<class Call> void SpriteBatch::ForEachMesh(Call &&call) {
	for (const auto &[material, list] : _batchList)
		for (MeshProperties *mesh : *list)
			call(*mesh);
}

void SpriteBatch::UpdateMeshes() {
	// Uploads the counts as they stand, so quads of all threads must be complete by now.
	ForEachMesh([this](MeshProperties &mesh) { mesh.Upload(_cachedTriangles); });
}

void SpriteBatch::Render() {
	ForEachMesh([this](MeshProperties &mesh) {
		engine::Renderer::DrawMesh(mesh.mesh, *mesh.material, targetLayer, *_targetCamera, order);
	});
}

} // namespace tolvaren
