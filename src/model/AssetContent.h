#pragma once

#include "foundation/TypeCatalogue.h"
#include "model/DescriptionItem.h"
#include "model/Translation.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace tolvaren {

// Base of every definition of the game: each item, tile, creature... is registered with its id and key (see Content.h).
// The loader of its kind makes one object of it at start-up, and calls it in each phase of loading:
//     PreLoadSetup      when all content has its id and names (not called for world components)
//     OnLoadPhaseOne    to load pictures and sounds, register loot tables and add tags
//     OnLoadPhaseTwo    when all content has been through phase one
//     OnPostLoadAssets  when all recipes exist
// Each phase runs for all content before the next begins. In the game, definitions live as long as the program. Kinds
// with a CreateNewInstance are cloned for each use; of all others there is only this one object.
class AssetContent : public ContentObject {
public:
	// A class with data of its own declares its own Values; see Content.h.
	struct Values {};

	std::uint16_t id = 0; // ids of a kind have no gaps: take the next free one
	std::string idName;   // the key, for instance in recipes and texts: "workbench"
	Translation name;
	Translation description;
	std::vector<std::string> tag;

	void AddTag(std::string text) { tag.push_back(std::move(text)); }

	virtual std::string GetDisplayName() const { return name.GetTranslation(); }
	virtual std::vector<DescriptionItem> GetDisplayDescription() const;

	virtual void PreLoadSetup() {}
	virtual void OnLoadPhaseOne() {}
	virtual void OnLoadPhaseTwo() {}
	virtual void OnPostLoadAssets() {}

protected:
	// Copies the id and the texts, but not what loading has set, such as a picture.
	template<class T> std::unique_ptr<T> CreateSameClass() const {
		std::unique_ptr<T> same = Type().CreateAs<T>();
		same->id = id;
		same->idName = idName;
		same->name = name;
		same->description = description;
		return same;
	}
};

} // namespace tolvaren
