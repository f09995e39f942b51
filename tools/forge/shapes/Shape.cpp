/*
 * Turns a shape's name and words into a picture. Each Shape enters its function into one shared
 * table when it is constructed; DrawShape finds it there and runs it with a reader that hands out
 * the words one by one. A draw function must therefore read them in the order of its usage text.
 */
#include "shapes/Shape.h"

namespace forge {

namespace {

struct ShapeEntry {
	std::string usage;
	Shape::Draw draw;
};

// Shapes are file-level objects in several files, whose order of construction is not fixed. A
// static inside the function exists as soon as the first of them needs it.
std::map<std::string, ShapeEntry> &AllShapes() {
	static std::map<std::string, ShapeEntry> shapes;
	return shapes;
}

} // namespace

ShapeArguments::ShapeArguments(
	const Art &art, const Place &place, const std::string &shape, const std::vector<std::string> &words)
	: _art(art), _place(place), _shape(shape), _words(words) {
	// A single empty word counts as no arguments.
	if (_words.size() == 1 && _words[0].empty())
		_words.clear();
}

const std::string *ShapeArguments::TryNext() {
	return _next < _words.size() ? &_words[_next++] : nullptr;
}

const std::string &ShapeArguments::Next(const char *meaning) {
	if (const std::string *word = TryNext())
		return *word;
	// For example, `disc(20)` gives "disc lacks a colour: disc(SIZE,COLOUR)".
	Fail(_place, _shape + " lacks " + meaning + ": " + _shape + "(" + AllShapes().at(_shape).usage + ")");
}

int ShapeArguments::Size() {
	const int size = ToInt(_place, Next("a size"));
	if (size < 1 || size > 1024)
		Fail(_place, "a size is 1 to 1024, not " + std::to_string(size));
	return size;
}

int ShapeArguments::Int() {
	return ToInt(_place, Next("a number"));
}

double ShapeArguments::Number(double otherwise) {
	const std::string *word = TryNext();
	return word ? ToNumber(_place, *word) : otherwise;
}

Color ShapeArguments::Paint() {
	return _art.FindColor(_place, Next("a colour"));
}

const Ramp &ShapeArguments::Material() {
	return _art.ramps.Find(_place, Next("a ramp"));
}

const Ramp &ShapeArguments::Material(const char *otherwise) {
	const std::string *word = TryNext();
	return _art.ramps.Find(_place, word ? *word : otherwise);
}

// The reference stays valid while Paint reads on, because reading only moves `_next`.
Picture ShapeArguments::Writing() {
	const std::string &text = Next("a text");
	return _art.letters.Draw(_place, text == "all" ? "" : text, Paint());
}

Color ShapeArguments::FindColor(const std::string &name) const {
	return _art.FindColor(_place, name);
}

const Ramp &ShapeArguments::FindRamp(const std::string &name) const {
	return _art.ramps.Find(_place, name);
}

const Picture &ShapeArguments::Drawing() {
	return FindDrawing(Next("a sprite"));
}

const Picture &ShapeArguments::FindDrawing(const std::string &name, int frame) const {
	return _art.sprites.Find(_place, name).frames.at(frame);
}

void ShapeArguments::CheckAllRead() const {
	if (_next < _words.size())
		Fail(_place, "unknown '" + _words[_next] + "': " + _shape + "(" + AllShapes().at(_shape).usage + ")");
}

Shape::Shape(const char *name, const char *usage, Draw draw) {
	// A second shape of the same name replaces the first.
	AllShapes()[name] = {usage, draw};
}

Picture DrawShape(
	const Art &art, const Place &place, const std::string &name, const std::vector<std::string> &arguments) {
	const auto shape = AllShapes().find(name);
	if (shape == AllShapes().end())
		Fail(place, "unknown shape '" + name + "'");
	ShapeArguments reader(art, place, name, arguments);
	Picture picture = shape->second.draw(reader);
	// Only the draw function decides how many words it reads, so leftovers show up after it has
	// run.
	reader.CheckAllRead();
	return picture;
}

} // namespace forge
