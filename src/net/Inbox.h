#pragma once

#include "net/Message.h"

#include <deque>

namespace tolvaren {

// The world messages of one connection, handed out in order and at the steady rate at which they were sent. Steps run
// in the gaps between frames, so at times one step finds no messages, and the next finds those of two steps: walking
// players would stutter. The inbox keeps the later messages for the next step.
class Inbox {
public:
	void Add(Message message);

	// Call it once a step: it returns how many messages may be taken.
	std::size_t CountDue();
	Message Take();

private:
	static constexpr int largestReserve = 2; // steps; a larger one follows a stall, and is reduced at once
	static constexpr int patience = 50;      // steps after which an unused reserve is reduced

	std::deque<Message> _messages;
	int _waitingSteps = 0;
	int _stepsWithReserve = 0; // in a row
};

} // namespace tolvaren
