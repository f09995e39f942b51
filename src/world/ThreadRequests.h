#pragma once

#include <functional>
#include <list>
#include <memory>
#include <string>

namespace tolvaren {

class ThreadRunner;

// Jobs too long for a step, such as the search for a long path. One worker does them in order. Until Close, each job
// ends in exactly one of its two callbacks, at the start of a step. Only the jobs run off the main thread.
class ThreadRequests {
public:
	static constexpr std::size_t maxThreadRequest = 60;

	struct Request {
		std::string key;
		std::function<void()> method; // a long one should ask engine::ThisThread whether it was interrupted
		std::function<void()> onSucceed = {};
		std::function<void()> onCanceled = {}; // also when the job has waited too long or has thrown
		float timeOut = 0;                     // real seconds within which it has to start
	};

	ThreadRequests();
	~ThreadRequests();

	// False when there are too many requests, or when one with this key still waits for its callback.
	bool Add(Request request);
	void Cancel(const std::string &key);

	// Runs due callbacks and starts the next job. Called in every step, also in a pause.
	void Execute();
	// For tests, which would otherwise run ahead of the worker.
	void AwaitJob() const;
	// The requests that are left get no callback.
	void Close();

private:
	struct Entry : Request {
		double deadline = 0;
		bool isCanceled = false;
		bool hasFailed = false; // written by the worker
	};

	void Start(Entry &entry);
	void EndFirst(bool succeed);

	std::list<Entry> _entries; // the worker points to the first
	bool _isFirstStarted = false;
	std::unique_ptr<ThreadRunner> _worker;
};

} // namespace tolvaren
