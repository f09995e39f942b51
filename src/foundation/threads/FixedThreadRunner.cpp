/*
 * Rejects an empty job when the runner is created, rather than when it is first run.
 */
#include "foundation/threads/FixedThreadRunner.h"

#include "foundation/Errors.h"

namespace tolvaren {

namespace {

std::function<void()> RequireJob(std::function<void()> method) {
	if (!method)
		throw Error("Error creating fixed thread, method cannot be null!");
	return method;
}

} // namespace

// The job is checked before _runner is constructed, because _method is declared first.
FixedThreadRunner::FixedThreadRunner(std::function<void()> method, engine::ThreadPriority priority)
	: _method(RequireJob(std::move(method))), _runner(priority) {}

} // namespace tolvaren
