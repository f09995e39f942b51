#pragma once

#include "engine/base/Color.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {

struct GpuTarget;
struct GpuTexture;

enum class Filter { Point, Bilinear };

// Uploaded when it is first drawn. Any thread may read its size.
class Texture {
public:
	Texture(std::string path, int width, int height, std::vector<Color32> pixels, Filter filter);
	virtual ~Texture();
	Texture(const Texture &) = delete;
	Texture &operator=(const Texture &) = delete;

	std::string path;
	int width;
	int height;
	Filter filter;

	// width x height colours, rows from the top.
	const std::vector<Color32> &Pixels() const { return _pixels; }
	// Whether nothing needs blending: the filter is Point, and no pixel is half transparent.
	bool IsCutout() const { return _cutout; }

protected:
	friend class Gpu;

	Texture(int width, int height);

	std::vector<Color32> _pixels;
	bool _cutout = false;
	bool _changed = true; // not uploaded yet
	std::shared_ptr<GpuTexture> _gpu;
};

// A texture that cameras draw into, without depth. Transparent at first.
class RenderTexture : public Texture {
public:
	RenderTexture(int width, int height, int samples = 1);

	int samples; // per pixel; the device may support fewer

private:
	friend class Gpu;

	std::shared_ptr<GpuTarget> _target;
};

} // namespace engine
