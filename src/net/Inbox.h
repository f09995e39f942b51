#pragma once

#include "net/Message.h"

#include <deque>

namespace tolvaren {

// The world messages of one connection, handed out in order and in the rhythm in which they were made. Both devices run
// their 50 steps a second in the gaps between frames, so one step finds nothing and the next the messages of two:
// whoever walks would stumble ten times a second. The inbox keeps the second of such a pair for the next step.
class Inbox {
public:
	void Add(Message message);

	// Once a step: how many messages may be taken in it.
	std::size_t CountDue();
	Message Take();

private:
	static constexpr int largestReserve = 2; // steps; more is no jitter but a stall, and is caught up at once
	static constexpr int patience = 50;      // steps after which a reserve that was never needed is only delay

	std::deque<Message> _messages;
	int _waitingSteps = 0;
	int _stepsWithReserve = 0; // in a row
};

} // namespace tolvaren
