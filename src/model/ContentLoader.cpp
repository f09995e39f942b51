/*
 * Turns the classes of one namespace into a table of definitions indexed by id, with a second
 * index from key to id. AssetIdSetup has to run first: it fills both and refuses duplicate ids,
 * duplicate keys and gaps between ids. The later phases and GetAssetContent rely on this and
 * dereference the entries without a null check. Each phase visits the definitions in order of id.
 */
#include "model/ContentLoader.h"

#include "foundation/Format.h"

#include <set>

namespace tolvaren {

ContentLoader::ContentLoader(std::string contentNamespace, std::string keyName)
	: contentNamespace(std::move(contentNamespace)), keyName(std::move(keyName)) {}

ContentLoader::~ContentLoader() = default;

void ContentLoader::AssetIdSetup(const ContentTypes &types) {
	_assets.clear();
	_assetIdNameKeys = {};

	// Content of one kind is defined in many files, so errors name the next free id.
	std::vector<std::unique_ptr<AssetContent>> found;
	// Collects the ids before anything is placed, so that even the error for the first duplicate
	// can name a free one.
	std::set<std::size_t> ids;
	for (const ContentType *type : types)
		if (type->Namespace() == contentNamespace)
			if (std::unique_ptr<AssetContent> content = type->CreateAs<AssetContent>(); IsOfThisKind(content.get())) {
				ids.insert(content->id);
				found.push_back(std::move(content));
			}
	// Finds the smallest unused id: 0, 1 and 3 give 2, while 0, 1 and 2 give 3.
	std::size_t free = 0;
	while (ids.contains(free))
		free++;
	const std::string advice = Format("The next free {0} id is {1}.", keyName, free);

	for (std::unique_ptr<AssetContent> &content : found)
		Place(std::move(content), advice);
	// With the ids 0, 1 and 3 the table has four slots, and 2 < 4 reveals the null one. Without a
	// gap both numbers are equal, also when nothing was found.
	if (free < _assets.size())
		throw Error(Format("Error loading id, asset id {0} is null! {1}", free, advice));
}

void ContentLoader::Place(std::unique_ptr<AssetContent> content, const std::string &advice) {
	const std::string &className = content->Type().fullName;
	if (content->idName.empty())
		throw KeyNotFoundError("This class sets no idName: " + className);
	if (_assets.size() <= content->id)
		_assets.resize(content->id + 1u);
	// Taken after the resize, which may move the slots and leave an earlier reference dangling.
	std::unique_ptr<AssetContent> &place = _assets[content->id];
	if (place)
		throw DuplicateKeyError(Format("Cannot set {0} id to {1}, because its not empty : {2}. {3}", className,
			content->id, place->Type().fullName, advice));
	if (_assetIdNameKeys.ContainsKey(content->idName))
		throw DuplicateKeyError(Format("Two classes have the idName {0}, one is {1}", content->idName, className));
	_assetIdNameKeys.Add(content->idName, content->id);
	NameAsset(*content);
	// Ownership moves last, since the checks and NameAsset still read the content.
	place = std::move(content);
}

// The kind "item" and the key "dash" give "tolvaren:item.dash" and
// "tolvaren:item#description.dash". Both are looked up right here, so the texts must be loaded
// before.
void ContentLoader::NameAsset(AssetContent &content) const {
	content.name = Translation("tolvaren:" + keyName + "." + content.idName);
	content.description = Translation("tolvaren:" + keyName + "#description." + content.idName);
}

void ContentLoader::PreLoadSetup() {
	for (const std::unique_ptr<AssetContent> &content : _assets)
		content->PreLoadSetup();
}

void ContentLoader::LoadPhaseOne() {
	for (const std::unique_ptr<AssetContent> &content : _assets)
		content->OnLoadPhaseOne();
}

void ContentLoader::LoadPhaseTwo() {
	for (const std::unique_ptr<AssetContent> &content : _assets)
		content->OnLoadPhaseTwo();
}

void ContentLoader::PostLoadAssets() {
	for (const std::unique_ptr<AssetContent> &content : _assets)
		content->OnPostLoadAssets();
}

// A negative id becomes a huge unsigned number, so the one comparison refuses it as well.
AssetContent &ContentLoader::GetAssetContent(std::int32_t id) const {
	if (static_cast<std::size_t>(id) >= _assets.size())
		FailId(id);
	return *_assets[id];
}

std::uint16_t ContentLoader::FindID(std::string_view idName) const {
	std::uint16_t id;
	if (!TryFindID(idName, id))
		throw KeyNotFoundError(Format("There is no {0} with the key {1}", keyName, idName));
	return id;
}

bool ContentLoader::TryFindID(std::string_view idName, std::uint16_t &id) const {
	return _assetIdNameKeys.TryGetValue(idName, id);
}

void ContentLoader::FailId(std::int32_t id) const {
	throw OutOfRangeError("There is no " + keyName + " with the id " + std::to_string(id));
}

} // namespace tolvaren
