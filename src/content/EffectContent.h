/*
 * Holds the table of effects, found by number or by name. GetEffect hands out the table's own
 * entry as const, while CreateEffect asks that entry for a new instance, which the caller shares.
 */
#pragma once

#include "content/ContentLoader.h"
#include "content/Effect.h"
#include "content/EffectInflicts.h"

namespace tolvaren {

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
