/*
 * Links content types into an intrusive list as they register, and turns that list into one sorted
 * vector on the first request. Create stamps each object with its maker after construction, and
 * Type reads that stamp back.
 */
#include "foundation/TypeCatalogue.h"

#include "foundation/Errors.h"

#include <algorithm>
#include <typeinfo>

namespace tolvaren {

namespace {

// Set before any constructor runs, so that classes may register themselves in any order.
constinit const ContentType *firstContentType = nullptr;

} // namespace

const ContentType &ContentObject::Type() const {
	if (!_type)
		throw Error(std::string("Content was not made by its ContentType: ") + typeid(*this).name());
	return *_type;
}

void ContentType::AddToCatalogue() {
	_next = firstContentType;
	firstContentType = this;
}

std::unique_ptr<ContentObject> ContentType::Create() const {
	std::unique_ptr<ContentObject> object = Make();
	object->_type = this;
	return object;
}

const std::vector<const ContentType *> &TypeCatalogue::All() {
	// Built once, on the first call, so a type registered later does not appear.
	static const std::vector<const ContentType *> all = [] {
		std::vector<const ContentType *> types;
		for (const ContentType *type = firstContentType; type; type = type->_next)
			types.push_back(type);
		// Sorting undoes the dependence on registration order and puts equal names side by side,
		// where adjacent_find can see them.
		std::ranges::sort(types, {}, &ContentType::fullName);
		const auto twice = std::ranges::adjacent_find(types, {}, &ContentType::fullName);
		if (twice != types.end())
			throw DuplicateKeyError("Content class registered twice: " + (*twice)->fullName);
		return types;
	}();
	return all;
}

} // namespace tolvaren
