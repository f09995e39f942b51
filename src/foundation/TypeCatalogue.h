#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

class ContentType;

// Base of all that a ContentType makes, such as tiles, items and creatures.
class ContentObject {
public:
	virtual ~ContentObject() = default;

	// The piece of content that made the object. Throws in the object's constructor, and if ContentType::Create did not
	// make it.
	const ContentType &Type() const;

private:
	friend class ContentType;

	const ContentType *_type = nullptr; // set by ContentType::Create
};

// One piece of content, which makes its objects. Pieces that differ only in their data may share a C++ class.
class ContentType {
public:
	virtual ~ContentType() = default;
	ContentType(const ContentType &) = delete;
	ContentType &operator=(const ContentType &) = delete;

	const std::string fullName; // "Tolvaren.Content.Items.WorkbenchItem"

	std::string_view Namespace() const { return std::string_view(fullName).substr(0, fullName.rfind('.')); }
	std::string_view Name() const { return std::string_view(fullName).substr(fullName.rfind('.') + 1); }

	std::unique_ptr<ContentObject> Create() const;
	// None when the object's class is not derived from T.
	template<class T> std::unique_ptr<T> CreateAs() const {
		std::unique_ptr<ContentObject> object = Create();
		T *typed = dynamic_cast<T *>(object.get());
		if (typed)
			object.release();
		return std::unique_ptr<T>(typed);
	}

protected:
	explicit ContentType(std::string fullName) : fullName(std::move(fullName)) {}

	void AddToCatalogue();

	virtual std::unique_ptr<ContentObject> Make() const = 0;

private:
	friend struct TypeCatalogue;

	const ContentType *_next = nullptr; // in the list of all registered types
};

// A piece of content with a class of its own. Used directly, as in a test, it is not in the catalogue.
template<class T> class PrivateContentClass : public ContentType {
public:
	explicit PrivateContentClass(std::string fullName) : ContentType(std::move(fullName)) {}

protected:
	std::unique_ptr<ContentObject> Make() const override { return std::make_unique<T>(); }
};

// Registers a piece of content that has a class of its own. Write it below the class, in its source file:
//     const ContentClass<MyInitializer> myInitializer{"Tolvaren.Loader.ResourceInitializers.MyInitializer"};
template<class T> class ContentClass : public PrivateContentClass<T> {
public:
	explicit ContentClass(std::string fullName) : PrivateContentClass<T>(std::move(fullName)) {
		this->AddToCatalogue();
	}
};

struct TypeCatalogue {
	// Sorted by full name. Throws when a name is registered twice.
	static const std::vector<const ContentType *> &All();
};

} // namespace tolvaren
