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

// A line of a text file, for error messages.
struct Place {
	std::string file;
	int line = 0;
};

// Mistakes in the text files, with a line for each: `FILE:LINE: what is wrong`.
class ArtError : public std::runtime_error {
	using std::runtime_error::runtime_error;
};

[[noreturn]] void Fail(const Place &place, const std::string &text);

struct Line {
	Place place;
	std::vector<std::string> words;

	// Throws when the line has no such word, which the error calls `meaning`.
	const std::string &Word(std::size_t index, const char *meaning) const;
};

// All lines but comments, which begin with `;`. Blank lines have no words.
std::vector<Line> ReadLines(const std::filesystem::path &file);
// The rows of a table below the column names. Words are separated by tabs.
std::vector<Line> ReadTable(const std::filesystem::path &file);

std::vector<std::string> Split(const std::string &text, char separator);
int ToInt(const Place &place, const std::string &text);
double ToNumber(const Place &place, const std::string &text);
// Reads six hexadecimal digits, `rrggbb`.
Color ToColor(const Place &place, const std::string &text);

// Collects the ArtErrors of several calls, to throw them as one.
class ErrorList {
public:
	void Try(const std::function<void()> &work);
	// Calls work(0) to work(count - 1) on all cores.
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
