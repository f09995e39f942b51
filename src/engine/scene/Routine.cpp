#include "engine/scene/Routine.h"

#include "engine/App.h"
#include "engine/Frame.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace engine {

struct LiveRoutine {
	SceneObject *owner;
	Routine routine;
};

namespace {

using RoutineList = std::vector<std::shared_ptr<LiveRoutine>>;

// Never destroyed: at the program's exit, statics that routines use may be gone already.
RoutineList &LiveRoutines() {
	static RoutineList &routines = *new RoutineList;
	return routines;
}

// Routines leave the list before they are destroyed, because their variables' destructors may change the list.
template<class Condition> void EndRoutinesIf(Condition isEnding) {
	RoutineList ending;
	std::ranges::copy_if(LiveRoutines(), std::back_inserter(ending), isEnding);
	std::erase_if(LiveRoutines(), isEnding);
}

void Resume(const std::shared_ptr<LiveRoutine> &live) {
	if (!live->routine.Resume())
		StopRoutine(live);
}

} // namespace

void Routine::promise_type::unhandled_exception() {
	App::ReportException();
}

RoutineHandle StartRoutine(SceneObject &owner, Routine routine) {
	if (owner.IsDestroyed() || !owner.ActiveInHierarchy()) {
		Log::Warning("cannot start a routine on the hidden object " + owner.name);
		return {};
	}
	const auto live = std::make_shared<LiveRoutine>(LiveRoutine{&owner, std::move(routine)});
	LiveRoutines().push_back(live);
	Resume(live);
	return live;
}

void StopRoutine(const RoutineHandle &routine) {
	EndRoutinesIf([stopped = routine.lock()](const auto &live) { return live == stopped; });
}

namespace frame {

void EndRoutines(SceneObject &owner) {
	EndRoutinesIf([&owner](const auto &live) { return live->owner == &owner; });
}

void ResumeRoutines() {
	// A copy, because routines may start others, which wait for the next frame, and stop others, whose handles expire.
	const std::vector<RoutineHandle> waiting(LiveRoutines().begin(), LiveRoutines().end());
	for (const RoutineHandle &routine : waiting)
		if (const std::shared_ptr<LiveRoutine> live = routine.lock())
			Resume(live);
}

} // namespace frame

} // namespace engine
