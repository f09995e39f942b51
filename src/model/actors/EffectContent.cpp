/*
 * Turns an inflicted effect into one for a holder: it clones the definition, then sets the
 * duration on the clone alone.
 */
#include "model/actors/EffectContent.h"

namespace tolvaren {

std::shared_ptr<Effect> EffectContent::CreateEffect(const EffectInflicts &inflicts) {
	std::shared_ptr<Effect> effect = GetEffect(inflicts.effect).CreateNewInstance();
	effect->duration = inflicts.duration;
	return effect;
}

} // namespace tolvaren
