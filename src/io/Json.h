#pragma once

#include "foundation/containers/UnsafeDictionary.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace tolvaren {

// The members of one JSON object, while it is read or written. A record names each member once, for reading and
// writing:
//
//     void Members(JsonMembers &members) {
//         members.Add("name", name);
//         members.Add("volume", volume);
//     }
//
// A missing member keeps its value, an unknown one is ignored, and one of the wrong type throws.
class JsonMembers {
public:
	void Add(const char *name, bool &value);
	void Add(const char *name, int &value);
	void Add(const char *name, float &value);
	void Add(const char *name, std::string &value);
	void Add(const char *name, UnsafeDictionary<std::string, std::string> &texts);

	template<class T> void Add(const char *name, std::vector<T> &records) {
		AddRecords(name, records.size(), [&](std::size_t index, JsonMembers &members) {
			if (index == records.size())
				records.emplace_back();
			records[index].Members(members);
		});
	}

private:
	friend struct Json;

	JsonMembers(void *object, bool isReading) : _object(object), _isReading(isReading) {}
	template<class T> void AddValue(const char *name, T &value);
	void AddRecords(
		const char *name, std::size_t count, const std::function<void(std::size_t, JsonMembers &)> &addMembers);

	void *_object; // a node of the JSON library, which no header includes
	bool _isReading;
};

struct Json {
	template<class T> static std::string Write(T record) {
		return WriteObject([&](JsonMembers &members) { record.Members(members); });
	}

	// None for the text "null". Throws when the text is broken, is no object or has a member of the wrong type.
	template<class T> static std::optional<T> Read(const std::string &text) {
		T record;
		const bool isObject = ReadObject(text, [&](JsonMembers &members) { record.Members(members); });
		return isObject ? std::optional<T>(std::move(record)) : std::nullopt;
	}

private:
	using AddMembers = std::function<void(JsonMembers &)>;

	static std::string WriteObject(const AddMembers &addMembers);
	static bool ReadObject(const std::string &text, const AddMembers &addMembers);
};

} // namespace tolvaren
