#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"
#include "world/IWorldView.h"

#include <memory>

namespace tolvaren {

class World;
class WorldInventoryUI;
class WorldTutorial;
struct Controls;

// The HUD: hand and bag, bars, buttons and the tutorial, with their keys, but neither the sticks nor the menu. It is
// hidden while there is no local player. Its parts decide nothing: they read the player, and pass presses on to the
// rules.
class WorldUI : public engine::Component, public IWorldView {
public:
	// Adds the HUD to a canvas's area (see AddCanvas) and makes it the world's view. Add the sticks first, because they
	// lie below the HUD.
	static WorldUI &Build(engine::SceneObject &area, World &world);

	WorldUI();
	~WorldUI() override;

	// Call these two only until the world closes.
	WorldInventoryUI &Inventory() const;
	WorldTutorial &Tutorial() const;

	// Call this once a frame. It writes the chosen slot, hero and skills to `controls`.
	void ListenInput(Controls &controls);
	// While the menu is open, the HUD ignores keys. Opening the menu drops the dragged stack and releases skills.
	void SetMenuOpen(bool isOpen);
	// For Escape: closes the bag. False when it was not open.
	bool Back();

	void OnWorldSceneInitialize() override;
	void DrawMarks(SpriteBatch &batch) override;
	void Update() override;
	void Close() override;
	void OnDestroy() override;

private:
	struct Parts;

	bool IsShown() const;
	void OnLocalPlayerSpawn();
	void ListenKeys();

	std::weak_ptr<World> _world;
	std::unique_ptr<Parts> _parts; // null once the world has closed
	bool _isMenuOpen = false;
};

} // namespace tolvaren
