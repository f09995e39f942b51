#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

#include <vector>

namespace tolvaren {

class ButtonUI;
class HeroDetails;
class ImageUI;
class PlayerCharacterType;
class PropertyBarUI;
class TextRendererUI;

// The tab where the player chooses the hero to play, and unlocks others with runes.
class CharacterPreparationGroup : public engine::Component {
public:
	static CharacterPreparationGroup &Build(engine::SceneObject &panel);

	void OnEnable() override;
	void OnDisable() override;
	void OnFrame() override;

private:
	struct Card {
		ButtonUI *button;
		ImageUI *portrait;
		TextRendererUI *name;       // only on unlocked heroes
		engine::SceneObject *price; // only on locked heroes
		ImageUI *tick;              // only on the hero that the player plays
	};

	void AddCard(std::uint16_t id);
	void AddStage();

	const PlayerCharacterType &Selected() const;
	void Select(std::uint16_t id);
	void ChooserClick();
	void Buy();
	void Choose();

	void UpdateGraphics();
	void UpdateCards();
	void UpdateChooser();

	std::uint16_t _selected = 0;
	std::vector<Card> _cards; // by id
	ImageUI *_scenery = nullptr;
	ImageUI *_figure = nullptr;
	TextRendererUI *_name = nullptr;
	TextRendererUI *_description = nullptr;
	PropertyBarUI *_savings = nullptr; // how much of a locked hero's price the player has
	ButtonUI *_chooserButton = nullptr;
	HeroDetails *_details = nullptr;
	Subscription _runesChanged, _heroUnlocked;
};

} // namespace tolvaren
