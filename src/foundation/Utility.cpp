#include "foundation/Utility.h"

#include "engine/scene/SceneObject.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Errors.h"

#include <cmath>
#include <limits>
#include <memory>
#include <zlib.h>

namespace tolvaren {

namespace {

constexpr int rawDeflate = -15; // window bits of a stream without header and checksum

// Runs one zlib stream over whole buffers; both directions differ only in the two calls.
template<class Step>
std::vector<std::uint8_t> RunStream(
	z_stream &stream, std::span<const std::uint8_t> input, std::size_t firstRoom, Step &&step) {
	if (input.size() > std::numeric_limits<uInt>::max())
		throw Error("Too much data to pack at once!");
	stream.next_in = const_cast<Bytef *>(input.data());
	stream.avail_in = static_cast<uInt>(input.size());
	std::vector<std::uint8_t> output(std::max<std::size_t>(firstRoom, 64));
	std::size_t filled = 0;
	for (;;) {
		const std::size_t room = std::min<std::size_t>(output.size() - filled, std::numeric_limits<uInt>::max());
		stream.next_out = output.data() + filled;
		stream.avail_out = static_cast<uInt>(room);
		const int result = step();
		filled += room - stream.avail_out;
		if (result == Z_STREAM_END)
			break;
		if (stream.avail_out > 0 || (result != Z_OK && result != Z_BUF_ERROR))
			throw Error("The packed data is damaged!");
		if (output.size() >= Utility::largestInflated)
			throw Error("The packed data is too large!");
		output.resize(std::min(output.size() * 2, Utility::largestInflated));
	}
	output.resize(filled);
	return output;
}

} // namespace

std::vector<std::uint8_t> Utility::DeflateCompress(std::span<const std::uint8_t> rawData) {
	z_stream stream{};
	if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, rawDeflate, 8, Z_DEFAULT_STRATEGY) != Z_OK)
		throw Error("Packing data failed!");
	const std::unique_ptr<z_stream, int (*)(z_stream *)> end(&stream, deflateEnd);
	return RunStream(
		stream, rawData, deflateBound(&stream, rawData.size()), [&] { return deflate(&stream, Z_FINISH); });
}

std::vector<std::uint8_t> Utility::DeflateDecompress(std::span<const std::uint8_t> compressedData) {
	z_stream stream{};
	if (inflateInit2(&stream, rawDeflate) != Z_OK)
		throw Error("Unpacking data failed!");
	const std::unique_ptr<z_stream, int (*)(z_stream *)> end(&stream, inflateEnd);
	return RunStream(stream, compressedData, compressedData.size() * 4, [&] { return inflate(&stream, Z_NO_FLUSH); });
}

float Utility::GetAngle(Vector2 direction) {
	return std::atan2(direction.y, direction.x) * 57.29578f;
}

Vector2 Utility::GetDirection(float angle) {
	const float radians = angle * 0.017453292f;
	return {std::cos(radians), std::sin(radians)};
}

float Utility::CalculateParabola(Vector2 fromPosition, Vector2 targetPosition, float speed, float elevation) {
	const float radians = elevation * 0.017453292f;
	const float vertical = std::sin(radians) * speed;
	const float root = std::sqrt(0.294f + vertical * vertical);
	const float time = std::max((vertical + root) * 0.5f / 4.9f, (root - vertical) * 0.5f / 4.9f);
	return std::cos(radians) * speed * time / Distance(fromPosition, targetPosition);
}

float Utility::CalculateSmoothParabola(
	Vector2 fromPosition, Vector2 targetPosition, float maxDistance, float speed, float gravity) {
	const float time = std::min(maxDistance, Distance(fromPosition, targetPosition)) / speed;
	return (time * (gravity * 0.5f * time) - 0.15f) / time;
}

void Utility::ScaleTextRendererUIHeightAsParentMax(
	const std::string &text, engine::Text &textRenderer, const engine::UiRect &parent) {
	engine::UiRect &rect = textRenderer.Object().Require<engine::UiRect>();
	textRenderer.text = text;
	rect.SetHeight(textRenderer.PreferredHeight(rect.Width()));
	ScaleRectTransformHeightAsParentMax(parent, rect);
}

void Utility::ScaleRectTransformHeightAsParentMax(const engine::UiRect &parent, engine::UiRect &item) {
	item.SetHeight(std::max(parent.Height(), item.Height()));
}

void Utility::ScaleRectTransformWidthAsParentMax(const engine::UiRect &parent, engine::UiRect &item) {
	item.SetWidth(std::max(parent.Width(), item.Width()));
}

void Utility::ResetScrollablePositionVertical(const engine::UiRect &parent, engine::UiRect &item) {
	item.SetAnchoredPosition({item.AnchoredPosition().x, std::min(0.f, (parent.Height() - item.Height()) / 2)});
}

void Utility::ResetScrollablePositionHorizontal(const engine::UiRect &parent, engine::UiRect &item) {
	item.SetAnchoredPosition({std::max(0.f, (item.Width() - parent.Width()) / 2), item.AnchoredPosition().y});
}

} // namespace tolvaren
