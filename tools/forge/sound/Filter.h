#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace forge {

constexpr int sampleRate = 44100;

// One channel of sound; 1 is full scale.
using Samples = std::vector<float>;

enum class Band { Low, Middle, High };

// A state-variable filter. At its frequency, the middle band is q times as loud as the input.
class Filter {
public:
	Filter(Band band, float hz, float q) : _band(band), _damping(1 / q) { Tune(hz); }

	void Tune(float hz) {
		_g = std::tan(std::numbers::pi_v<float> * std::clamp(hz, 10.0f, 18000.0f) / sampleRate);
		_scale = 1 / (1 + _g * (_g + _damping));
	}

	float operator()(float in) {
		const float high = (in - (_g + _damping) * _a - _b) * _scale;
		const float middle = _g * high + _a;
		const float low = _g * middle + _b;
		_a = _g * high + middle;
		_b = _g * middle + low;
		return _band == Band::Low ? low : _band == Band::Middle ? middle : high;
	}

private:
	Band _band;
	float _damping;
	float _g = 0;
	float _scale = 0;
	float _a = 0;
	float _b = 0;
};

} // namespace forge
