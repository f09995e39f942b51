/*
 * Checks the sizes of pictures and render textures, and works out once whether a picture can be
 * drawn without blending.
 */
#include "engine/draw/Texture.h"

#include "engine/draw/Gpu.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

Texture::Texture(std::string path, int width, int height, std::vector<Color32> pixels, Filter filter)
	: path(std::move(path)), width(width), height(height), filter(filter), _pixels(std::move(pixels)) {
	// The cast comes before the multiplication, so that the product is not computed as an int. A 2
	// x 3 picture needs exactly 6 pixels. The message reads the member because the parameter of
	// the same name has been moved from.
	if (width < 1 || height < 1 || _pixels.size() != static_cast<std::size_t>(width) * height)
		throw std::runtime_error("the picture " + this->path + " cannot be " + std::to_string(width) + " x " +
			std::to_string(height) + " with " + std::to_string(_pixels.size()) + " pixels");
	// Bilinear filtering adds half transparent pixels at every edge.
	_cutout = filter == Filter::Point &&
		std::all_of(_pixels.begin(), _pixels.end(), [](Color32 pixel) { return pixel.a == 0 || pixel.a == 255; });
}

Texture::Texture(int width, int height) : width(width), height(height), filter(Filter::Bilinear) {}

// Runs after the destructor of a derived class, so only the Texture part is left here.
Texture::~Texture() {
	Gpu::Forget(*this);
}

RenderTexture::RenderTexture(int width, int height, int samples) : Texture(width, height), samples(samples) {
	if (width < 1 || height < 1)
		throw std::runtime_error(
			"a render texture cannot be " + std::to_string(width) + " x " + std::to_string(height) + " pixels");
}

} // namespace engine
