/*
 * Drives the static debug console through logging, commands and several threads, then checks the
 * small text helpers. The console's lines outlive each test case, so the cases look only at the
 * newest lines or log enough to push older ones out of view.
 */
#include "foundation/Errors.h"
#include "foundation/StringUtility.h"
#include "foundation/TolvarenDebug.h"

#include <doctest/doctest.h>

#include <thread>

using namespace tolvaren;

TEST_CASE("console: shows eight lines, the newest on top") {
	// Hides the lines numbered below the start, so whatever was logged earlier does not show; -1
	// brings them back.
	TolvarenDebug::SetDebugStart(1'000'000);
	CHECK(TolvarenDebug::VisibleText() == "");
	TolvarenDebug::SetDebugStart(-1);
	for (int i = 0; i < 9; i++)
		TolvarenDebug::Log(std::string(1, static_cast<char>('a' + i)));
	const std::string text = TolvarenDebug::VisibleText();
	std::string shown;
	// Collects the first letter after each separator. Of the nine lines a to i, the oldest has
	// dropped out.
	for (std::size_t i = text.find(" : "); i != std::string::npos; i = text.find(" : ", i + 1))
		shown += text[i + 3];
	CHECK(shown == "ihgfedcb");

	// The text begins with the number in parentheses; stoi stops at the closing one.
	const int last = std::stoi(text.substr(1));
	// The start itself is still shown, so two lines remain.
	TolvarenDebug::SetDebugStart(last - 1);
	CHECK(TolvarenDebug::VisibleText() == Format("({0}) : i\n({1}) : h", last, last - 1));
	// The start is shared by all tests and has to be reset for the next ones.
	TolvarenDebug::SetDebugStart(-1);
}

TEST_CASE("console: runs commands by name and logs the rest") {
	std::vector<std::string> given;
	TolvarenDebug::RegisterCommand("testGive", [&](const std::vector<std::string> &tokens) { given = tokens; });
	// The refused second registration leaves the first command in place, as the call below shows.
	CHECK_THROWS_AS(TolvarenDebug::RegisterCommand("testGive", nullptr), DuplicateKeyError);
	TolvarenDebug::Execute("/testGive  wood 5");
	// Tokens are split at every single space, so two in a row give an empty one.
	CHECK(given == std::vector<std::string>{"testGive", "", "wood", "5"});
	given.clear();
	const auto newestLine = [] {
		const std::string text = TolvarenDebug::VisibleText();
		return text.substr(text.find(':') + 2, text.find('\n') - text.find(':') - 2);
	};
	for (const char *unknown : {"/TESTGIVE", "/", "/ testGive"}) {
		// Covers the message of the previous round, which would otherwise pass the check even if
		// Execute logged nothing.
		TolvarenDebug::Log("");
		TolvarenDebug::Execute(unknown);
		CHECK(newestLine() == "Unknown command type!");
	}
	TolvarenDebug::Execute("testGive me");
	CHECK(newestLine() == "testGive me");
	CHECK(given.empty());
}

TEST_CASE("console: any thread may log") {
	std::vector<std::thread> threads;
	for (int i = 0; i < 4; i++)
		threads.emplace_back([] {
			for (int line = 0; line < 5; line++)
				TolvarenDebug::LogWarning("from a thread", "ConsoleTests");
			TolvarenDebug::VisibleText();
		});
	for (std::thread &thread : threads)
		thread.join();
	// The 20 new lines fill the whole view, so even the oldest visible line, at the end, is one of
	// them.
	CHECK(TolvarenDebug::VisibleText().ends_with("from a thread"));
}

TEST_CASE("texts line by line") {
	std::string text;
	StringUtility::AppendEndLine(text, "b");
	StringUtility::AppendEndLine(text, "c");
	StringUtility::AppendStartEndLine(text, "a");
	CHECK(text == "a\nb\nc");
	CHECK(StringUtility::GetTokens(" a ") == std::vector<std::string>{"", "a", ""});
	CHECK(StringUtility::ToStringNumber(3) == "+3");
	CHECK(StringUtility::ToStringNumber(0) == "0");
	CHECK(StringUtility::ToStringNumber(0.5f) == "+0.5");
	CHECK(StringUtility::ToStringNumber(-2.f) == "-2");
}
