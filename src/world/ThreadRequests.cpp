/*
 * Queues jobs, lets one worker run them in turn and reports each result on the thread that calls
 * Execute. The front entry is the one the worker holds while _isFirstStarted is set. Execute first
 * settles that entry, then ends cancelled or late ones until it finds one to start.
 */
#include "world/ThreadRequests.h"

#include "engine/Clock.h"
#include "engine/base/Log.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/threads/ThreadRunner.h"

#include <algorithm>

namespace tolvaren {

ThreadRequests::ThreadRequests() = default;
ThreadRequests::~ThreadRequests() = default;

bool ThreadRequests::Add(Request request) {
	if (_entries.size() >= maxThreadRequest) {
		engine::Log::Info("Overflow thread request");
		return false;
	}
	if (std::ranges::find(_entries, request.key, &Entry::key) != _entries.end())
		return false;
	// Limits the wait, not the run: added at 10 with timeOut 2, a job may start before 12, and
	// from 12 on it is cancelled.
	const double deadline = engine::Clock::FixedUnscaledTime() + request.timeOut;
	_entries.push_back({std::move(request), deadline});
	return true;
}

// Only marks the entry. Execute ends it once it is at the front, so behind a long job onCanceled
// comes later.
void ThreadRequests::Cancel(const std::string &key) {
	if (const auto entry = std::ranges::find(_entries, key, &Entry::key); entry != _entries.end())
		entry->isCanceled = true;
}

void ThreadRequests::Execute() {
	if (_isFirstStarted) {
		const Entry &running = _entries.front();
		if (running.isCanceled)
			_worker->Cancel();
		else if (_worker->IsRunning())
			return;
		// Cleared before the callback, so that one that throws does not leave the next entry
		// marked as started.
		_isFirstStarted = false;
		EndFirst(!running.isCanceled && !running.hasFailed);
	}

	// A request added during this loop waits for the next step, so that the loop ends.
	for (std::size_t waiting = _entries.size(); waiting > 0; waiting--) {
		Entry &first = _entries.front();
		if (!first.isCanceled && first.deadline > engine::Clock::FixedUnscaledTime())
			return Start(first);
		EndFirst(false);
	}
}

void ThreadRequests::AwaitJob() const {
	if (_worker)
		_worker->Wait();
}

void ThreadRequests::Close() {
	// The worker goes first, because its job refers to the front entry, which clear destroys.
	_worker.reset();
	_entries.clear();
	_isFirstStarted = false;
}

void ThreadRequests::Start(Entry &entry) {
	if (!_worker)
		_worker = std::make_unique<ThreadRunner>();
	// The entry keeps the job, so that what it captured is destroyed on the main thread.
	_worker->Run([&entry] {
		try {
			entry.method();
		} catch (const std::exception &error) {
			entry.hasFailed = true;
			TolvarenDebug::Log(Format("Error in thread request {0}, ex : {1}", entry.key, error.what()));
		}
	});
	_isFirstStarted = true;
}

void ThreadRequests::EndFirst(bool succeed) {
	// Taken off the list before the callback, which may therefore add a request with the same key
	// again.
	const Entry ended = std::move(_entries.front());
	_entries.pop_front();
	if (const std::function<void()> &callback = succeed ? ended.onSucceed : ended.onCanceled)
		callback();
}

} // namespace tolvaren
