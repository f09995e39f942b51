#pragma once

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

struct GpuMesh;

struct Vertex {
	Vector3 position;
	Color32 color;
	Vector2 uv;
};

// Triangles with at most 65536 vertices in all.
class Mesh {
public:
	static constexpr int uvChannels = 8;

	Mesh() = default;
	~Mesh();
	Mesh(const Mesh &) = delete;
	Mesh &operator=(const Mesh &) = delete;
	void CopyFrom(const Mesh &other);

	void Clear();
	void SetVertices(const Vector3 *positions, int count);
	void SetVertices(const Vertex *vertices, int count);
	void SetIndices(const std::uint16_t *indices, int count);
	void SetUv(int channel, const Vector2 *values, int count);
	void SetColors(const Color32 *colors, int count);

	const std::vector<Vector3> &Positions() const { return _positions; }
	const std::vector<std::uint16_t> &Indices() const { return _indices; }
	const std::vector<Vector2> &Uv(int channel) const { return _uvs[channel]; }
	const std::vector<Color32> &Colors() const { return _colors; }

private:
	friend class Gpu;

	// The streams in the order of the shaders' attributes, then the indices of the triangles.
	enum Stream { PositionStream, ColorStream, FirstUvStream, IndexStream = FirstUvStream + uvChannels, StreamCount };

	std::vector<Vector3> _positions;
	std::vector<std::uint16_t> _indices;
	std::vector<Vector2> _uvs[uvChannels];
	std::vector<Color32> _colors;
	std::uint32_t _changed = 0; // a bit for each stream that waits for its upload
	std::shared_ptr<GpuMesh> _gpu;
};

} // namespace engine
