#pragma once

#include "engine/system/Input.h"
#include "tests/playthrough/Scout.h"

#include <map>

namespace engine {
class SceneObject;
}

namespace tolvaren {

// Plays the whole game, inside RunGame, with keys and a mouse. Each function returns when its work is done. What the
// game does not allow makes it throw, or return false. The bot takes five liberties, all at the top of Bot.cpp: it
// jumps from place to place, skips time, refills its health, food and water, calls creatures and weakens them. Nothing
// gives it an item, a recipe, a tile or a defeat.
class Bot {
public:
	using Condition = std::function<bool()>;

	// ---- Liberties

	void GoTo(Vector2 position);
	void GoTo(Vector2Int cell);
	void SkipHours(double hours);
	void SkipTo(double hourOfDay);

	// ---- Time passes, for a minute of the game at most

	void Wait(float seconds);
	void WaitUntil(const Condition &isSo, const std::string &what);

	// ---- Keys and mouse

	// Throws if something covers the middle of the widget.
	void Click(const std::string &widget);
	void HoldKeyUntil(engine::Key key, const Condition &isSo);
	// PressUntil holds the mouse button on a point of the world; Tap clicks the point. The player stays in place.
	void PressUntil(Vector2 point, const Condition &isSo, const std::string &what);
	void Tap(Vector2 point);

	// ---- The bag

	int Count(const std::string &item) const;
	void Hold(const std::string &item);
	void Wear(const std::string &accessory);
	// Changes to a hero that is free or unlocked.
	void Become(const std::string &hero);
	// Whether the crafting window lists the recipe.
	bool Knows(const std::string &recipe);
	// Crafts at `station`, which the bot has placed; without one, where the bot stands.
	void Craft(const std::string &recipe, int count = 1, const std::string &station = {});

	// ---- Work, with what is in the hand

	// Breaks the tile that scout::FindTile finds.
	void Break(const scout::TileKind &kind);
	bool CanBreak(const scout::TileKind &kind);
	// Breaks tiles until the bag holds `count` of the item.
	void Gather(const std::string &item, int count, const scout::TileKind &source);
	void PickUp(const std::string &item);
	// Places the item on the nearest clearing.
	Vector2Int Place(const std::string &item);

	// ---- Fights

	// Uses the item on a spot beside the player. Returns whether that has used one up.
	bool Offer(const std::string &item);
	// Wound leaves the nearest creature of that kind one point of health at most. Kill also gives it the last blow.
	void Wound(const std::string &creature);
	void Kill(const std::string &creature);
	// Kills creatures until the bag holds `count` of the item.
	void Hunt(const std::string &item, int count, const std::string &creature);

private:
	void Refresh();
	void Call(const std::string &creature);
	void WearDown(CombatEntity &creature);

	void Frame(int steps = 1);
	void Feed(const engine::InputEvent &event);
	void Click(const engine::SceneObject &widget);
	// Holds the mouse button on a point, which may move, and keeps the player at `offset` from it.
	void Work(const std::function<Vector2()> &point, Vector2 offset, int stepsOfFrame, const Condition &isDone,
		const std::string &what);
	void WorkOn(Vector2Int cell, const Condition &isDone, const std::string &what);
	void Strike(const CombatEntity &creature, const Condition &isDone);
	const engine::SceneObject *ScrollToRecipe(const std::string &recipe);

	std::map<std::string, Vector2Int> _placed; // by item: where the bot has placed it last
};

} // namespace tolvaren
