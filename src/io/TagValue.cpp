/*
 * Holds the failing path of TagValue::Get and the factory that makes an empty list from the id of
 * its element kind.
 */
#include "io/TagValue.h"

#include "foundation/Errors.h"

namespace tolvaren {

void TagValue::FailKind() {
	throw BadCastError("The stored value is of another kind");
}

std::shared_ptr<TagListBase> TagListBase::Create(std::uint8_t elementId) {
	// WithTagKind indexes a table with id - 1, so 0 and 39 have to stop here.
	if (elementId == 0 || elementId > tagKinds)
		throw NotSupportedError("A list cannot hold values of the unknown kind " + std::to_string(elementId));
	if (elementId == tagId<std::shared_ptr<TagListBase>>)
		throw NotSupportedError("Serializing nested list is not recommended!");
	return WithTagKind<std::shared_ptr<TagListBase>>(
		elementId, []<class T>() -> std::shared_ptr<TagListBase> { return std::make_shared<TagList<T>>(); });
}

} // namespace tolvaren
