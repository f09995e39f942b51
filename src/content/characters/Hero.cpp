/*
 * Turns the data of a Hero into what the game uses: pictures, skill objects, stat bonuses and
 * growth texts. OnLoadPhaseOne builds one HeroSkill per row, and each of these forwards its cast
 * or passive step to the row's action. The growth methods read the same values later and change
 * nothing in the hero.
 */
#include "content/characters/Hero.h"

#include "engine/draw/Texture.h"
#include "foundation/StringUtility.h"
#include "model/Assets.h"
#include "model/world/ParticleContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerSkills.h"
#include "render/PictureAssets.h"

#include <algorithm>

namespace tolvaren {

namespace {

class HeroSkill : public PlayerSkill {
public:
	// An empty particle name gives the id 0; any other is looked up once, here. The key joins hero
	// and skill, as in "crimza.empower", and selects both translations, so the hero's idName must
	// be set before this runs.
	HeroSkill(const Hero &hero, const Hero::Skill &row)
		: _act(row.act), _particleId(row.particle.empty() ? 0 : ParticleContent::GetID(row.particle)),
		  _key(hero.idName + "." + row.key) {
		name = Translation("tolvaren:playerCharacterType#skill." + _key);
		description = Translation("tolvaren:playerCharacterType#skillDescription." + _key);
		castType = row.castType;
		cooldown = row.cooldown;
		levelUnlock = row.levelUnlock;
	}

	bool OnCast(PlayerCharacter &player) const override { return _act(player); }
	// A passive skill has no cast to refuse, so the action's result is dropped.
	void OnPassiveActiveFixedUpdate(PlayerCharacter &player) const override { _act(player); }
	void PlayEffect(PlayerCharacter &player) const override { player.skills.PlayCastEffect(_particleId, _key, 2); }

private:
	const Hero::Action _act;
	const std::uint16_t _particleId;
	const std::string _key;
};

} // namespace

void Hero::OnLoadPhaseOne() {
	// For "crimza" this gives "s_crimza_player_character_type", and the other pictures add "_ui"
	// or "_skill" to it.
	const std::string name = "s_" + idName + "_player_character_type";
	const std::string child = Assets::playerCharacterTypeChildResourceDirectory + name;
	texture =
		&PictureAssets::LoadTextureAtlas(Assets::playerCharacterTypeResourceDirectory + name, Assets::pixelScaleSize);
	uiTexture = &PictureAssets::LoadTexture(child + "_ui", engine::Filter::Point);
	genderType = _values.gender;
	for (const Skill &row : _values.skills) {
		auto skill = std::make_unique<HeroSkill>(*this, row);
		skill->texture = &PictureAssets::LoadTextureAtlas(child + "_skill", Assets::pixelScaleSize);
		// Read the size before the push: the first skill gets cell 0, the second cell 1.
		skill->textureIndex = static_cast<std::int32_t>(playerSkills.size());
		playerSkills.push_back(std::move(skill));
	}
}

void Hero::OnPlayerModifyStats(std::int32_t level, CompleteStats &stats) const {
	// Bonuses of all levels reached add up: level 3 applies rows 0, 1 and 2. A level beyond
	// lastGrowthLevel applies the whole table, and level 0 nothing.
	for (std::int32_t reached = 0; reached < std::min(level, lastGrowthLevel); reached++)
		for (const StatBonus &bonus : _values.growth[reached])
			bonus.ApplyTo(stats);
}

// Describes only what this one level brings, not the sum so far. Levels outside the table give an
// empty string.
std::string Hero::GetGrowthDescription(std::int32_t level) const {
	std::string lines;
	if (level >= 1 && level <= lastGrowthLevel)
		for (const StatBonus &bonus : _values.growth[level - 1])
			StringUtility::AppendEndLine(lines, bonus.GetDescription());
	return lines;
}

} // namespace tolvaren
