#include "tests/engine/Headless.h"

#include "engine/scene/Routine.h"

using namespace engine;

namespace {

Routine Count(int *count, Wait wait) {
	for (;;) {
		++*count;
		co_await wait;
	}
}

Routine Fail() {
	co_await EndOfFrame();
	throw std::runtime_error("broken routine");
}

Routine CatchInner(std::string *text) {
	Routine inner = Fail();
	try {
		co_await inner;
	} catch (const std::exception &error) {
		*text = error.what();
	}
	co_await EndOfFrame();
	*text += ", mended";
}

Routine StopItself(RoutineHandle *self, int *count) {
	co_await EndOfFrame();
	StopRoutine(*self);
	++*count;
	co_await EndOfFrame();
	++*count;
}

} // namespace

TEST_CASE("routine: each wait resumes at its place in the frame") {
	Headless engine;
	SceneObject &owner = engine.Object();
	int frames = 0, steps = 0, seconds = 0;
	StartRoutine(owner, Count(&frames, EndOfFrame()));
	StartRoutine(owner, Count(&steps, NextFixedStep()));
	StartRoutine(owner, Count(&seconds, RealSeconds(0.1f)));
	CHECK(frames == 1);
	engine.Frames(10, 0.04f);
	CHECK(frames == 11);
	CHECK(steps == 21);  // at the start, and after each of 20 steps of 0.02 s
	CHECK(seconds == 4); // at the start, and after 3, 6 and 9 frames of 0.04 s
}

TEST_CASE("routine: ends for good when its owner is hidden") {
	Headless engine;
	SceneObject &parent = engine.Object();
	int count = 0;
	const RoutineHandle routine = StartRoutine(parent.AddChild("owner"), Count(&count, EndOfFrame()));
	CHECK(routine);
	parent.SetActive(false);
	CHECK(!routine);
	parent.SetActive(true);
	engine.Frames(1);
	CHECK(count == 1);
	parent.SetActive(false);
	CHECK(!StartRoutine(parent, Count(&count, EndOfFrame())));
	CHECK(count == 1);
}

TEST_CASE("routine: may stop itself, wait for another one and fail alone") {
	Headless engine;
	SceneObject &owner = engine.Object();
	int count = 0;
	std::string text;
	RoutineHandle self = StartRoutine(owner, StopItself(&self, &count));
	StartRoutine(owner, CatchInner(&text));
	const RoutineHandle failing = StartRoutine(owner, Fail());
	engine.Frames(3);
	CHECK(count == 1);
	CHECK(text == "broken routine, mended");
	CHECK(!failing);
	CHECK(engine.TakeErrors() == std::vector<std::string>{"broken routine"});
}
