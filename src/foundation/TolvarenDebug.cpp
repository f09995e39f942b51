/*
 * Sends messages to the engine's log and to a list in memory, and runs slash commands from a
 * table. Log and LogWarning append to the list under its lock and mark the shown text as outdated;
 * VisibleText rebuilds that text when it is next asked for. Commands must be registered before
 * Execute can find them.
 */
#include "foundation/TolvarenDebug.h"

#include "engine/base/Log.h"
#include "foundation/Format.h"
#include "foundation/StringUtility.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <algorithm>
#include <mutex>

namespace tolvaren {

namespace {

constexpr std::int32_t shownLines = 8;

struct ConsoleList {
	std::mutex debugLock; // guards the fields below
	std::vector<std::string> debugMessages;
	std::string debugMessage; // the latest result of VisibleText
	bool needUpdate = false;
	std::int32_t debugStart = -1;
};

// Never destroyed: threads may log until the very end.
ConsoleList &Console() {
	static ConsoleList &list = *new ConsoleList;
	return list;
}

// Created on first use, so registration from the constructor of a static object works whatever the
// order of initialisation.
UnsafeDictionary<std::string, TolvarenDebug::CommandCallback> &Commands() {
	static UnsafeDictionary<std::string, TolvarenDebug::CommandCallback> commands;
	return commands;
}

void AddLine(std::string_view message) {
	ConsoleList &console = Console();
	const std::lock_guard guard(console.debugLock);
	console.debugMessages.emplace_back(message);
	console.needUpdate = true;
}

} // namespace

void TolvarenDebug::Log(std::string_view message) {
	engine::Log::Info(message);
	AddLine(message);
}

void TolvarenDebug::LogWarning(std::string_view message, std::string_view caller) {
	engine::Log::Warning(caller.empty() ? std::string(message) : Format("{0} : {1}", caller, message));
	AddLine(message);
}

void TolvarenDebug::RegisterCommand(const std::string &key, CommandCallback callback) {
	Commands().AddNew(key, std::move(callback));
}

void TolvarenDebug::Execute(std::string_view command) {
	if (!command.starts_with('/')) {
		Log(command);
		return;
	}
	// "/give 0 wood 5" becomes "give", "0", "wood", "5", and the callback gets the name too. A
	// lone "/" gives one empty token, so tokens[0] is valid.
	const std::vector<std::string> tokens = StringUtility::GetTokens(command.substr(1));
	if (const CommandCallback *callback = Commands().Find(tokens[0]))
		(*callback)(tokens);
	else
		Log("Unknown command type!");
}

std::string TolvarenDebug::VisibleText() {
	ConsoleList &console = Console();
	const std::lock_guard guard(console.debugLock);
	if (console.needUpdate) {
		console.debugMessage.clear();
		const std::int32_t count = static_cast<std::int32_t>(console.debugMessages.size());
		const std::int32_t start = console.debugStart == -1 ? count - shownLines : console.debugStart;
		const std::int32_t first = std::clamp(start, 0, count);
		// Runs from old to new and puts each line in front, which leaves the newest on top.
		for (std::int32_t i = first; i < std::min(first + shownLines, count); i++)
			StringUtility::AppendStartEndLine(console.debugMessage, Format("({0}) : {1}", i, console.debugMessages[i]));
		console.needUpdate = false;
	}
	return console.debugMessage;
}

void TolvarenDebug::SetDebugStart(std::int32_t line) {
	ConsoleList &console = Console();
	const std::lock_guard guard(console.debugLock);
	console.debugStart = line;
	// Without this VisibleText would go on returning the text for the old start.
	console.needUpdate = true;
}

} // namespace tolvaren
