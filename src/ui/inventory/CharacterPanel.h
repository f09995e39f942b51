#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ExpandedButtonUI;
class ImageUI;
class RadialImageControllerUI;
class TextRendererUI;
struct HudFrame;

// The heroes that the player may become. A tap selects a hero, the button confirms the choice, and the player changes
// as soon as the cooldown is over.
class CharacterPanel {
public:
	CharacterPanel(const HudFrame &hud, engine::SceneObject &window);

	// None before the local player has spawned.
	std::optional<std::uint16_t> ChosenCharacterType() const { return _chosen; }

	void OnLocalPlayerSpawn();
	void Update() const;

private:
	void Mark(std::size_t index);

	const HudFrame &_hud;
	engine::SceneObject *_grid = nullptr;
	std::vector<ExpandedButtonUI *> _buttons; // in the order of the player's available types
	RadialImageControllerUI *_dial = nullptr;
	ImageUI *_chosenImage = nullptr;
	TextRendererUI *_name = nullptr;
	TextRendererUI *_description = nullptr;
	std::uint16_t _marked = 0;
	std::optional<std::uint16_t> _chosen;
};

} // namespace tolvaren
