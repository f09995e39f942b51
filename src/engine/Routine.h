#pragma once

#include <coroutine>
#include <memory>

namespace engine {

class SceneObject;

// What a routine waits for.
struct Wait {
	enum class Kind { EndOfFrame, FixedStep, RealSeconds } kind;
	float seconds = 0;
};

inline Wait EndOfFrame() { return {Wait::Kind::EndOfFrame}; }
inline Wait NextFixedStep() { return {Wait::Kind::FixedStep}; }
inline Wait RealSeconds(float seconds) { return {Wait::Kind::RealSeconds, seconds}; }

struct RoutineState;

// A coroutine that resumes on the main thread. Write it as a plain function that takes all it needs
// as parameters, by value; never as a lambda with captures, whose memory is gone at the first wait.
//     Routine Blink(Handle<Lamp> lamp) { ... co_await RealSeconds(0.5f); ... }
class Routine {
public:
	class promise_type;

	Routine(Routine &&other) noexcept : _coroutine(other._coroutine) { other._coroutine = nullptr; }
	Routine(const Routine &) = delete;
	~Routine();

private:
	friend class promise_type;
	friend std::shared_ptr<RoutineState> Begin(SceneObject &, Routine &&);
	explicit Routine(std::coroutine_handle<promise_type> coroutine) : _coroutine(coroutine) {}

	std::coroutine_handle<promise_type> _coroutine;
};

// Refers to a started routine; reads as false once that has ended.
class RoutineHandle {
public:
	RoutineHandle() = default;
	explicit RoutineHandle(std::weak_ptr<RoutineState> state) : _state(std::move(state)) {}
	explicit operator bool() const;

private:
	friend void StopRoutine(RoutineHandle &);
	std::weak_ptr<RoutineState> _state;
};

// Runs the first stretch inside the call. The routine ends for good when the owner is switched off
// or destroyed, and when it throws.
RoutineHandle StartRoutine(SceneObject &owner, Routine routine);
// A routine may stop itself. Stopping an ended one does nothing.
void StopRoutine(RoutineHandle &routine);

} // namespace engine
