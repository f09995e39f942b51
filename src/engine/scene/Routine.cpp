#include "engine/scene/Routine.h"

#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {

struct RoutineState {
	using Promise = Routine::promise_type;

	RoutineState(SceneObject &owner, Routine &&body)
		: owner(&owner), body(std::move(body)), current(this->body._coroutine) {
		if (current)
			current.promise()._state = this;
	}

	SceneObject *owner;
	Routine body;
	std::coroutine_handle<Promise> current; // `body`, or the innermost routine that it waits for
	Wait wait{Wait::Kind::EndOfFrame};
	double due = 0; // unscaled time at which a wait for seconds ends
	bool running = false;
	bool ended = false;

	void Resume() {
		running = true;
		current.resume();
		running = false;
		if (body._coroutine.done()) {
			ended = true;
			if (const std::exception_ptr error = body._coroutine.promise()._error)
				App::Guard([&] { std::rethrow_exception(error); });
		}
	}

	static std::coroutine_handle<> Return(std::coroutine_handle<Promise> finished) {
		const std::coroutine_handle<Promise> caller = finished.promise()._caller;
		if (!caller)
			return std::noop_coroutine();
		finished.promise()._state->current = caller;
		return caller;
	}

	static std::coroutine_handle<> Enter(std::coroutine_handle<Promise> called, std::coroutine_handle<Promise> caller) {
		RoutineState *state = caller.promise()._state;
		called.promise()._state = state;
		called.promise()._caller = caller;
		state->current = called;
		return called;
	}

	static void Rethrow(std::coroutine_handle<Promise> called) {
		if (called && called.promise()._error)
			std::rethrow_exception(called.promise()._error);
	}

	static RoutineState &Of(Promise &promise) { return *promise._state; }
};

std::coroutine_handle<> Routine::promise_type::Finish::await_suspend(
	std::coroutine_handle<promise_type> finished) noexcept {
	return RoutineState::Return(finished);
}

Routine::promise_type::Pause Routine::promise_type::await_transform(Wait wait) {
	return {RoutineState::Of(*this), wait};
}

void Routine::promise_type::Pause::await_suspend(std::coroutine_handle<>) {
	state.wait = wait;
	state.due = Clock::UnscaledTime() + wait.seconds;
}

Routine::promise_type::Call Routine::promise_type::await_transform(Routine &routine) {
	return {routine._coroutine};
}

std::coroutine_handle<> Routine::promise_type::Call::await_suspend(std::coroutine_handle<promise_type> caller) {
	return RoutineState::Enter(called, caller);
}

void Routine::promise_type::Call::await_resume() {
	RoutineState::Rethrow(called);
}

namespace {

// Never destroyed: at the program's exit, statics that routines use may be gone already.
std::vector<std::shared_ptr<RoutineState>> &LiveRoutines() {
	static auto &routines = *new std::vector<std::shared_ptr<RoutineState>>;
	return routines;
}

void EraseEndedRoutines() {
	if (LiveRoutines().empty())
		return;
	// Routines leave the list before they are destroyed, because their variables' destructors may change the list.
	std::vector<std::shared_ptr<RoutineState>> ended;
	std::erase_if(LiveRoutines(), [&](const std::shared_ptr<RoutineState> &routine) {
		if (!routine->ended || routine->running)
			return false;
		ended.push_back(routine);
		return true;
	});
}

template<class Condition> void ResumeRoutines(Condition isDue) {
	if (LiveRoutines().empty())
		return;
	// Collected first, because a routine may start or stop others. New ones resume only in the next pass.
	std::vector<std::shared_ptr<RoutineState>> due;
	for (const std::shared_ptr<RoutineState> &routine : LiveRoutines())
		if (isDue(*routine))
			due.push_back(routine);
	for (const std::shared_ptr<RoutineState> &routine : due)
		if (!routine->ended)
			routine->Resume();
	due.clear();
	EraseEndedRoutines();
}

} // namespace

RoutineHandle::operator bool() const {
	const std::shared_ptr<RoutineState> state = _state.lock();
	return state && !state->ended;
}

RoutineHandle StartRoutine(SceneObject &owner, Routine routine) {
	if (owner.IsDestroyed() || !owner.ActiveInHierarchy()) {
		Log::Warning("cannot start a routine on the hidden object " + owner.name);
		return {};
	}
	const auto state = std::make_shared<RoutineState>(owner, std::move(routine));
	LiveRoutines().push_back(state);
	state->Resume();
	EraseEndedRoutines();
	return RoutineHandle(state);
}

void StopRoutine(RoutineHandle &routine) {
	if (const std::shared_ptr<RoutineState> state = routine._state.lock())
		state->ended = true;
	routine = {};
	EraseEndedRoutines();
}

namespace frame {

void EndRoutines(SceneObject &owner) {
	for (const std::shared_ptr<RoutineState> &routine : LiveRoutines())
		if (routine->owner == &owner)
			routine->ended = true;
	EraseEndedRoutines();
}

void ResumeFixedRoutines() {
	ResumeRoutines([](const RoutineState &routine) { return routine.wait.kind == Wait::Kind::FixedStep; });
}

void ResumeFrameRoutines() {
	// Allows for rounding errors, so that a wait of 0.1 s is over after one frame of 0.1 s.
	const double now = Clock::UnscaledTime() + 1e-6;
	ResumeRoutines([now](const RoutineState &routine) {
		return routine.wait.kind == Wait::Kind::EndOfFrame ||
			(routine.wait.kind == Wait::Kind::RealSeconds && routine.due <= now);
	});
}

} // namespace frame

} // namespace engine
