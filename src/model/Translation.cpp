/*
 * Resolves a text key once, in the constructor, and keeps the result in an immutable block. A
 * later change in TranslationContainer therefore does not reach existing objects. Saving writes
 * what the lookup started from, so loading repeats it with the texts of that moment.
 */
#include "model/Translation.h"

#include "io/TagCompound.h"
#include "model/TranslationContainer.h"

namespace tolvaren {

namespace {

// GetTranslation returns a reference, so a default-constructed object needs a string that outlives
// the call.
const std::string noTranslation;

} // namespace

Translation::Translation(std::string translationId, std::optional<std::string> fallbackTranslation) {
	// Both parameters are moved from here, so the lookups below read texts.translationId instead.
	Texts texts{std::move(translationId), std::move(fallbackTranslation), {}, true};
	if (const std::string *active = TranslationContainer::GetActiveTranslation(texts.translationId))
		texts.shown = *active;
	else if (const std::string *standard = TranslationContainer::GetDefaultTranslation(texts.translationId))
		texts.shown = *standard;
	else {
		// A fallback does not count as a translation: HasTranslation is false even while one is
		// shown.
		texts.shown = texts.fallbackTranslation.value_or(texts.translationId);
		texts.isTranslated = false;
	}
	_texts = std::make_shared<const Texts>(std::move(texts));
}

const std::string &Translation::GetTranslation() const {
	return _texts ? _texts->shown : noTranslation;
}

bool Translation::HasTranslation() const {
	return _texts && _texts->isTranslated;
}

std::shared_ptr<TagCompound> Translation::CreateTagCompound() const {
	auto tag = std::make_shared<TagCompound>();
	if (_texts) {
		tag->SetSerialize("translation_id", _texts->translationId);
		tag->SetSerialize("fallback_translation", _texts->fallbackTranslation);
	}
	return tag;
}

Translation Translation::FromTagCompound(const TagCompound &tag) {
	return Translation(tag.GetDeserialize<std::string>("translation_id"),
		tag.GetDeserialize<std::optional<std::string>>("fallback_translation"));
}

} // namespace tolvaren
