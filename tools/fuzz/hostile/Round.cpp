/*
 * Limits a round's time, and turns the exceptions of its actions into log lines and counts, so
 * that they do not end the round.
 */
#include "tools/fuzz/hostile/Round.h"

#include "engine/base/Log.h"
#include "foundation/Format.h"
#include "tests/Patience.h"

#include <chrono>
#include <unistd.h>

namespace tolvaren {

namespace {

constexpr std::chrono::seconds roundTime{15};

bool Survives(const std::function<void()> &action, int &errors, const char *verdict) try {
	action();
	return true;
} catch (const std::exception &error) {
	engine::Log::Info(Format("{0}: {1}", verdict, error.what()));
	// Adds 1, or 0 for a kick by the host, which is logged and returns false all the same.
	errors += !std::string_view(error.what()).ends_with("Kicked by host.");
	return false;
}

} // namespace

bool Round::GoesOn() {
	// Set by the first call, so a world that is built earlier uses up none of the 15 seconds.
	static const auto end = std::chrono::steady_clock::now() + roundTime;
	alarm(patienceSeconds);
	return std::chrono::steady_clock::now() < end;
}

bool Round::IsTaken(const std::function<void()> &read) {
	return Survives(read, tally->refused, "Refused");
}

void Round::Outlives(const std::function<void()> &play) {
	Survives(play, tally->endedLater, "Ended later");
}

} // namespace tolvaren
