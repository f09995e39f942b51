#pragma once

#include "model/AssetContent.h"

#include <type_traits>

namespace tolvaren {

// For content of a single test: not in the catalogue.
template<class T> class PrivateContent : public ContentType {
public:
	PrivateContent(std::string_view className, std::uint16_t id, std::string idName, typename T::Values values = {})
		: ContentType(std::string(T::contentNamespace) + "." + std::string(className)), _id(id),
		  _idName(std::move(idName)), _values(std::move(values)) {}

protected:
	std::unique_ptr<ContentObject> Make() const override {
		std::unique_ptr<T> content;
		if constexpr (std::is_constructible_v<T, const typename T::Values &>)
			content = std::make_unique<T>(_values);
		else
			content = std::make_unique<T>();
		content->id = _id;
		content->idName = _idName;
		return content;
	}

private:
	const std::uint16_t _id;
	const std::string _idName;
	const typename T::Values _values;
};

// Registers a piece of content by its class name, id and key, in a source file:
//     const Content<BottleItem> bottle{"BottleItem", 25, "bottle"};
// Pieces that differ only in their data share a class. The class declares the data as its struct Values, which its
// constructor gets. The pieces are rows of a table:
//     const Content<DefaultToolItem> tools[] = {
//         {"WoodenPickaxeItem", 1, "wooden_pickaxe", {.pickaxe = {5, 1}}},
//         {"IronPickaxeItem", 48, "iron_pickaxe", {.cooldown = 0.5f, .pickaxe = {6, 2}}},
//     };
template<class T> class Content : public PrivateContent<T> {
public:
	Content(std::string_view className, std::uint16_t id, std::string idName, typename T::Values values = {})
		: PrivateContent<T>(className, id, std::move(idName), std::move(values)) {
		this->AddToCatalogue();
	}
};

} // namespace tolvaren
