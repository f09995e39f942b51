/*
 * Fills the streams of a mesh in main memory and notes in `_changed` which of them wait for an
 * upload. The setters replace whole streams and set their bits; where they check a count or
 * channel, they do so before changing anything, so a refused call leaves the mesh as it was.
 */
#include "engine/draw/Mesh.h"

#include "engine/draw/Renderer.h"

#include <stdexcept>
#include <string>

namespace engine {

namespace {

// Indices have 16 bits and reach vertices 0 to 65535, so triangles cannot use more than 65536.
void CheckVertexCount(int count) {
	if (count < 0 || count > 65536)
		throw std::out_of_range("a mesh holds 65536 vertices at most, not " + std::to_string(count));
}

} // namespace

Mesh::~Mesh() {
	Renderer::Forget(*this);
}

void Mesh::CopyFrom(const Mesh &other) {
	_positions = other._positions;
	_indices = other._indices;
	for (int channel = 0; channel < uvChannels; channel++)
		_uvs[channel] = other._uvs[channel];
	_colors = other._colors;
	// Sets the bits of all streams, because `_gpu` stays this mesh's own and holds none of the new
	// data.
	_changed = ~0u;
}

void Mesh::Clear() {
	_positions.clear();
	_indices.clear();
	for (std::vector<Vector2> &uv : _uvs)
		uv.clear();
	_colors.clear();
	_changed = ~0u;
}

void Mesh::SetVertices(const Vector3 *positions, int count) {
	CheckVertexCount(count);
	_positions.assign(positions, positions + count);
	_changed |= 1u << PositionStream;
}

void Mesh::SetVertices(const Vertex *vertices, int count) {
	CheckVertexCount(count);
	_positions.clear();
	_colors.clear();
	_uvs[0].clear();
	for (int i = 0; i < count; i++) {
		_positions.push_back(vertices[i].position);
		_colors.push_back(vertices[i].color);
		_uvs[0].push_back(vertices[i].uv);
	}
	_changed |= 1u << PositionStream | 1u << ColorStream | 1u << FirstUvStream;
}

void Mesh::SetIndices(const std::uint16_t *indices, int count) {
	_indices.assign(indices, indices + count);
	_changed |= 1u << IndexStream;
}

void Mesh::SetUv(int channel, const Vector2 *values, int count) {
	if (channel < 0 || channel >= uvChannels)
		throw std::out_of_range("a mesh has no uv channel " + std::to_string(channel));
	CheckVertexCount(count);
	_uvs[channel].assign(values, values + count);
	// Channel 3 sets bit 5, as FirstUvStream is 2.
	_changed |= 1u << (FirstUvStream + channel);
}

void Mesh::SetColors(const Color32 *colors, int count) {
	CheckVertexCount(count);
	_colors.assign(colors, colors + count);
	_changed |= 1u << ColorStream;
}

} // namespace engine
