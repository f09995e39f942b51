#pragma once

#include <coroutine>
#include <memory>
#include <utility>

namespace engine {

class SceneObject;

// A function that may wait. At `co_await EndOfFrame()` it pauses, and at the end of the frame it goes on from there:
//     Routine Shrink(Handle<Lamp> lamp) {
//         while (lamp && lamp->size > 0) {
//             lamp->size -= 0.1f;
//             co_await EndOfFrame();
//         }
//     }
// Write it as a plain function that takes all it needs by value; never as a lambda with captures, whose memory is gone
// at the first wait.
class Routine {
public:
	// The compiler looks for these names, and calls them at the start and the end of each such function.
	struct promise_type {
		Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
		std::suspend_always initial_suspend() noexcept { return {}; } // StartRoutine resumes it
		std::suspend_always final_suspend() noexcept { return {}; }   // ~Routine destroys it
		void return_void() {}
		void unhandled_exception();
	};

	Routine(Routine &&other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
	~Routine() {
		if (_coroutine)
			_coroutine.destroy();
	}

	// Runs the function up to its next wait. Returns false once it has ended.
	bool Resume() {
		_coroutine.resume();
		return !_coroutine.done();
	}

private:
	explicit Routine(std::coroutine_handle<> coroutine) : _coroutine(coroutine) {}

	std::coroutine_handle<> _coroutine;
};

// A plain pause is enough, because all routines that wait are resumed at the end of each frame.
inline std::suspend_always EndOfFrame() {
	return {};
}

struct LiveRoutine;
using RoutineHandle = std::weak_ptr<LiveRoutine>; // expires when the routine ends

// Runs the routine at once, up to its first wait. The routine ends for good when it throws, and when the owner is
// hidden or destroyed. On a hidden owner it does not start.
RoutineHandle StartRoutine(SceneObject &owner, Routine routine);
// A routine that stops itself ends at its next wait.
void StopRoutine(const RoutineHandle &routine);

} // namespace engine
