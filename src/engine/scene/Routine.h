#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <utility>

namespace engine {

class SceneObject;

struct Wait {
	enum class Kind { EndOfFrame, FixedStep, RealSeconds } kind;
	float seconds = 0;
};

inline Wait EndOfFrame() {
	return {Wait::Kind::EndOfFrame};
}
inline Wait NextFixedStep() {
	return {Wait::Kind::FixedStep};
}
inline Wait RealSeconds(float seconds) {
	return {Wait::Kind::RealSeconds, seconds};
}

struct RoutineState;

// A coroutine. Write it as a plain function that takes all it needs by value; never as a lambda with captures, whose
// memory is gone at the first wait.
//     Routine Blink(Handle<Lamp> lamp) { ... co_await RealSeconds(0.5f); ... }
// One routine may wait for another, which has to be a variable:
//     Routine blink = Blink(lamp); co_await blink;
class Routine {
public:
	class promise_type;

	Routine(Routine &&other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
	Routine(const Routine &) = delete;
	~Routine() {
		if (_coroutine)
			_coroutine.destroy();
	}

private:
	friend struct RoutineState;
	explicit Routine(std::coroutine_handle<promise_type> coroutine) : _coroutine(coroutine) {}

	std::coroutine_handle<promise_type> _coroutine;
};

class Routine::promise_type {
public:
	Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
	std::suspend_always initial_suspend() noexcept { return {}; }
	void return_void() {}
	void unhandled_exception() { _error = std::current_exception(); }

	struct Finish;
	struct Pause;
	struct Call;
	Finish final_suspend() noexcept;
	Pause await_transform(Wait wait);
	Call await_transform(Routine &routine);
	void await_transform(Routine &&) = delete; // some compilers destroy such a temporary twice

private:
	friend struct RoutineState;

	RoutineState *_state = nullptr;
	std::coroutine_handle<promise_type> _caller; // the routine that waits for this one
	std::exception_ptr _error;
};

struct Routine::promise_type::Finish {
	bool await_ready() noexcept { return false; }
	std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> finished) noexcept;
	void await_resume() noexcept {}
};

struct Routine::promise_type::Pause {
	RoutineState &state;
	Wait wait;
	bool await_ready() { return false; }
	void await_suspend(std::coroutine_handle<>);
	void await_resume() {}
};

struct Routine::promise_type::Call {
	std::coroutine_handle<promise_type> called;
	bool await_ready() { return !called || called.done(); }
	std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> caller);
	void await_resume();
};

inline Routine::promise_type::Finish Routine::promise_type::final_suspend() noexcept {
	return {};
}

// Reads as false once the routine has ended.
class RoutineHandle {
public:
	RoutineHandle() = default;
	explicit RoutineHandle(std::weak_ptr<RoutineState> state) : _state(std::move(state)) {}
	explicit operator bool() const;

private:
	friend void StopRoutine(RoutineHandle &);
	std::weak_ptr<RoutineState> _state;
};

// Runs the routine at once, up to its first wait. The routine ends for good when it throws, and when the owner is
// hidden or destroyed. On a hidden owner it does not start.
RoutineHandle StartRoutine(SceneObject &owner, Routine routine);
// A routine that stops itself ends at its next wait.
void StopRoutine(RoutineHandle &routine);

} // namespace engine
