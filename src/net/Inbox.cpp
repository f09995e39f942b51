/*
 * Smooths the delivery for one connection: each step CountDue fixes how many queued messages may
 * leave, and Take removes them from the front, while the count of waiting step markers changes
 * with the queue.
 */
#include "net/Inbox.h"

#include <algorithm>

namespace tolvaren {

namespace {

// Whether this is the message that is sent once in every step.
bool MarksStep(const Message &message) {
	return message.AuthorityType() == MessageAuthorityType::Server
		? static_cast<ServerActions>(message.FunctionId()) == ServerActions::ClientPlayerPrediction
		: static_cast<ClientActions>(message.FunctionId()) == ClientActions::TimeSync;
}

} // namespace

void Inbox::Add(Message message) {
	_waitingSteps += MarksStep(message);
	_messages.push_back(std::move(message));
}

std::size_t Inbox::CountDue() {
	int reserve = std::max(_waitingSteps - 1, 0);
	_stepsWithReserve = reserve > 0 ? _stepsWithReserve + 1 : 0;
	// With four markers waiting the reserve is 3, which is cut to 1, so three steps are handed out
	// at once.
	if (reserve > largestReserve || _stepsWithReserve > patience) {
		reserve = std::min(reserve - 1, 1);
		_stepsWithReserve = 0;
	}
	std::size_t due = _messages.size();
	while (reserve > 0)
		reserve -= MarksStep(_messages[--due]);
	return due;
}

Message Inbox::Take() {
	Message message = std::move(_messages.front());
	_messages.pop_front();
	_waitingSteps -= MarksStep(message);
	return message;
}

} // namespace tolvaren
