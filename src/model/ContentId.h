#pragma once

#include <cstdint>
#include <string_view>

namespace tolvaren {

// Base of every ContentId. The id is looked up again whenever content is loaded.
class ContentKey {
public:
	ContentKey(const ContentKey &) = delete;
	ContentKey &operator=(const ContentKey &) = delete;

	const std::string_view idName;

	// 0 while there is no such content, as in some tests.
	std::uint16_t Id() const { return _id; }
	operator std::uint16_t() const { return _id; }

	// Call this when all content has its ids. With the whole game loaded, an unknown key throws, because it must be
	// misspelt.
	static void FindAll(bool isWholeGame);

protected:
	using Find = std::uint16_t (*)(std::string_view idName);

	ContentKey(std::string_view idName, Find find);

private:
	const Find _find;
	// Mutable, because FindAll sets it in constants.
	mutable std::uint16_t _id = 0;
	const ContentKey *const _next; // in the linked list of all keys
};

// Names a piece of content by its key. Needs neither its class's header nor a search at each use:
//     const ContentId<ItemContent> dashItem{"athletic_equipment"};
//     if (stack.data.id == dashItem) ...
//     dashItem->GetDisplayName();
// Keep it in a global or a static member, so that it exists before content is loaded.
template<class Loader> class ContentId : public ContentKey {
public:
	ContentId(const char *idName) : ContentKey(idName, Loader::GetID) {}

	const auto &operator*() const { return *Loader::All().at(Id()); }
	const auto *operator->() const { return &**this; }
};

} // namespace tolvaren
