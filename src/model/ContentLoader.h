#pragma once

#include "foundation/Errors.h"
#include "foundation/containers/UnsafeDictionary.h"
#include "model/AssetContent.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

using ContentTypes = std::vector<const ContentType *>;

// Makes and keeps all definitions of one kind. Finds their classes by the namespace, so that a new class needs no
// entry in a list. Any thread may read the definitions once they are loaded.
class ContentLoader {
public:
	ContentLoader(const ContentLoader &) = delete;
	ContentLoader &operator=(const ContentLoader &) = delete;
	virtual ~ContentLoader();

	const std::string contentNamespace; // "Tolvaren.Content.Items", without namespaces inside it
	const std::string keyName;          // "item", as in the keys of texts

	// The phases of loading; see AssetContent.
	virtual void AssetIdSetup(const ContentTypes &types);
	virtual void PreLoadSetup();
	virtual void LoadPhaseOne();
	virtual void LoadPhaseTwo();
	virtual void PostLoadAssets();

	// Throws for an unknown id: ids come from saves and from other devices.
	AssetContent &GetAssetContent(std::int32_t id) const;
	AssetContent &GetAssetContent(std::string_view idName) const { return GetAssetContent(FindID(idName)); }

	// Throws for an unknown key.
	std::uint16_t FindID(std::string_view idName) const;
	// An unknown key sets the id to 0.
	bool TryFindID(std::string_view idName, std::uint16_t &id) const;

	// Indexed by id.
	const std::vector<std::unique_ptr<AssetContent>> &GetContentEnumerator() const { return _assets; }

protected:
	ContentLoader(std::string contentNamespace, std::string keyName);

	virtual bool IsOfThisKind(const AssetContent *content) const = 0;
	[[noreturn]] void FailId(std::int32_t id) const;

private:
	void Place(std::unique_ptr<AssetContent> content, const std::string &advice);
	void NameAsset(AssetContent &content) const;

	std::vector<std::unique_ptr<AssetContent>> _assets; // by id
	UnsafeDictionary<std::string, std::uint16_t> _assetIdNameKeys;
};

// The typed part of a loader: its static functions search the one loader of their kind. `Loader` is the class that
// derives from this one, and adds functions named after the kind, such as GetItem.
template<class Loader, class T, class Base = ContentLoader> class ContentTable : public Base {
public:
	~ContentTable() override {
		if (_instance == this)
			_instance = nullptr;
	}

	void AssetIdSetup(const ContentTypes &types) override {
		Base::AssetIdSetup(types);
		_all.clear();
		for (const std::unique_ptr<AssetContent> &content : this->GetContentEnumerator())
			_all.push_back(&dynamic_cast<T &>(*content));
	}

	// Indexed by id.
	static const std::vector<T *> &All() { return Instance()._all; }

	static bool Exists(std::uint16_t id) { return id < All().size(); }
	static std::uint16_t GetID(std::string_view idName) { return Instance().FindID(idName); }
	static bool TryGetID(std::string_view idName, std::uint16_t &id) { return Instance().TryFindID(idName, id); }

protected:
	explicit ContentTable(std::string keyName) : Base(std::string(T::contentNamespace), std::move(keyName)) {
		_instance = this;
	}

	static Loader &Instance() {
		if (!_instance)
			throw Error("No content was loaded yet!");
		return static_cast<Loader &>(*_instance);
	}
	static T &At(std::int32_t id) {
		const ContentTable &table = Instance();
		if (static_cast<std::size_t>(id) >= table._all.size())
			table.FailId(id);
		return *table._all[id];
	}
	static T &At(std::string_view idName) { return At(GetID(idName)); }

	bool IsOfThisKind(const AssetContent *content) const override { return dynamic_cast<const T *>(content); }

private:
	static inline ContentTable *_instance = nullptr;

	std::vector<T *> _all;
};

} // namespace tolvaren
