#pragma once

#include "engine/base/Handle.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class Item;
class SpriteBatch;
class TutorialView;
class WorldInventoryUI;
struct HudFrame;

// Leads a new player through twelve steps, from the first walk to the first meal. Only counts what this device's player
// does. The step is kept on the device, so that a finished tutorial never comes back.
class WorldTutorial {
public:
	enum class Step : std::uint16_t {
		Move,
		UseItem,
		BreakFloor,
		BreakBlock,
		BreakObject,
		BreakTree,
		BreakRock,
		CraftWorkbench,
		PlaceWorkbench,
		CraftFurnace,
		HarvestBerry,
		EatBerry,
		Completed,
	};
	static constexpr const char *saveKey = "world_tutorial_index";

	WorldTutorial(const HudFrame &hud, WorldInventoryUI &inventory);
	~WorldTutorial();

	Step CurrentStep() const { return _step; }

	void OnLocalPlayerSpawn();
	void DrawMarks(SpriteBatch &batch);
	void Update();

private:
	void CompleteIf(Step step, bool isDone);
	void OnTileDestroy(std::uint16_t tileId, std::int32_t layer);

	void RunStep();
	void Tell(const std::string &name, int count = 0, int goal = 0) const;
	void RunPractice(const char *key, const char *stickHandle, bool isPractising);
	void RunBreaking(const char *key, int goal);
	// True when the player has fewer items than the goal; the text then asks for them.
	bool AskFor(const char *key, std::uint16_t itemId, int goal) const;
	void AskToCraft(const char *key) const;
	void AskForFurnace();

	bool IsWanted(const Item &item) const;
	bool IsWantedRecipe(std::int32_t recipeId) const;
	void HighlightWantedItems() const;
	std::optional<Vector2Int> FindTarget() const;
	Vector2 MarkedPoint(Vector2Int cell) const;

	const HudFrame &_hud;
	WorldInventoryUI &_inventory;
	std::unique_ptr<TutorialView> _view;
	Step _step;
	// The state of the present step.
	float _seconds = 0;
	int _brokenCount = 0;
	bool _seeksWorkbench = false;

	engine::Handle<engine::SceneObject> _stickHandle;
	std::vector<Subscription> _subscriptions;
};

} // namespace tolvaren
