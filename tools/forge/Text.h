#pragma once

#include "Picture.h"

#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

namespace forge {

// Where something stands in the text files, for messages.
struct Place {
	std::string file;
	int line = 0;
};

// A mistake in the text files; its text is `FILE:LINE: what is wrong`.
class ArtError : public std::runtime_error {
	using std::runtime_error::runtime_error;
};

[[noreturn]] void Fail(const Place &place, const std::string &text);

// One line, cut into words. Blank lines have none; comments are left out.
struct Line {
	Place place;
	std::vector<std::string> words;

	// The word of this number, or an error that says what is missing.
	const std::string &Word(std::size_t index, const char *meaning) const;
};

std::vector<Line> ReadLines(const std::filesystem::path &file);
// The rows of a table below the names of its columns; words are parted by tabs.
std::vector<Line> ReadTable(const std::filesystem::path &file);

std::vector<std::string> Split(const std::string &text, char separator);
int ToInt(const Place &place, const std::string &text);
double ToNumber(const Place &place, const std::string &text);
// rrggbb
Color ToColor(const Place &place, const std::string &text);

// Does several things although some of them fail, then throws all their errors as one.
class ErrorList {
public:
	void Try(const std::function<void()> &work);
	// Calls work(0) to work(count - 1) on all cores; their errors come in this order.
	void TryAll(std::size_t count, const std::function<void(int)> &work);
	void Add(const ArtError &error);
	void ThrowIfAny() const;

private:
	std::string _text;
};

// Things of one kind by name, in the order of their definition.
template<typename T> class Named {
public:
	explicit Named(std::string kind) : _kind(std::move(kind)) {}

	void Add(const Place &place, const std::string &name, T thing) {
		if (!_index.emplace(name, _things.size()).second)
			Fail(place, _kind + " '" + name + "' is defined twice");
		_things.push_back(std::move(thing));
	}

	const T *TryFind(const std::string &name) const {
		const auto found = _index.find(name);
		return found == _index.end() ? nullptr : &_things[found->second];
	}

	const T &Find(const Place &place, const std::string &name) const {
		if (const T *thing = TryFind(name))
			return *thing;
		Fail(place, "unknown " + _kind + " '" + name + "'");
	}

	std::deque<T> &All() { return _things; }
	const std::deque<T> &All() const { return _things; }

private:
	std::string _kind;
	std::deque<T> _things;
	std::map<std::string, std::size_t> _index;
};

} // namespace forge
