/*
 * Reads text files and tables and turns their words into numbers and colours. Each Line keeps its
 * Place, so that Fail can name the file and line in the ArtError it throws. ErrorList catches such
 * errors and joins their texts, so that one run can report several.
 */
#include "Text.h"

#include "Output.h"

#include <charconv>
#include <fstream>
#include <iterator>
#include <sstream>

namespace forge {

void Fail(const Place &place, const std::string &text) {
	throw ArtError(place.file + ":" + std::to_string(place.line) + ": " + text);
}

const std::string &Line::Word(std::size_t index, const char *meaning) const {
	// The line needs at least one word, as the message quotes the first.
	if (index >= words.size())
		Fail(place, "'" + words.at(0) + "' lacks its " + meaning);
	return words[index];
}

namespace {

template<typename Take> void ForEachLine(const std::filesystem::path &file, Take take) {
	std::ifstream in(file, std::ios::binary);
	if (!in)
		throw std::runtime_error("cannot read " + file.string());
	std::string text;
	// Lines that 'take' drops are counted too, so that places agree with the file.
	for (Place place{file.string(), 1}; std::getline(in, text); place.line++)
		take(place, text);
}

} // namespace

std::vector<Line> ReadLines(const std::filesystem::path &file) {
	std::vector<Line> lines;
	ForEachLine(file, [&](const Place &place, const std::string &text) {
		if (text.starts_with(';'))
			return;
		std::istringstream words(text);
		// A line without words is kept, since an empty line ends a map in Screen.
		lines.push_back({place, {std::istream_iterator<std::string>(words), {}}});
	});
	return lines;
}

std::vector<Line> ReadTable(const std::filesystem::path &file) {
	std::vector<Line> rows;
	ForEachLine(file, [&](const Place &place, const std::string &text) {
		if (place.line > 1)
			rows.push_back({place, Split(text, '\t')});
	});
	return rows;
}

std::vector<std::string> Split(const std::string &text, char separator) {
	// There is one part more than there are separators: 'a,,b' gives three, the middle one empty.
	// Cells of a table thus keep their columns.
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
	// Reading stops at the first character that does not fit, so the end must be compared as well:
	// '12px' is refused.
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
	// Each cast keeps the lowest eight bits: 8bcf6a shifted by 8 is 8bcf, which becomes cf.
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

void ErrorList::TryAll(std::size_t count, const std::function<void(int)> &work) {
	// Each job has a list of its own, so the jobs need no lock, and the errors are joined in the
	// order of the jobs, not in the order they finish.
	std::vector<ErrorList> found(count);
	OnAllCores(static_cast<int>(count), [&](int i) { found[i].Try([&] { work(i); }); });
	for (const ErrorList &errors : found)
		Try([&] { errors.ThrowIfAny(); });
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
