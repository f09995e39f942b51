#pragma once

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ImageUI;
class SlotWidgets;
struct HudFrame;

// The slots of what the player wears, beside a picture of the hero.
class EquipmentPanel {
public:
	EquipmentPanel(const HudFrame &hud, engine::SceneObject &window, SlotWidgets &slots);

	// Adds the slots, whose number depends on the player.
	void OnLocalPlayerSpawn();
	void Update() const;

private:
	const HudFrame &_hud;
	SlotWidgets &_slots;
	engine::SceneObject &_slotParent;
	ImageUI *_body = nullptr;
	ImageUI *_helmet = nullptr;
	ImageUI *_chestplate = nullptr;
};

} // namespace tolvaren
