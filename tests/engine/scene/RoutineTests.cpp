/*
 * Drives coroutines that belong to scene objects through start, resumption, stop and destruction.
 * They report through pointers to counters and handles that live in the running test. StartRoutine
 * runs a body up to its first wait, Frames resumes it, and an expired handle shows that it is
 * gone.
 */
#include "tests/engine/Headless.h"

#include "engine/scene/Routine.h"

using namespace engine;

namespace {

Routine Count(int *count) {
	for (;;) {
		++*count;
		co_await EndOfFrame();
	}
}

Routine Fail() {
	co_await EndOfFrame();
	throw std::runtime_error("broken routine");
}

Routine StopItself(RoutineHandle *self, int *count) {
	co_await EndOfFrame();
	// The body runs on after stopping itself, up to its next wait, so the first increment happens
	// and the second does not.
	StopRoutine(*self);
	++*count;
	co_await EndOfFrame();
	++*count;
}

// Replaces a routine after its first wait, and again when it is destroyed.
Routine Replace(RoutineHandle *other, SceneObject *owner, int *count) {
	const auto replace = [=](void *) {
		StopRoutine(*other);
		*other = StartRoutine(*owner, Count(count));
	};
	// A shared_ptr calls its deleter even for a null pointer, so replace runs whenever the
	// coroutine's frame is destroyed.
	const std::shared_ptr<void> atEnd(nullptr, replace);
	co_await EndOfFrame();
	replace(nullptr);
	co_await EndOfFrame();
}

} // namespace

TEST_CASE("routine: begins at once and goes on at the end of each frame") {
	Headless engine;
	int count = 0;
	StartRoutine(engine.Object(), Count(&count));
	CHECK(count == 1);
	engine.Frames(10, 0.04f);
	CHECK(count == 11);
}

TEST_CASE("routine: ends for good when its owner is hidden") {
	Headless engine;
	SceneObject &parent = engine.Object();
	int count = 0;
	const RoutineHandle routine = StartRoutine(parent.AddChild("owner"), Count(&count));
	CHECK(!routine.expired());
	parent.SetActive(false);
	CHECK(routine.expired());
	parent.SetActive(true);
	engine.Frames(1);
	CHECK(count == 1);
	parent.SetActive(false);
	CHECK(StartRoutine(parent, Count(&count)).expired());
	CHECK(count == 1);
}

TEST_CASE("routine: may stop itself and fail alone") {
	Headless engine;
	SceneObject &owner = engine.Object();
	int count = 0;
	RoutineHandle self = StartRoutine(owner, StopItself(&self, &count));
	const RoutineHandle failing = StartRoutine(owner, Fail());
	engine.Frames(3);
	CHECK(count == 1);
	CHECK(failing.expired());
	CHECK(engine.TakeErrors() == std::vector<std::string>{"broken routine"});
}

TEST_CASE("routine: may stop and start others, even while it is destroyed") {
	Headless engine;
	SceneObject &first = engine.Object(), &owner = engine.Object();
	int count = 0;
	RoutineHandle other;
	StartRoutine(first, Replace(&other, &owner, &count));
	other = StartRoutine(owner, Count(&count));
	engine.Frames(1); // the old one is stopped before its turn, and the new one waits for the next frame
	CHECK(count == 2);
	// Hiding the owner destroys the suspended Replace, and its local starts another Count during
	// that destruction. This one counts at once, from 2 to 3.
	first.SetActive(false);
	CHECK(count == 3);
	engine.Frames(1);
	CHECK(count == 4);
}
