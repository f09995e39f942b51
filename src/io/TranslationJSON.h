#pragma once

#include "io/Json.h"

namespace tolvaren {

// A translation file: the texts of one language.
struct TranslationJSON {
	// Texts whose keys share a prefix.
	struct TranslationItem {
		std::string translationNamespace; // "tolvaren:item."
		UnsafeDictionary<std::string, std::string> translations;

		void Members(JsonMembers &members) {
			members.Add("translationNamespace", translationNamespace);
			members.Add("translations", translations);
		}
	};

	std::string type; // the language
	UnsafeDictionary<std::string, std::string> globalTranslations;
	std::vector<TranslationItem> translationItems;

	void Members(JsonMembers &members) {
		members.Add("type", type);
		members.Add("globalTranslations", globalTranslations);
		members.Add("translationItems", translationItems);
	}

	// Calls the function with every full key and its text.
	template<class Call> void ForEachTranslation(Call &&call) const {
		for (const TranslationItem &item : translationItems)
			for (const auto &[key, text] : item.translations)
				call(item.translationNamespace + key, text);
		for (const auto &[key, text] : globalTranslations)
			call(key, text);
	}
};

} // namespace tolvaren
