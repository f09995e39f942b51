#pragma once

#include "tests/chaos/RandomPlayer.h"

#include <chrono>

namespace tolvaren {

// Plays the whole game of this process in real time, as a random player, partly with keyboard and mouse.
class Seat {
public:
	using Time = std::chrono::steady_clock;

	explicit Seat(std::int32_t seed) : _player(seed), _random(~seed) {}

	// Both run one frame; in Rest, the player is idle. They throw when the world has ended or an error was caught.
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
