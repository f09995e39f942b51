/*
 * Animates a text from a copied set of settings. Play resets all running state, so a renderer can
 * be used again, and TextUpdate then advances position, size, alpha and colour, each on its own
 * timer. StayAbove corrects the position that TextUpdate has just set, so it has to be called
 * after it. The settings stay unchanged in _played while the text runs.
 */
#include "render/FloatingTextMeshRenderer.h"

#include "foundation/Ease.h"
#include "foundation/SceneTemplate.h"
#include "foundation/Utility.h"
#include "render/TextMeshRenderer.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

constexpr float growSpeed = 8;

float PingPong(float time, float length) {
	// A length of 0 means no shrinking, and fmod by 0 would give NaN.
	if (length <= 0)
		return 0;
	// With length 0.125, a time of 0.2 is past the turning point and gives 0.25 - 0.2 = 0.05.
	const float place = std::fmod(time, length * 2);
	return place > length ? length * 2 - place : place;
}

} // namespace

FloatingText FloatingText::Amount(Vector3 position, int amount, RGBColor color, std::string key) {
	return {.startPosition = position,
		.text = std::to_string(amount),
		.key = std::move(key),
		.countHelper = amount,
		.yDistance = 0.5f,
		.positionSpeed = 400,
		.sizeBase = 0.375f,
		.sizePingPong = 0.125f,
		.sizeSpeed = 0.05f,
		.baseColor = color,
		.lerpColor = color,
		.colorLerpChangeDelay = 10,
		.fadeDelay = 0.5f,
		.fadeSpeed = 7.5f,
		.duration = 2.5f,
		.lineHeight = 1.6f,
		.pallor = 0.35f};
}

void FloatingTextMeshRenderer::Play(const FloatingText &text) {
	_played = text;
	_runtimeDuration = text.duration;
	_runtimeFloatHelper = 0;
	_runtimeSize = text.startAtBaseSize ? text.sizeBase : 0;
	_pingPongFloat = 0;
	_runtimeRGB = text.baseColor;
	_runtimeRgbLerpChange = text.colorLerpChangeDelay;
	_changeToLerp = false;
	_runtimeAlpha = 1;
	_runtimeFadeDelay = text.fadeDelay;
	textMesh->text = text.text;
	textMesh->outline = text.outline;
	// The text stands above its position, and in front of tiles and creatures.
	textMesh->Object().SetLocalScale({text.lineHeight, text.lineHeight, 1});
	textMesh->Object().SetLocalPosition({0, text.lineHeight / 2, -6});
	ShowColor();
	Object().SetActive(true);
}

void FloatingTextMeshRenderer::TextUpdate(float deltaTime) {
	_runtimeFloatHelper += deltaTime;
	_runtimeDuration -= deltaTime;

	// For Amount, 400 degrees over 2.5 seconds put the highest point, at 90 degrees, about 0.56
	// seconds after the start.
	const float angle = _played.duration > 0 ? _runtimeFloatHelper * _played.positionSpeed / _played.duration : 0;
	const float rise = _played.yDistance * Utility::GetDirection(angle).y;
	Object().SetLocalPosition(_played.startPosition + Vector3(0, rise));

	_runtimeSize += (_played.sizeBase - _runtimeSize) * EaseShare(growSpeed, deltaTime);
	// Easing only approaches sizeBase, so a margin of 0.01 decides when the shrinking may begin.
	if (_runtimeSize >= _played.sizeBase - 0.01f)
		_pingPongFloat += deltaTime;
	// The shrunken size is not written back to _runtimeSize, or the easing would work against it.
	const float size = std::max(_runtimeSize - PingPong(_pingPongFloat * _played.sizeSpeed, _played.sizePingPong), 0.f);
	Object().SetLocalScale({size, size, 1});

	if (_runtimeFadeDelay > 0)
		_runtimeFadeDelay -= deltaTime;
	else
		_runtimeAlpha -= _runtimeAlpha * EaseShare(_played.fadeSpeed, deltaTime);

	if (_runtimeRgbLerpChange > 0)
		_runtimeRgbLerpChange -= deltaTime;
	else {
		_runtimeRgbLerpChange = _played.colorLerpChangeDelay;
		_changeToLerp = !_changeToLerp;
	}
	const RGBColor &target = _changeToLerp ? _played.lerpColor : _played.baseColor;
	const float share = EaseShare(1, deltaTime);
	_runtimeRGB.Set(_runtimeRGB.r + (target.r - _runtimeRGB.r) * share,
		_runtimeRGB.g + (target.g - _runtimeRGB.g) * share, _runtimeRGB.b + (target.b - _runtimeRGB.b) * share);
	ShowColor();
}

float FloatingTextMeshRenderer::StayAbove(float lowest) {
	// TextUpdate computes the position from startPosition again, so raises do not add up.
	Vector3 place = Object().LocalPosition();
	place.y = std::max(place.y, lowest);
	Object().SetLocalPosition(place);
	// Uses the size before shrinking: 0.375 * 1.6 reserves a height of 0.6 for Amount.
	return place.y + _runtimeSize * _played.lineHeight;
}

void FloatingTextMeshRenderer::ShowColor() {
	// Whitens only the shown colour, so that it does not build up in _runtimeRGB. With pallor 0.35
	// a channel of 0 becomes 0.35, and 1 stays 1.
	const auto pale = [this](float channel) { return std::lerp(channel, 1.f, _played.pallor); };
	textMesh->color = {pale(_runtimeRGB.r), pale(_runtimeRGB.g), pale(_runtimeRGB.b), _runtimeAlpha};
}

namespace {

const SceneTemplate floatingText("UI/Prefabs/go_floating_text", [](engine::SceneObject &root) {
	// TextUpdate moves and scales the root while Play sets the child's line height, so the two
	// scales multiply.
	FloatingTextMeshRenderer &text = root.Add<FloatingTextMeshRenderer>();
	text.textMesh = &root.AddChild("text").Add<TextMeshRenderer>();
});

} // namespace

} // namespace tolvaren
