#include "foundation/TypeCatalogue.h"

#include "foundation/Errors.h"

#include <algorithm>
#include <string>
#include <typeinfo>

namespace tolvaren {

namespace {

// Set before any constructor runs, so that classes may register themselves in any order.
constinit const ContentType *firstContentType = nullptr;

} // namespace

const ContentType &ContentObject::Type() const {
	return _type ? *_type : TypeCatalogue::Of(typeid(*this));
}

void ContentType::AddToCatalogue() {
	_next = firstContentType;
	firstContentType = this;
}

std::unique_ptr<ContentObject> ContentType::Create() const {
	std::unique_ptr<ContentObject> object = _create();
	object->_type = this;
	return object;
}

const std::vector<const ContentType *> &TypeCatalogue::All() {
	static const std::vector<const ContentType *> all = [] {
		std::vector<const ContentType *> types;
		for (const ContentType *type = firstContentType; type; type = type->_next)
			types.push_back(type);
		std::ranges::sort(types, {}, &ContentType::fullName);
		const auto twice = std::ranges::adjacent_find(types, {}, &ContentType::fullName);
		if (twice != types.end())
			throw DuplicateKeyError("Content class registered twice: " + std::string((*twice)->fullName));
		return types;
	}();
	return all;
}

const ContentType &TypeCatalogue::Of(std::type_index index) {
	const auto found = std::ranges::find(All(), index, &ContentType::index);
	if (found == All().end())
		throw KeyNotFoundError(std::string("Not a class of content: ") + index.name());
	return **found;
}

} // namespace tolvaren
