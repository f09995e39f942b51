#pragma once

#include <memory>
#include <string_view>
#include <typeindex>
#include <vector>

namespace tolvaren {

class ContentType;

// Base of everything that exists as a class of its own per piece of content: tiles, items, creatures.
class ContentObject {
public:
	virtual ~ContentObject() = default;

	// Its own concrete class. Not yet known in a constructor.
	const ContentType &Type() const;

private:
	friend class ContentType;

	const ContentType *_type = nullptr; // none when it was not made by the catalogue
};

// What the program knows of one concrete class of content. It lives as long as the program and never
// moves, so its address stands for the class.
class ContentType {
public:
	ContentType(const ContentType &) = delete;
	ContentType &operator=(const ContentType &) = delete;

	const std::string_view fullName; // "Tolvaren.Content.Items.WorkbenchItem"
	const std::type_index index;

	std::string_view Namespace() const { return fullName.substr(0, fullName.rfind('.')); }
	std::string_view Name() const { return fullName.substr(fullName.rfind('.') + 1); }

	// A new object of this class.
	std::unique_ptr<ContentObject> Create() const;
	// The same as a T, or none when the class is no T.
	template<class T> std::unique_ptr<T> CreateAs() const {
		std::unique_ptr<ContentObject> object = Create();
		T *typed = dynamic_cast<T *>(object.get());
		if (typed)
			object.release();
		return std::unique_ptr<T>(typed);
	}

protected:
	using Factory = std::unique_ptr<ContentObject> (*)();

	ContentType(std::string_view fullName, std::type_index index, Factory create)
		: fullName(fullName), index(index), _create(create) {}

	void AddToCatalogue();

private:
	friend struct TypeCatalogue;

	Factory _create;
	const ContentType *_next = nullptr; // in the list that they form while the program starts
};

// A class of content that is not in the catalogue: only its maker knows it, as in a test.
template<class T> class PrivateContentClass : public ContentType {
public:
	explicit PrivateContentClass(std::string_view fullName)
		: ContentType(fullName, typeid(T), []() -> std::unique_ptr<ContentObject> { return std::make_unique<T>(); }) {}
};

// Registers a class of content. Written below the class, in its own source file:
//     const ContentClass<WorkbenchItem> workbench{"Tolvaren.Content.Items.WorkbenchItem"};
template<class T> class ContentClass : public PrivateContentClass<T> {
public:
	explicit ContentClass(std::string_view fullName) : PrivateContentClass<T>(fullName) { this->AddToCatalogue(); }
};

// All classes of content of the program.
struct TypeCatalogue {
	// Sorted by full name, whatever the order of linking. Throws when a class is registered twice.
	static const std::vector<const ContentType *> &All();

	// Throws when it is not registered.
	static const ContentType &Of(std::type_index index);
	template<class T> static const ContentType &Of() {
		static const ContentType &type = Of(typeid(T));
		return type;
	}
};

} // namespace tolvaren
