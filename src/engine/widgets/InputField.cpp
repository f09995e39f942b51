/*
 * Edits one line of text and decides which slice of it the view shows. Typing, keys and clicks
 * change the text and the caret at once, while the view is written by Arrange alone, which hands
 * it the slice and the place of the bar. The caret and `_first` count characters, so ByteAt turns
 * them into byte positions before the string is cut. Since `text` is public and may have become
 * shorter, Type, Press and Arrange limit the caret to its length first. One handle shared by the
 * fields names the one with the focus.
 */
#include "engine/widgets/InputField.h"

#include "engine/Clock.h"
#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

Handle<InputField> &FocusedField() {
	static Handle<InputField> field;
	return field;
}

} // namespace

InputField *InputField::Focused() {
	InputField *field = FocusedField().Get();
	return field && field->Object().ActiveInHierarchy() ? field : nullptr;
}

void InputField::Focus() {
	// A repeated call must not throw the caret back to the end.
	if (IsFocused())
		return;
	FocusedField() = this;
	_caret = utf8::Length(text);
	_caretShownAt = Clock::UnscaledTime();
	// On a phone this brings the keyboard up.
	if (Screen::IsSeen())
		SDL_StartTextInput();
}

void InputField::Unfocus() {
	// Asks the handle and not IsFocused, which is already false when the object is inactive; the
	// focus and the text input must be given up then too.
	if (!(FocusedField() == this))
		return;
	FocusedField() = nullptr;
	if (Screen::IsSeen())
		SDL_StopTextInput();
}

void InputField::OnDisable() {
	Unfocus();
}

void InputField::OnPointerClick(PointerData &pointer) {
	// Puts the caret at the end, where it stays if the place of the click can't be found below.
	Focus();
	const UiRect *rect = view ? UiRect::Of(view->Object()) : nullptr;
	Vector2 place;
	if (!rect || view->size <= 0)
		return;
	const UiNode node = UiNode::Of(&view->Object());
	if (!node.ToLocal(pointer.position, place))
		return;
	// The caret goes to the nearest gap between two letters.
	const float dot = view->DotSize(rect->Width(), node.up.Length()), room = rect->Width() / dot;
	const int length = utf8::Length(text);
	const float width = std::min(AdvanceOf(_first, length), room);
	const float start = view->alignX < 0 ? 0 : view->alignX > 0 ? room - width : (room - width) / 2;
	// `place` counts from the pivot. With room 100, pivot 0.5 and a centred text 40 wide, `start`
	// is 30, and a press 4 dots left of the pivot gives -4 + 50 - 30 = 16. For letters 10 wide the
	// middles lie at 5, 15 and 25, so the caret goes to gap 2.
	const float pressed = place.x / dot + rect->Pivot().x * room - start;
	_caret = std::min(_first, length);
	while (_caret < length && (AdvanceOf(_first, _caret) + AdvanceOf(_first, _caret + 1)) / 2 < pressed)
		_caret++;
	_caretShownAt = Clock::UnscaledTime();
}

// Gives 0 for a negative index and the size of the text for one past the end.
std::size_t InputField::ByteAt(int character) const {
	std::size_t position = 0;
	while (character-- > 0 && position < text.size())
		utf8::Next(text, position);
	return position;
}

float InputField::AdvanceOf(int firstCharacter, int endCharacter) const {
	const Font *font = view ? view->UsedFont() : nullptr;
	float sum = 0;
	std::size_t position = ByteAt(firstCharacter);
	for (int i = firstCharacter; i < endCharacter && position < text.size(); i++) {
		const char32_t character = utf8::Next(text, position);
		sum += font ? font->Advance(character) : Font::lineHeight / 2;
	}
	return sum;
}

void InputField::SetText(const std::string &value) {
	Change(value, utf8::Length(value));
}

// The caret moves even if the text stays the same. Listeners are called last, so they find the new
// text and may set another.
void InputField::Change(std::string value, int caret) {
	_caret = caret;
	_caretShownAt = Clock::UnscaledTime();
	if (value == text)
		return;
	text = std::move(value);
	onChanged.Raise(text);
}

void InputField::Type(const std::string &typed) {
	// Leaves out ASCII control characters such as line breaks.
	std::string added;
	for (std::size_t position = 0; position < typed.size();) {
		const char32_t character = utf8::Next(typed, position);
		if (character >= ' ' && character != 0x7f)
			utf8::Append(added, character);
	}
	const int caret = std::min(_caret, utf8::Length(text));
	std::string value = text;
	value.insert(ByteAt(caret), added);
	// Counts characters: "é" typed at caret 1 adds two bytes but moves the caret to 2.
	Change(std::move(value), caret + utf8::Length(added));
}

void InputField::Press(Key key, bool control) {
	const int length = utf8::Length(text), caret = std::min(_caret, length);
	// The removed character's index becomes the caret: at caret 3, Backspace removes 2 and goes
	// there, Delete removes 3 and stays. At the ends of the text the check makes both do nothing.
	const auto erase = [&](int character) {
		if (character < 0 || character >= length)
			return;
		std::string value = text;
		const std::size_t start = ByteAt(character);
		value.erase(start, ByteAt(character + 1) - start);
		Change(std::move(value), character);
	};
	switch (key) {
	case Key::Left:
		_caret = std::max(caret - 1, 0);
		break;
	case Key::Right:
		_caret = std::min(caret + 1, length);
		break;
	case Key::Home:
		_caret = 0;
		break;
	case Key::End:
		_caret = length;
		break;
	case Key::Backspace:
		erase(caret - 1);
		break;
	case Key::Delete:
		erase(caret);
		break;
	case Key::Enter:
		// Comes before the event, so that a listener can give the focus to this or another field
		// and keep it there.
		Unfocus();
		return onSubmitted.Raise();
	case Key::Escape:
		Unfocus();
		break;
	case Key::V:
		if (control && SDL_HasClipboardText()) {
			char *copied = SDL_GetClipboardText();
			const std::string typed = copied ? copied : "";
			SDL_free(copied);
			// Goes through Type, which drops the line breaks of a pasted text.
			Type(typed);
		}
		break;
	default:
		return;
	}
	_caretShownAt = Clock::UnscaledTime();
}

void InputField::Arrange() {
	if (placeholder)
		placeholder->Object().SetActive(text.empty());
	if (!view)
		return;
	const int length = utf8::Length(text);
	_caret = std::min(_caret, length);
	const UiRect *rect = UiRect::Of(view->Object());
	const float room = rect && view->size > 0 ? rect->Width() * Font::lineHeight / view->size + 0.01f : 0;

	// The slice first moves right until the caret fits, then back left while all the rest fits, so
	// that erasing at the end fills the line again. With letters 10 wide, room 35 and the caret
	// after the sixth, `_first` becomes 3; after two are erased it goes back to 1.
	_first = IsFocused() ? std::min(_first, _caret) : 0;
	while (_first < _caret && IsFocused() && AdvanceOf(_first, _caret) > room)
		_first++;
	while (_first > 0 && AdvanceOf(_first - 1, length) <= room)
		_first--;
	int end = length;
	while (end > _first && AdvanceOf(_first, end) > room)
		end--;

	view->marks = view->wrap = false;
	const std::size_t start = ByteAt(_first), size = ByteAt(end) - start;
	if (view->text.compare(0, view->text.npos, text, start, size) != 0)
		view->text.assign(text, start, size);
	// The bar shows in the first half of each second since the caret last changed, so it is
	// visible right after a key or click.
	const bool blink = std::fmod(Clock::UnscaledTime() - _caretShownAt, 1.0) < 0.5;
	view->_caret = IsFocused() && blink ? AdvanceOf(_first, _caret) : -1;
}

} // namespace engine
