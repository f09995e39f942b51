/*
 * Keeps two maps from key to text, one for each language, shared by the whole program without a
 * lock. Filling them must be finished before lookups start, since the two single-language getters
 * give pointers to stored texts, not copies.
 */
#include "model/TranslationContainer.h"

#include "foundation/containers/UnsafeDictionary.h"

namespace tolvaren {

namespace {

using Translations = UnsafeDictionary<std::string, std::string>;

Translations defaultTranslations;
Translations activeTranslations;

// Refuses a duplicate only within the given map, so one key may have a text in both languages.
void AddTo(Translations &translations, const std::string &id, const std::string &translation) {
	if (translations.ContainsKey(id))
		throw DuplicateKeyError("A text is defined twice: " + id);
	translations.Add(id, translation);
}

} // namespace

void TranslationContainer::Initialize() {
	defaultTranslations = {};
	activeTranslations = {};
}

void TranslationContainer::AddDefaultTranslation(const std::string &id, const std::string &translation) {
	AddTo(defaultTranslations, id, translation);
}

void TranslationContainer::AddTranslation(const std::string &id, const std::string &translation) {
	AddTo(activeTranslations, id, translation);
}

const std::string *TranslationContainer::GetDefaultTranslation(std::string_view id) {
	return defaultTranslations.Find(id);
}

const std::string *TranslationContainer::GetActiveTranslation(std::string_view id) {
	return activeTranslations.Find(id);
}

// Returns a copy, so the result stays valid when the maps change.
std::string TranslationContainer::GetTranslation(std::string_view id, std::string_view notFound) {
	if (const std::string *active = GetActiveTranslation(id))
		return *active;
	if (const std::string *standard = GetDefaultTranslation(id))
		return *standard;
	return std::string(notFound);
}

} // namespace tolvaren
