#include "Text.h"

#include <charconv>
#include <fstream>
#include <sstream>

namespace forge {

void Fail(const Place &place, const std::string &text) {
	throw ArtError(place.file + ":" + std::to_string(place.line) + ": " + text);
}

const std::string &Line::Word(std::size_t index, const char *meaning) const {
	if (index >= words.size())
		Fail(place, "'" + words.at(0) + "' lacks its " + meaning);
	return words[index];
}

std::vector<Line> ReadLines(const std::filesystem::path &file) {
	std::ifstream in(file, std::ios::binary);
	if (!in)
		throw std::runtime_error("cannot read " + file.string());
	std::vector<Line> lines;
	std::string text;
	for (int number = 1; std::getline(in, text); number++) {
		if (text.starts_with(';'))
			continue;
		Line line{{file.string(), number}, {}};
		std::istringstream words(text);
		for (std::string word; words >> word;)
			line.words.push_back(word);
		lines.push_back(std::move(line));
	}
	return lines;
}

std::vector<std::string> Split(const std::string &text, char separator) {
	std::vector<std::string> parts(1);
	for (const char letter : text)
		if (letter == separator)
			parts.emplace_back();
		else
			parts.back() += letter;
	return parts;
}

int ToInt(const Place &place, const std::string &text) {
	int number = 0;
	const char *end = text.data() + text.size();
	const auto result = std::from_chars(text.data(), end, number);
	if (result.ec != std::errc() || result.ptr != end || number < -10000 || number > 10000)
		Fail(place, "'" + text + "' is not a whole number");
	return number;
}

double ToNumber(const Place &place, const std::string &text) {
	double number = 0;
	const char *end = text.data() + text.size();
	const auto result = std::from_chars(text.data(), end, number, std::chars_format::fixed);
	if (result.ec != std::errc() || result.ptr != end)
		Fail(place, "'" + text + "' is not a number");
	return number;
}

Color ToColor(const Place &place, const std::string &text) {
	unsigned number = 0;
	const char *end = text.data() + text.size();
	const auto result = std::from_chars(text.data(), end, number, 16);
	if (text.size() != 6 || result.ec != std::errc() || result.ptr != end)
		Fail(place, "'" + text + "' is not a colour like 8bcf6a");
	return {static_cast<std::uint8_t>(number >> 16), static_cast<std::uint8_t>(number >> 8),
		static_cast<std::uint8_t>(number), 255};
}

void ErrorList::Try(const std::function<void()> &work) {
	try {
		work();
	} catch (const ArtError &error) {
		Add(error);
	}
}

void ErrorList::Add(const ArtError &error) {
	if (!_text.empty())
		_text += '\n';
	_text += error.what();
}

void ErrorList::ThrowIfAny() const {
	if (!_text.empty())
		throw ArtError(_text);
}

} // namespace forge
