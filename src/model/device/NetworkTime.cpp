/*
 * Asks for the network's time on a worker of lowest priority and keeps the answer next to what the
 * device's clock showed at that moment. Every request raises a number, and the worker stores an
 * answer only if that number has not moved while it was asking. The main thread learns of a new
 * time through a posted event.
 */
#include "model/device/NetworkTime.h"

#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/threads/FixedThreadRunner.h"
#include "foundation/threads/MainThread.h"
#include "net/NtpManager.h"

#include <memory>
#include <mutex>
#include <utility>

namespace tolvaren {

namespace {

// At most one request is open; a newer call makes the worker ask again.
struct TimeRequest {
	std::mutex lock; // guards all but `thread`
	int newest = 0;
	bool isOpen = false;
	NetworkTime::ReceivedTime received;
	std::unique_ptr<FixedThreadRunner> thread;
} timeRequest;

} // namespace

void NetworkTime::RequestNTPCurrentUTC() {
	{
		const std::lock_guard guard(timeRequest.lock);
		timeRequest.newest++;
		if (std::exchange(timeRequest.isOpen, true))
			return;
	}
	if (!timeRequest.thread)
		timeRequest.thread =
			std::make_unique<FixedThreadRunner>(ThreadRequestNTPCurrentUTC, engine::ThreadPriority::Lowest);
	timeRequest.thread->Wait(); // waits briefly: the last request is done
	timeRequest.thread->Run();
}

void NetworkTime::ThreadRequestNTPCurrentUTC() {
	while (true) {
		timeRequest.lock.lock();
		const int number = timeRequest.newest;
		timeRequest.lock.unlock();

		const DateTime utc = NtpManager::GetCurrentUTC();

		{
			const std::lock_guard guard(timeRequest.lock);
			// If the number was 1 before asking and is 2 now, this answer is dropped and the loop
			// asks again.
			if (number != timeRequest.newest)
				continue;
			timeRequest.isOpen = false;
			// An empty date means no answer; the time received earlier then stays in place.
			if (utc == DateTime())
				return;
			timeRequest.received = {utc, DateTime::Now()};
			MainThread::Post([utc] { onReceivedCurrentUTC.Raise(utc); });
		}
		TolvarenDebug::Log(Format("Received NTP Time {0}", utc.ToText("dd/MM/yyyy HH:mm:ss")));
		return;
	}
}

NetworkTime::ReceivedTime NetworkTime::GetReceivedTime() {
	const std::lock_guard guard(timeRequest.lock);
	return timeRequest.received;
}

void NetworkTime::StopNTPRequest() {
	timeRequest.thread.reset();
	const std::lock_guard guard(timeRequest.lock);
	// A worker ended in the middle of a request has not cleared the flag. Left set, it would make
	// every later request return without starting a thread.
	timeRequest.isOpen = false;
}

} // namespace tolvaren
