#pragma once

#include "model/ContentLoader.h"
#include "model/actors/Effect.h"
#include "model/actors/EffectInflicts.h"

namespace tolvaren {

// All kinds of effects. Whoever comes under one gets an instance of its own from here.
class EffectContent : public ContentTable<EffectContent, Effect> {
public:
	EffectContent() : ContentTable("effect") {}

	static const Effect &GetEffect(std::int32_t id) { return At(id); }
	static const Effect &GetEffect(std::string_view idName) { return At(idName); }

	static std::shared_ptr<Effect> CreateEffect(std::int32_t id) { return At(id).CreateNewInstance(); }
	// One that lasts as long as it says.
	static std::shared_ptr<Effect> CreateEffect(const EffectInflicts &inflicts);
};

} // namespace tolvaren
