#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

// The game's log and its developer console. Lines go to the platform's log and to the debug overlay. Any thread may
// log, from the first moment of the program.
class TolvarenDebug {
public:
	// The first token is the command's name.
	using CommandCallback = std::function<void(const std::vector<std::string> &tokens)>;

	static void Log(std::string_view message);
	// `caller` names the code that warns; only the platform's log shows it.
	static void LogWarning(std::string_view message, std::string_view caller = {});

	// Throws when the name is taken.
	static void RegisterCommand(const std::string &key, CommandCallback callback);
	// Runs a line such as "/give 0 wood 5"; one without the slash is logged.
	static void Execute(std::string_view command);

	// The lines to show, the newest on top.
	static std::string VisibleText();
	// Shows eight lines from that line on, or the last eight for -1.
	static void SetDebugStart(std::int32_t line);
};

} // namespace tolvaren
