// A frame at night with twenty torches, with and without drawing its light anew.
#include "bench/Bench.h"
#include "bench/app/BenchGame.h"
#include "engine/system/Screen.h"
#include "tests/Play.h"
#include "world/view/WorldLighting.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <thread>

namespace bench {

namespace {

using namespace tolvaren;

double TimeLitFrame(Play &play) {
	double best = 1e300;
	for (int frame = 0; frame < 100; frame++) {
		// A frame that finds the light's worker busy keeps the last light, and would be the fastest.
		while (!play.GetWorld().Lighting().IsIdle())
			std::this_thread::yield();
		best = std::min(best, BestOf(1, [&play] {
			play.Steps();
			glFinish();
		}));
	}
	return best;
}

void MeasureLighting() {
	const BenchGame game;
	Play play({.floor = "grass", .offscreen = true});
	engine::Screen::SetSize(1280, 720);
	for (int x = 54; x <= 74; x += 5)
		for (int y = 58; y <= 70; y += 4)
			play.Place("wooden_torch", {x, y}).Place("stone", {x + 2, y + 1}).Place("stone", {x + 2, y + 2});
	play.SetHour(0).Steps();
	const double lit = TimeLitFrame(play);
	play.GetWorld().isPaused = true; // still draws everything, but keeps the last light
	Report("a frame of 1280 x 720 with 20 lights", lit, "without light renders", TimeLitFrame(play), 2.5);
}

const Benchmark lighting{"lighting", MeasureLighting};

} // namespace

} // namespace bench
