#pragma once

#include "engine/Event.h"
#include "engine/Graphic.h"
#include "engine/Pointer.h"

#include <string>

namespace engine {

class Text;

// One line that the player types into, after a click on it.
class InputField : public Graphic, public IPointerClick {
public:
	std::string text;
	Text *view = nullptr;        // shows the text
	Text *placeholder = nullptr; // shown while there is none
	Event<std::string> onChanged;

	void SetText(const std::string &value); // raises onChanged when it differs
	bool IsFocused() const;
	void Focus();
	void Unfocus();

	void OnPointerClick(PointerData &) override;
	void OnDisable() override;

	// While any field has the focus, keys go to it and not to the game.
	static InputField *Focused();

private:
	friend struct Ui;
	int _caret = 0; // in characters
};

} // namespace engine
