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

// All that a player sees on top of the world, but for the sticks and the menu: hand and bag, bars, buttons
// and the tutorial, with their keys. It is hidden while there is no local player. Its parts decide nothing:
// they read the player in every frame, and pass presses on to the rules.
class WorldUI : public engine::Component, public IWorldView {
public:
	// Into the area of a canvas (see AddCanvas), after the controls and before the menu. It becomes the world's view.
	static WorldUI &Build(engine::SceneObject &area, World &world);

	WorldUI();
	~WorldUI() override;

	WorldInventoryUI &Inventory() const;
	WorldTutorial &Tutorial() const;

	// Once a frame: follows keys and the dragging finger, and fills in the HUD's share.
	void ListenInput(Controls &controls);
	// While the menu is open, keys mean nothing here. Opening it lets go of the dragged stack and of skills.
	void SetMenuOpen(bool isOpen);
	// Escape: true when there was an open bag to close.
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
	std::unique_ptr<Parts> _parts; // until the world closes
	bool _isMenuOpen = false;
};

} // namespace tolvaren
