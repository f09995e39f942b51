#pragma once

#include "foundation/Format.h"

#include <string>
#include <string_view>

namespace tolvaren {

// The game's texts, in the active language and in the default one, which steps in where the active one has none.
// Filled before any content is made, then only read.
struct TranslationContainer {
	// Forgets all texts.
	static void Initialize();

	// Both throw when their language already has the key.
	static void AddDefaultTranslation(const std::string &id, const std::string &translation);
	static void AddTranslation(const std::string &id, const std::string &translation);

	// The text in the default or the active language alone, or null. While the default language is the active one,
	// GetActiveTranslation always gives null.
	static const std::string *GetDefaultTranslation(std::string_view id);
	static const std::string *GetActiveTranslation(std::string_view id);

	// The active text, or the default one, or `notFound`.
	static std::string GetTranslation(std::string_view id) { return GetTranslation(id, id); }
	static std::string GetTranslation(std::string_view id, std::string_view notFound);
	// The same with "{0}", "{1}"... replaced.
	template<class... Args> static std::string GetTranslationFormat(std::string_view id, const Args &...args) {
		return Format(GetTranslation(id), args...);
	}
};

} // namespace tolvaren
