/*
 * Sends the input through four parallel combs, whose average then passes two all-passes in a row;
 * the object keeps its state between samples, so each channel needs its own.
 */
#include "sound/Reverb.h"

namespace forge {

Reverb::Reverb(const Room &room) : _room(room) {
	constexpr std::array<int, 4> combs{1557, 1617, 1491, 1422};
	constexpr std::array<int, 2> allPasses{556, 341};
	for (std::size_t i = 0; i < combs.size(); i++)
		_combs[i].samples.resize(static_cast<std::size_t>(static_cast<float>(combs[i]) * room.size));
	for (std::size_t i = 0; i < allPasses.size(); i++)
		_allPasses[i].samples.resize(static_cast<std::size_t>(allPasses[i]));
}

float Reverb::operator()(float in) {
	float sum = 0;
	for (Line &line : _combs) {
		float &old = line.samples[line.at];
		sum += old * 0.25f;
		// Smooths what goes round again, so high frequencies die away sooner. With size 1 the
		// first line repeats after 1557 samples, or 35 ms.
		line.damped = old + (line.damped - old) * _room.damping;
		old = in + line.damped * _room.feedback;
		if (++line.at == line.samples.size())
			line.at = 0;
	}
	for (Line &line : _allPasses) {
		float &old = line.samples[line.at];
		const float out = old - 0.5f * sum;
		old = sum + 0.5f * out;
		sum = out;
		if (++line.at == line.samples.size())
			line.at = 0;
	}
	return sum;
}

} // namespace forge
