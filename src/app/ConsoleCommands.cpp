#include "app/ConsoleCommands.h"

#include "app/MainCanvas.h"
#include "engine/system/Providers.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "model/Assets.h"

#include <utility>

namespace tolvaren {

namespace {

using CommandTokens = std::vector<std::string>;

// The name itself is the first token.
bool HasArguments(const CommandTokens &tokens, std::size_t count) {
	if (tokens.size() == count + 1)
		return true;
	TolvarenDebug::Log(Format("Invalid tokens count for {0} command!", tokens[0]));
	return false;
}

// One argument, which has to be a number.
template<class Number> bool ParseArgument(const CommandTokens &tokens, const char *what, Number &value) {
	if (!HasArguments(tokens, 1))
		return false;
	if (TryParse(tokens[1], value))
		return true;
	TolvarenDebug::Log(Format("Invalid {0} specified for {1} command!", what, tokens[0]));
	return false;
}

void SetElementalRune(const CommandTokens &tokens) {
	std::int32_t count = 0;
	if (!ParseArgument(tokens, "count", count))
		return;
	Assets::SetElementalRunes(count);
	TolvarenDebug::Log(Format("Elemental runes count set to {0}", count));
}

void HideDebug(const CommandTokens &tokens) {
	if (HasArguments(tokens, 0))
		MainCanvas::instance->SetIsDebugActive(false);
}

void CheckAnalytics(const CommandTokens &) {
	TolvarenDebug::Log(Format("Analytics initialized : {0}", engine::Providers::analytics->IsStarted()));
}

void SetDebugStart(const CommandTokens &tokens) {
	std::int32_t line = 0;
	if (ParseArgument(tokens, "index", line))
		TolvarenDebug::SetDebugStart(line);
}

void SetGameInterstitial(const CommandTokens &tokens) {
	float seconds = 0;
	if (ParseArgument(tokens, "time", seconds))
		TolvarenDebug::Log("Cannot set game interstitial cooldown, currently not playing!");
}

// Those that change the world being played refuse without one.
void RegisterWorldCommand(const std::string &name, const std::string &shownName) {
	TolvarenDebug::RegisterCommand(name, [shownName](const CommandTokens &) {
		TolvarenDebug::Log(Format("No active world for {0} command!", shownName));
	});
}

} // namespace

void RegisterConsoleCommands() {
	static bool areRegistered = false;
	if (std::exchange(areRegistered, true))
		return;
	for (const char *name : {"give", "setTime", "addTime", "spawnEntity", "startWorldEvent", "stopWorldEvent",
			 "setPosition", "addExperience"})
		RegisterWorldCommand(name, name);
	RegisterWorldCommand("setEntitySpawnCycleChanceMultiplier", "setEntitySpawnCycleChance");

	TolvarenDebug::RegisterCommand("setElementalRune", SetElementalRune);
	TolvarenDebug::RegisterCommand("hideDebug", HideDebug);
	TolvarenDebug::RegisterCommand("checkAnalytics", CheckAnalytics);
	TolvarenDebug::RegisterCommand("setDebugStart", SetDebugStart);
	TolvarenDebug::RegisterCommand("setGameInterstitial", SetGameInterstitial);
}

} // namespace tolvaren
