/*
 * Writes each order of the game as words into one string, while the test itself sets isLoaded and
 * raises the partner's events.
 */
#pragma once

#include "engine/system/Providers.h"

#include <string>
#include <utility>

// An advertising partner that only logs what it is told.
struct FakeAds : engine::RewardedAds {
	std::string log;
	bool isLoaded = false;

	void SetPrivacy(bool child, bool consent, bool doNotSell) override {
		log += child ? "child " : consent ? "consent " : "neither ";
		log += doNotSell ? "not sold " : "";
	}
	void Start() override { log += "start "; }
	bool IsLoaded() override { return isLoaded; }
	void Load() override { log += "load "; }
	void Show(const std::string &placement) override { log += "show " + placement + " "; }

	// Empties the log too, so that the next check sees only later calls.
	std::string TakeLog() { return std::exchange(log, {}); }
};
