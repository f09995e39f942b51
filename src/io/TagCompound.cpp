#include "io/TagCompound.h"

namespace tolvaren {

std::shared_ptr<TagCompound> TagCompound::DeepClone() const {
	auto clone = std::make_shared<TagCompound>();
	for (const auto &[tag, value] : _tagSerialized)
		clone->SetStored(tag, TagSerializerIO::Clone(value));
	return clone;
}

} // namespace tolvaren
