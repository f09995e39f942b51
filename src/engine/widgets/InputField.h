#pragma once

#include "engine/base/Event.h"
#include "engine/system/Key.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Pointer.h"

#include <string>

namespace engine {

class Text;

// One line that the player types into. Of a text that is too long, it shows the part around the caret or, without the
// focus, the start.
class InputField : public Graphic, public UiArranger, public IPointerClick {
public:
	InputField() : UiArranger(static_cast<Component &>(*this)) {}

	std::string text;
	Handle<Text> view;
	Handle<Text> placeholder;
	Event<std::string> onChanged;
	Event<> onSubmitted; // by the enter key, which first takes the focus away

	void SetText(const std::string &value); // raises onChanged if the text changes
	bool IsFocused() const { return Focused() == this; }
	void Focus();
	void Unfocus();

	void OnPointerClick(PointerData &) override;
	void OnDisable() override;

	// The field that the keys go to, or none.
	static InputField *Focused();

	// Inserts `typed` at the caret.
	void Type(const std::string &typed);
	void Press(Key key, bool control);

protected:
	void Arrange() override;

private:
	std::size_t ByteAt(int character) const;
	float AdvanceOf(int firstCharacter, int endCharacter) const; // width in dots
	void Change(std::string value, int caret);

	int _caret = 0; // in characters
	int _first = 0; // the first character shown
	double _caretShownAt = 0;
};

} // namespace engine
