#pragma once

#include "tests/chaos/RandomPlayer.h"

#include <chrono>

namespace tolvaren {

// The whole game of one process, played in real time by a random player at its keys and its mouse.
class Seat {
public:
	using Time = std::chrono::steady_clock;

	explicit Seat(std::int32_t seed) : _player(seed), _random(~seed) {}

	// One frame each. Both throw when the world has ended, or when anything else has gone wrong.
	void Play();
	void Rest();

	int Trades() const { return _player.trades; }

private:
	void Feed(const Controls &controls);
	void ChooseHero();
	void Frame();

	RandomPlayer _player;
	TolvarenRandom _random;
	bool _isPressing = false;
	Time::time_point _lastFrame = Time::now();
};

} // namespace tolvaren
