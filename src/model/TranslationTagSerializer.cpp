/*
 * Stores a Translation as a nested TagCompound with its key and fallback, so that reading it back
 * looks up the text anew.
 */
#include "io/TagCompound.h"
#include "model/Translation.h"

namespace tolvaren {

namespace {

struct TranslationTagSerializer : TagValueSerializer<Translation, std::shared_ptr<TagCompound>> {
	std::shared_ptr<TagCompound> Serialize(const Translation &text) const override { return text.CreateTagCompound(); }
	Translation Deserialize(const std::shared_ptr<TagCompound> &tag) const override {
		return Translation::FromTagCompound(*tag);
	}
};
const TranslationTagSerializer translationTagSerializer;

} // namespace

} // namespace tolvaren
