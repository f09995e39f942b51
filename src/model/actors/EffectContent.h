/*
 * Keeps the definitions of effects in one table, found by number or by key, and clones them for
 * holders.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/actors/Effect.h"
#include "model/actors/EffectInflicts.h"

namespace tolvaren {

class EffectContent : public ContentTable<EffectContent, Effect> {
public:
	EffectContent() : ContentTable("effect") {}

	// Gives the shared definition, which is const; a holder needs a clone from CreateEffect.
	static const Effect &GetEffect(std::int32_t id) { return At(id); }
	static const Effect &GetEffect(std::string_view idName) { return At(idName); }

	// The clone keeps the definition's duration, whereas the overload below replaces it.
	static std::shared_ptr<Effect> CreateEffect(std::int32_t id) { return At(id).CreateNewInstance(); }
	static std::shared_ptr<Effect> CreateEffect(const EffectInflicts &inflicts);
};

} // namespace tolvaren
