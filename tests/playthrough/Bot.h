#pragma once

#include "engine/system/Input.h"
#include "tests/playthrough/Scout.h"

#include <map>

namespace engine {
class SceneObject;
}

namespace tolvaren {

// Plays the whole game, inside RunGame, with keys and a mouse. A verb returns when it is done, and throws when the
// game does not let it. Besides its hands it has five liberties, which are all at the top of Bot.cpp: it jumps from
// place to place, skips time, never runs out of health, food and water, calls a creature that may come anyway, and
// wears an enemy down to its last point. Nothing gives it an item, a recipe, a tile or a defeat.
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

	// Where it is on the screen, and only if nothing covers it.
	void Click(const std::string &widget);
	void HoldKeyUntil(engine::Key key, const Condition &isSo);
	// Presses at a point of the world from where it stands, for so long, or once.
	void PressUntil(Vector2 point, const Condition &isSo, const std::string &what);
	void Tap(Vector2 point);

	// ---- The bag

	int Count(const std::string &item) const;
	void Hold(const std::string &item);
	void Wear(const std::string &accessory);
	// One of the heroes that are free.
	void Become(const std::string &hero);
	// Whether the crafting window lists it.
	bool Knows(const std::string &recipe);
	// At a station that it has built, or where it stands.
	void Craft(const std::string &recipe, int count = 1, const std::string &station = {});

	// ---- Work, with what is in the hand

	// The nearest of its kind.
	void Break(const scout::TileKind &kind);
	bool CanBreak(const scout::TileKind &kind);
	// Breaks as many as it takes to have so much.
	void Gather(const std::string &item, int count, const scout::TileKind &source);
	// Whatever of it lies around.
	void PickUp(const std::string &item);
	// On the nearest clearing.
	Vector2Int Place(const std::string &item);

	// ---- Fights

	// Uses the item beside itself, and tells whether that was used up.
	bool Offer(const std::string &item);
	// The nearest of its kind: one true blow, and then the last.
	void Wound(const std::string &creature);
	void Kill(const std::string &creature);
	// Kills as many as it takes to have so much.
	void Hunt(const std::string &item, int count, const std::string &creature);

private:
	void Refresh();
	void Call(const std::string &creature);
	void WearDown(CombatEntity &creature);

	void Frame(int steps = 1);
	void Feed(const engine::InputEvent &event);
	void Click(const engine::SceneObject &widget);
	// Keeps the button down, and itself at an offset from a point that may move.
	void Work(const std::function<Vector2()> &point, Vector2 offset, int stepsOfFrame, const Condition &isDone,
		const std::string &what);
	void WorkOn(Vector2Int cell, const Condition &isDone, const std::string &what);
	void Strike(const CombatEntity &creature, const Condition &isDone);
	const engine::SceneObject *ScrollToRecipe(const std::string &recipe);

	std::map<std::string, Vector2Int> _placed; // the last of each item
};

} // namespace tolvaren
