/*
 * Lets a developer change the world or this device by typed lines. Each row of the table joins a
 * key to a function and to the conditions for running it; AnswerTo checks these, and only then
 * calls the function. The functions read their arguments through CommandLine, which throws on bad
 * input, and AnswerTo turns the exception into the answer. They index the tokens without a check
 * of their own, so they depend on the argument count in their row.
 */
#include "app/ConsoleCommands.h"

#include "app/Main.h"
#include "app/MainCanvas.h"
#include "app/WorldScene.h"
#include "engine/system/Providers.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "model/actors/EntityContent.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "model/world/WorldEventContent.h"
#include "net/NetworkMode.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerMovement.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"

#include <cmath>
#include <utility>

namespace tolvaren {

namespace {

// A typed line. If it is wrong, these functions throw, and the console shows the error.
struct CommandLine {
	const char *name;                       // the command's name in error texts
	// Only a reference, so a CommandLine must not outlive the call that handed over the tokens.
	const std::vector<std::string> &tokens; // the first is the command

	// Builds texts such as "Invalid item count for give command!".
	void Require(bool isSo, std::string_view refusal) const {
		if (!isSo)
			throw Error(Format("{0} for {1} command!", refusal, name));
	}

	template<class Number> Number NumberAt(std::size_t index, std::string_view refusal) const {
		Number value{};
		// The finite test refuses a NaN or an infinity, which would otherwise spread through times
		// and positions.
		Require(TryParse(tokens[index], value) && std::isfinite(value), refusal);
		return value;
	}

	template<class Content> std::uint16_t IdAt(std::size_t index, std::string_view refusal) const {
		std::uint16_t id = 0;
		Require(Content::TryGetID(tokens[index], id), refusal);
		return id;
	}

	PlayerCharacter &Player(std::string_view refusal) const {
		// The id is the first argument in all commands that name a player. A number that cannot be
		// read and a player who is not there give different errors.
		PlayerCharacter *player = World::MainPlayer().TryGetPlayer(NumberAt<std::int32_t>(1, "Cannot parse player id"));
		Require(player, refusal);
		return *player;
	}

	Vector2 Position() const {
		const Vector2 position{NumberAt<float>(2, "Invalid x position"), NumberAt<float>(3, "Invalid y position")};
		const Vector2Int cell = World::GetWorldPositionIndex(position);
		// Each axis is tested alone, with 0 for the other, so that the error names the wrong one.
		Require(World::Main().WithinBounds(cell.x, 0), "Invalid x position");
		Require(World::Main().WithinBounds(0, cell.y), "Invalid y position");
		return position;
	}

	std::uint16_t WorldEventId() const {
		std::uint16_t id = 0;
		// Does not use Require, because this text names the typed event and leaves out the
		// command.
		if (!WorldEventContent::TryGetID(tokens[1], id))
			throw Error("Unknown world event type of " + tokens[1]);
		return id;
	}
};

// ---- Commands for the world. All return the text for the console, which may be empty.

std::string GiveCommand(const CommandLine &line) {
	PlayerCharacter &player = line.Player("Cannot find player");
	const ItemData item(line.IdAt<ItemContent>(2, "Cannot find item id"));
	const auto count = line.NumberAt<std::int16_t>(3, "Invalid item count");
	// Zero passes; only negative counts are refused.
	line.Require(count >= 0, "Invalid item count");
	player.inventory.AddItem(item, count, true);
	return Format("Gave player id : {0} x{1} of {2}", player.id, count, item.GetItem().GetDisplayName());
}

std::string SetTimeCommand(const CommandLine &line) {
	const auto second = line.NumberAt<float>(1, "Invalid time specified");
	World::MainTime().second = second;
	return Format("Time set to {0}", second);
}

std::string AddTimeCommand(const CommandLine &line) {
	const auto seconds = line.NumberAt<float>(1, "Invalid time specified");
	// A negative number is accepted and moves the time back.
	World::MainTime().second += seconds;
	return Format("Time added by {0}", seconds);
}

std::string SpawnEntityCommand(const CommandLine &line) {
	const std::uint16_t id = line.IdAt<EntityContent>(1, "Invalid entity id");
	// Id and position are both checked before the world is touched, so a refused line spawns
	// nothing.
	const Vector2 at = line.Position();
	World::MainEntity().ServerQueueSpawnEntity(id, at);
	return Format("Spawned entity of {0} at ({1}, {2})", EntityContent::GetEntity(id).GetDisplayName(), at.x, at.y);
}

std::string SetEntitySpawnCycleChanceMultiplierCommand(const CommandLine &line) {
	const auto multiplier = line.NumberAt<float>(1, "Invalid spawn chance specified");
	World::MainEntity().spawnCycleChanceMultiplier = multiplier;
	return Format("Entity spawn cycle change set to {0}", multiplier);
}

std::string StartWorldEventCommand(const CommandLine &line) {
	World::Main().Events().ServerQueueCreateWorldEvent(line.WorldEventId());
	return "Started world event : " + line.tokens[1];
}

std::string StopWorldEventCommand(const CommandLine &line) {
	World::Main().Events().ServerRemoveWorldEvent(line.WorldEventId());
	return "Stopped world event : " + line.tokens[1];
}

std::string SetPositionCommand(const CommandLine &line) {
	PlayerCharacter &player = line.Player("Cannot player id");
	// Read before the player is moved, so a bad coordinate leaves the player in place.
	const Vector2 at = line.Position();
	player.movement.SetPosition(at);
	return Format("Setted position of {0} at ({1}, {2})", player.id, at.x, at.y);
}

std::string AddExperienceCommand(const CommandLine &line) {
	PlayerCharacter &player = line.Player("Cannot player id");
	player.GainExperience(line.NumberAt<std::int32_t>(2, "Invalid amount"));
	// An empty answer, so the console prints nothing on success.
	return {};
}

// ---- Commands for this device

std::string SetElementalRuneCommand(const CommandLine &line) {
	const auto count = line.NumberAt<std::int32_t>(1, "Invalid count specified");
	Progress::SetElementalRunes(count);
	return Format("Elemental runes count set to {0}", count);
}

std::string HideDebugCommand(const CommandLine &) {
	MainCanvas::instance->SetIsDebugActive(false);
	return {};
}

std::string CheckAnalyticsCommand(const CommandLine &) {
	return Format("Analytics initialized : {0}", engine::Providers::analytics->IsStarted());
}

std::string SetDebugStartCommand(const CommandLine &line) {
	TolvarenDebug::SetDebugStart(line.NumberAt<std::int32_t>(1, "Invalid index specified"));
	return {};
}

std::string SetGameInterstitialCommand(const CommandLine &line) {
	const auto seconds = line.NumberAt<float>(1, "Invalid time specified");
	// Checked here because the command counts as one for the device, which AnswerTo lets through
	// without a world and for guests too. The instance is used right below, so it must exist.
	if (!Main::IsPlayingWorld() || !WorldScene::instance)
		return "Cannot set game interstitial cooldown, currently not playing!";
	WorldScene::instance->runtimeGameplayInterstitialAdDelay = seconds;
	return Format("Set game interstitial cooldown : {0}!", seconds);
}

struct ConsoleCommand {
	enum Reach { device, world }; // world: only while a world is played, and not for guests

	const char *key;
	Reach reach;
	// Leaves out the command itself. Without a value, any number of arguments will do.
	std::optional<std::size_t> argumentCount;
	std::string (*run)(const CommandLine &);
	// Stands in error texts, and is the key unless a row gives another name.
	const char *shownName = key;
};

// A row's count must cover the highest token that its function reads: setPosition reads tokens 1
// to 3, so it needs 3. Rows may be added in any order.
const ConsoleCommand consoleCommands[] = {
	{"give", ConsoleCommand::world, 3, GiveCommand},
	{"setTime", ConsoleCommand::world, 1, SetTimeCommand},
	{"addTime", ConsoleCommand::world, 1, AddTimeCommand},
	{"spawnEntity", ConsoleCommand::world, 3, SpawnEntityCommand},
	{"setEntitySpawnCycleChanceMultiplier", ConsoleCommand::world, 1, SetEntitySpawnCycleChanceMultiplierCommand,
		"setEntitySpawnCycleChance"},
	{"startWorldEvent", ConsoleCommand::world, 1, StartWorldEventCommand},
	{"stopWorldEvent", ConsoleCommand::world, 1, StopWorldEventCommand},
	{"setElementalRune", ConsoleCommand::device, 1, SetElementalRuneCommand},
	{"hideDebug", ConsoleCommand::device, 0, HideDebugCommand},
	{"setPosition", ConsoleCommand::world, 3, SetPositionCommand},
	{"addExperience", ConsoleCommand::world, 2, AddExperienceCommand},
	{"checkAnalytics", ConsoleCommand::device, std::nullopt, CheckAnalyticsCommand},
	{"setDebugStart", ConsoleCommand::device, 1, SetDebugStartCommand},
	{"setGameInterstitial", ConsoleCommand::device, 1, SetGameInterstitialCommand},
};

// The try covers the whole body, so refusals from the checks here and from the command take the
// same way back as text.
std::string AnswerTo(const ConsoleCommand &command, const std::vector<std::string> &tokens) try {
	const CommandLine line{command.shownName, tokens};
	if (command.reach == ConsoleCommand::world) {
		// Tested first, so a guest gets this refusal even if the count is wrong as well.
		line.Require(!IsGuest(), "Unautorized call");
		line.Require(Main::IsPlayingWorld(), "No active world");
	}
	// "/give 0 wood 5" has 4 tokens, which is 3 arguments and the command.
	line.Require(!command.argumentCount || tokens.size() == *command.argumentCount + 1, "Invalid tokens count");
	return command.run(line);
} catch (const std::exception &refusal) {
	return refusal.what();
}

} // namespace

void RegisterConsoleCommands() {
	static bool areRegistered = false;
	// Sets the flag and reads its old value in one go, so that later calls register nothing.
	if (std::exchange(areRegistered, true))
		return;
	// The functions keep a reference to their row, which is valid because the table lives as long
	// as the program.
	for (const ConsoleCommand &command : consoleCommands)
		TolvarenDebug::RegisterCommand(command.key, [&command](const std::vector<std::string> &tokens) {
			if (const std::string answer = AnswerTo(command, tokens); !answer.empty())
				TolvarenDebug::Log(answer);
		});
}

} // namespace tolvaren
