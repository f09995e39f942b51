#pragma once

#include "model/AssetContent.h"
#include "model/actors/PlayerSkill.h"

namespace engine {
class Texture;
}

namespace tolvaren {

class CompleteStats;

enum class PlayerGenderType : std::uint8_t { Male, Female };

// One of the heroes that a player can be. All players of a type share this one object.
class PlayerCharacterType : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.PlayerCharacterTypes";
	static constexpr std::int32_t lastGrowthLevel = 5;

	const BatchTextureAtlas *texture = nullptr;           // cell 0 shows the hero standing, 1 to 4 walking
	engine::Texture *uiTexture = nullptr;                 // the portrait
	PlayerGenderType genderType = PlayerGenderType::Male; // decides how a chestplate is drawn
	std::vector<std::unique_ptr<const PlayerSkill>> playerSkills;

	// Adds the growth of all levels up to this one.
	virtual void OnPlayerModifyStats(std::int32_t /*level*/, CompleteStats &) const {}
	// What this one level brings, a line for each stat; empty when it brings nothing.
	virtual std::string GetGrowthDescription(std::int32_t /*level*/) const { return {}; }

	// The price in runes; 0 for a hero that everybody has.
	virtual std::int32_t AddToStore() const { return 0; }
};

} // namespace tolvaren
