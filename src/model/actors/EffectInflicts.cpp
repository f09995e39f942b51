/*
 * Resolves the keys in a list of effects through EffectContent, either to check them or to build a
 * line of text for the player.
 */
#include "model/actors/EffectInflicts.h"

#include "model/TranslationContainer.h"
#include "model/actors/EffectContent.h"

namespace tolvaren {

void EffectInflicts::CheckKeys(const std::vector<EffectInflicts> &effects) {
	// The id itself is not needed: the lookup is made because it throws for an unknown key.
	for (const EffectInflicts &inflicts : effects)
		EffectContent::GetID(inflicts.effect);
}

std::optional<std::string> EffectInflicts::CreateEffectInflictsDesc(const std::vector<EffectInflicts> &effects) {
	if (effects.empty())
		return {};
	std::string text = TranslationContainer::GetTranslation("tolvaren:item#variable.effect_inflicts");
	// The first name follows a space and the later ones a comma, as in "Causes Fire, Hunger".
	const char *separator = " ";
	for (const EffectInflicts &effect : effects) {
		text += separator + EffectContent::GetEffect(effect.effect).GetDisplayName();
		separator = ", ";
	}
	return text;
}

} // namespace tolvaren
