#pragma once

#include "engine/scene/Component.h"
#include "foundation/RGBColor.h"
#include "foundation/Types.h"
#include "render/TextOutline.h"

#include <string>

namespace tolvaren {

class TextMeshRenderer;

// A number or word that pops up in the world.
struct FloatingText {
	Vector3 startPosition = {};
	std::string text = {};
	std::string key = {}; // if not empty, this text replaces one that still shows with the same key
	int countHelper = 0;  // the total that the text shows, for adding the next amount

	float yDistance = 0;     // how far it rises and falls, along a sine
	float positionSpeed = 0; // degrees of that sine over the whole duration
	float sizeBase = 1;
	float sizePingPong = 0;      // how much it shrinks before it grows again
	float sizeSpeed = 0;         // change of size per second while it does so
	bool startAtBaseSize = true; // false: grows from nothing

	RGBColor baseColor = RGBColor::white; // turns into lerpColor and back
	RGBColor lerpColor = RGBColor::white;
	float colorLerpChangeDelay = 0;
	float fadeDelay = 0;
	float fadeSpeed = 0; // rate for EaseShare
	float duration = 0;

	float lineHeight = 1.125f; // at size 1
	float pallor = 0;          // the share of white: thin strokes of pure red are too dark to read
	Color outline = textOutline;

	// A number that shows damage or healing.
	static FloatingText Amount(Vector3 position, int amount, RGBColor color, std::string key = {});
};

// Shows one floating text. Its owner updates it in every frame and hides it once IsDead.
class FloatingTextMeshRenderer : public engine::Component {
public:
	TextMeshRenderer *textMesh = nullptr;

	void Play(const FloatingText &text);
	// `deltaTime` is 0 while the game is paused.
	void TextUpdate(float deltaTime);
	// Raises the text to at least `lowest`, until the next update. Returns the lowest height for a text above it.
	float StayAbove(float lowest);
	bool IsDead() const { return _runtimeDuration <= 0; }
	const FloatingText &Played() const { return _played; }

private:
	void ShowColor();

	FloatingText _played;
	float _runtimeDuration = 0;    // seconds left
	float _runtimeFloatHelper = 0; // seconds since the start
	float _runtimeSize = 0;
	float _pingPongFloat = 0; // seconds since the size reached sizeBase
	RGBColor _runtimeRGB;
	float _runtimeRgbLerpChange = 0; // until the colour turns to the other one
	bool _changeToLerp = false;
	float _runtimeAlpha = 1;
	float _runtimeFadeDelay = 0;
};

} // namespace tolvaren
