#pragma once

#include <memory>
#include <optional>
#include <string>

namespace tolvaren {

class TagCompound;

// A text of the game and its translation, which is looked up once, by the constructor, and shared by all copies.
class Translation {
public:
	Translation() = default;
	// Shows the fallback when no language has the text, or the key if there is no fallback.
	explicit Translation(std::string translationId, std::optional<std::string> fallbackTranslation = {});

	const std::string &GetTranslation() const;
	bool HasTranslation() const;

	// As saved: the key and the fallback, not the texts.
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
