/*
 * Turns records into JSON text and back through a callback that lists a record's members. Writing
 * hands the callback an empty object to fill, then dumps it; reading parses the text first and
 * lets the callback pull values out. JsonMembers carries the node as an untyped pointer with a
 * direction flag, so the node must outlive the callback. The callback runs inside the try of
 * ReadObject, so a wrong type in a nested record also ends up as an Error.
 */
#include "io/Json.h"

#include "foundation/Errors.h"

#include <limits>

#include <nlohmann/json.hpp>

namespace tolvaren {

namespace {

using JsonNode = nlohmann::ordered_json;

// The JSON library copies nested values by recursion, so a deeply nested file could overflow the stack.
bool RefuseDeepNesting(int depth, JsonNode::parse_event_t, JsonNode &) {
	if (depth > 64)
		throw Error("Values are nested too deeply");
	// False would drop the value from the result.
	return true;
}

} // namespace

template<class T> void JsonMembers::AddValue(const char *name, T &value) {
	JsonNode &object = *static_cast<JsonNode *>(_object);
	if (!_isReading) {
		object[name] = value;
		return;
	}
	const auto member = object.find(name);
	if (member == object.end())
		return;
	if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) {
		// Converting straight to T would not check the range, so the number is compared as a
		// double first: 3000000000 for an int exceeds 2147483647 and throws.
		const auto number = member->template get<double>();
		if (number < std::numeric_limits<T>::lowest() || number > std::numeric_limits<T>::max())
			throw Error(std::string("Number out of range: ") + name);
	}
	member->get_to(value);
}

void JsonMembers::Add(const char *name, bool &value) {
	AddValue(name, value);
}
void JsonMembers::Add(const char *name, int &value) {
	AddValue(name, value);
}
void JsonMembers::Add(const char *name, float &value) {
	AddValue(name, value);
}
void JsonMembers::Add(const char *name, std::string &value) {
	AddValue(name, value);
}

void JsonMembers::Add(const char *name, UnsafeDictionary<std::string, std::string> &texts) {
	JsonNode &object = *static_cast<JsonNode *>(_object);
	if (!_isReading) {
		// ordered_json keeps its members in a vector, so this reference holds only until another
		// member is added to `object`.
		JsonNode &member = object[name] = JsonNode::object();
		for (const auto &[key, text] : texts)
			member[key] = text;
	} else if (const auto member = object.find(name); member != object.end())
		for (const auto &[key, text] : member->get_ref<const JsonNode::object_t &>())
			texts.Add(key, text.get<std::string>());
}

void JsonMembers::AddRecords(
	const char *name, std::size_t count, const std::function<void(std::size_t, JsonMembers &)> &addMembers) {
	JsonNode &object = *static_cast<JsonNode *>(_object);
	if (!_isReading)
		object[name] = JsonNode::array_t(count, JsonNode::object());
	else if (!object.contains(name))
		return;
	// When reading, records are appended: with 2 in the vector and 3 in the text the indexes are
	// 2, 3 and 4, each equal to the size at that moment, which makes Add create a record.
	std::size_t index = _isReading ? count : 0;
	for (JsonNode &record : object[name].get_ref<JsonNode::array_t &>()) {
		record.get_ref<JsonNode::object_t &>(); // throws when it is no object
		JsonMembers members(&record, _isReading);
		addMembers(index++, members);
	}
}

std::string Json::WriteObject(const AddMembers &addMembers) {
	JsonNode object = JsonNode::object();
	JsonMembers members(&object, false);
	addMembers(members);
	// Broken UTF-8 is replaced, where the default handler would throw.
	return object.dump(2, ' ', false, JsonNode::error_handler_t::replace) + "\n";
}

bool Json::ReadObject(const std::string &text, const AddMembers &addMembers) {
	try {
		JsonNode object = JsonNode::parse(text, RefuseDeepNesting);
		// Must come before the object check, which would throw for null.
		if (object.is_null())
			return false;
		object.get_ref<const JsonNode::object_t &>(); // throws when it is no object
		JsonMembers members(&object, true);
		addMembers(members);
		return true;
	} catch (const JsonNode::exception &error) {
		throw Error(error.what());
	}
}

} // namespace tolvaren
