/*
 * Turns the main world into text that can be compared between devices. DescribeWorld takes the
 * world's digest, replaces its component part with one that ignores order within a chunk, and adds
 * a line for each player, creature and dropped stack. Sorted sets hold the lines and effect names,
 * so the order in which a device stores them does not show.
 */
#include "tests/chaos/DescribeWorld.h"

#include "entities/ItemEntity.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/EffectList.h"
#include "foundation/Format.h"
#include "io/DataContainer.h"
#include "model/actors/Effect.h"
#include "model/items/Item.h"
#include "model/world/WorldComponent.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "tests/Play.h"

#include <set>
#include <sstream>

namespace tolvaren {

namespace {

template<class Fighter> std::string DescribeFighter(Fighter &fighter) {
	const CoreStats &stats = fighter.GetStats();
	// Sorts the names; two effects with the same name appear once.
	std::set<std::string> effects;
	for (const std::shared_ptr<Effect> &effect : fighter.Effects().All())
		effects.insert(effect->idName);
	std::string text = Format(
		"health {0} of {1}, speed {2}, dead {3}", fighter.GetHealth(), stats.maxHealth, stats.speed, fighter.IsDead());
	for (const std::string &effect : effects)
		text += ", " + effect;
	return text;
}

// Sorts the bytes that a component would send for each chunk, because their order may differ: new entries fill the gaps
// of removed ones, and a guest that joined later has no such gaps.
std::string DescribeInAnyOrder(const World &world, WorldComponent &component) {
	std::string bytes;
	const auto add = [&bytes](const auto &write) {
		DataContainer told;
		write(told);
		const std::span<const std::uint8_t> added = told.ToArraySegment();
		bytes.append(added.begin(), added.end());
		// Sorts just the bytes added by this call, so a byte cannot pass from one chunk to another
		// unnoticed. Chunks with 3 1 and then 2 become 1 3 2, not 1 2 3.
		std::sort(bytes.end() - std::ssize(added), bytes.end());
	};
	add([&](IDataContainer &told) { component.ServerWriteNewComponentInstanceMessage(told); });
	for (int x = 0; x < world.GetWorldChunkWidth(); x++)
		for (int y = 0; y < world.GetWorldChunkHeight(); y++)
			add([&](IDataContainer &told) { told.WriteBytes(ToldOfChunk(component, x, y)); });
	return Format("{0} {1} bytes #{2}; ", component.idName, bytes.size(), std::hash<std::string>()(bytes) % 1000000007);
}

} // namespace

std::string DescribeWorld() {
	const World &world = World::Main();
	std::set<std::string> lines;
	for (const auto &player : world.Players().GetPlayers())
		lines.insert(Format("player {0}: {1}", player->id, DescribeFighter(*player)));
	// Entities that are neither creatures nor dropped items get no line here.
	for (const auto &[id, entity] : world.Entities().All())
		if (auto *creature = dynamic_cast<CombatEntity *>(entity.get()))
			lines.insert(Format("{0} {1}: {2}", entity->idName, id, DescribeFighter(*creature)));
		else if (const auto *lying = dynamic_cast<const ItemEntity *>(entity.get()))
			lines.insert(Format("item {0}: {1} {2}", id, lying->itemInfo.count, lying->itemInfo.GetItem().idName));
	std::ostringstream text;
	Digest digest = Digest::Of(world);
	// Cleared because the loop below builds this part anew, without regard to order.
	digest.components.clear();
	for (const std::unique_ptr<WorldComponent> &component : world.Components())
		digest.components += DescribeInAnyOrder(world, *component);
	text << digest;
	for (const std::string &line : lines)
		text << line << "\n";
	return text.str();
}

} // namespace tolvaren
