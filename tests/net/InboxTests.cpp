#include "net/Inbox.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// `arriving` and the result have a digit for each step of the guest: how many steps of the host arrive just before it,
// and how many the inbox then hands out.
std::string Handed(const std::string &arriving) {
	Inbox inbox;
	std::string handed;
	for (const char steps : arriving) {
		for (int step = '0'; step < steps; step++)
			for (const ClientActions action : {ClientActions::TimeSync, ClientActions::SyncPlayersExtra})
				inbox.Add(Message(action));
		handed += '0';
		for (std::size_t due = inbox.CountDue(); due > 0; due--)
			handed.back() += inbox.Take().FunctionId() == static_cast<int>(ClientActions::SyncPlayersExtra);
	}
	return handed;
}

} // namespace

TEST_CASE("inbox: steps that arrive unevenly are handed out evenly, and no delay stays longer than it helps") {
	CHECK(Handed("1111") == "1111");
	CHECK(Handed("1021102110211") == "1011111111111");
	CHECK(Handed("000910") == "000811");
	CHECK(Handed("2" + std::string(60, '1') + "0") == std::string(50, '1') + "2" + std::string(10, '1') + "0");
}
