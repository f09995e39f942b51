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
