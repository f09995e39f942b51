#pragma once

#include <memory>
#include <optional>
#include <string>

namespace tolvaren {

class TagCompound;

// A text of the game. The constructor looks up its translation, which all copies share.
class Translation {
public:
	Translation() = default;
	// When no language has the text, the fallback is shown, or else the key.
	explicit Translation(std::string translationId, std::optional<std::string> fallbackTranslation = {});

	const std::string &GetTranslation() const;
	bool HasTranslation() const;

	// A save holds the key and the fallback, not the translation.
	std::shared_ptr<TagCompound> CreateTagCompound() const;
	static Translation FromTagCompound(const TagCompound &tag);

private:
	struct Texts {
		std::string translationId;
		std::optional<std::string> fallbackTranslation;
		std::string shown;
		bool isTranslated = false;
	};

	std::shared_ptr<const Texts> _texts;
};

} // namespace tolvaren
