/*
 * Checks what an event owes its listeners when the list changes during a call, when a listener
 * throws, and when a subscription or the event ends first.
 */
#include "engine/base/Event.h"

#include <doctest/doctest.h>

#include <stdexcept>
#include <string>

using engine::Event;

TEST_CASE("event: calls in order, and not what was removed meanwhile") {
	Event<std::string> event;
	std::string calls;
	Event<std::string>::Id second = 0;
	event.Add([&](const std::string &text) {
		calls += "1" + text;
		// The first listener removes the second before its turn, so the first Raise gives "1a3".
		// The listener added here waits for the next Raise.
		event.Remove(second);
		event.Add([&](const std::string &) { calls += "new"; });
	});
	second = event.Add([&](const std::string &) { calls += "2"; });
	event.Add([&](const std::string &) { calls += "3"; });

	event.Raise("a");
	CHECK(calls == "1a3");
	event.Raise("b");
	CHECK(calls == "1a31b3new");
}

TEST_CASE("event: an exception does not keep the others from being called") {
	Event<> event;
	bool isSaved = false;
	event.Add([] { throw std::runtime_error("broken settings"); });
	event.Add([&] { isSaved = true; });
	CHECK_THROWS_WITH(event.Raise(), "broken settings");
	CHECK(isSaved);
}

TEST_CASE("event: a subscription ends with either side") {
	int calls = 0;
	engine::Subscription kept;
	engine::Event<> event;
	{
		const engine::Subscription brief = event.Listen([&] { calls += 10; });
		kept = event.Listen([&] { calls += 100; });
		kept = event.Listen([&] { calls++; });
		// Adds 10 for brief and 1 for the last kept, as assigning kept ended the listener of 100.
		// After the block one more makes 12.
		event.Raise();
	}
	event.Raise();
	CHECK(calls == 12);
	kept = {};
	CHECK(event.IsEmpty());
	kept = event.Listen([] {}); // outlives the event
}
