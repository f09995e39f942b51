/*
 * Builds the panels, buttons, titles and form rows that the menu pages share, and fits typed texts
 * and landscapes into the space they have. The builders add widgets to the object they are given
 * and return the part that callers go on to fill or connect. Form panels and form rows depend on
 * the same row pitch, so their heights and positions must change together.
 */
#include "menu/MenuParts.h"

#include "engine/base/Utf8.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiRect.h"
#include "ui/ImageUI.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"

#include <algorithm>

namespace tolvaren {

namespace {

// A row is 20 units high, which leaves 4 units between rows.
constexpr float formRowPitch = 24;

// Searches the form and all its descendants. The handlers keep a reference to the button, so it
// must live as long as the fields do.
void ClickAtEnter(ButtonUI &button, const engine::SceneObject &form) {
	if (TextInputField *field = form.Get<TextInputField>())
		field->onSubmitted.Add([&button] { engine::Ui::Click(button.Object()); });
	for (int index = 0; index < form.ChildCount(); index++)
		ClickAtEnter(button, form.Child(index));
}

} // namespace

ButtonUI &AddPageButton(engine::SceneObject &page, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate) {
	ButtonUI &button = AddButton(page, name, caption, place, plate);
	CaptionOf(button).size = captionSize;
	return button;
}

TextRendererUI &AddTitle(engine::SceneObject &panel, const std::string &caption) {
	TextRendererUI &title = AddText(panel, "title", caption, {{-20, 12}, {0, -7}, atTop});
	title.size = titleSize;
	title.color = titleGold;
	return title;
}

engine::SceneObject &AddPagePanel(engine::SceneObject &page, const std::string &name, const std::string &title) {
	engine::SceneObject &panel = AddPanel(page, name, {{260, 178}, {0, 6}, atBottom});
	AddTitle(panel, title);
	return panel;
}

ButtonUI &AddMainButton(engine::SceneObject &panel, const std::string &name, const std::string &caption) {
	ButtonUI &button = AddPageButton(panel, name, caption, {{120, 20}, {0, 10}, atBottom}, greenButton);
	ClickAtEnter(button, panel);
	return button;
}

TextRendererUI &AddProgressPanel(engine::SceneObject &page) {
	TextRendererUI &text = AddText(AddPanel(page, "progress panel", {{180, 36}}), "progress text", "", {{-16, 0}});
	text.size = captionSize;
	return text;
}

engine::SceneObject &AddFormPanel(
	engine::SceneObject &page, const std::string &name, const std::string &title, int rows) {
	// The 62 units hold the title and the main button. Two rows, for example, give 62 + 2 * 24 =
	// 110 units.
	engine::SceneObject &panel = AddPanel(page, name, {{260, 62 + formRowPitch * static_cast<float>(rows)}});
	AddTitle(panel, title);
	return panel;
}

engine::SceneObject &AddFormRow(engine::SceneObject &panel, int row, const std::string &caption) {
	// Row 0 starts 26 units below the panel's top, row 1 at 50. The caption ends 68 units from the
	// left, and the 180 units beside it start at 70.
	const float y = -26 - formRowPitch * static_cast<float>(row);
	AddText(panel, "caption", caption, {{56, 20}, {12, y}, atTopLeft}).size = captionSize;
	return AddGroup(panel, "row", {{180, 20}, {-10, y}, atTopRight});
}

TextInputField &AddFormField(engine::SceneObject &panel, int row, const std::string &name, const std::string &caption,
	const std::string &placeholder) {
	TextInputField &field = AddTextField(AddFormRow(panel, row, caption), name, placeholder, {});
	field.view->size = field.placeholder->size = captionSize;
	return field;
}

// Counts characters but cuts at a byte position that Next has moved past a whole character, so no
// UTF-8 sequence is split. "Tolvaren" with 3 letters becomes "Tol...", and with 8 it stays as it
// is.
std::string Shortened(const std::string &text, int letters) {
	std::size_t end = 0;
	for (int count = 0; count < letters && end < text.size(); count++)
		engine::utf8::Next(text, end);
	return end < text.size() ? text.substr(0, end) + "..." : text;
}

// Shows only the part before the first line break, and drops one letter at a time until the widget
// is wide enough. A line of 20 letters that is too wide stays whole while the limit falls from 64
// to 20, then is tried as 19 letters and dots. The loop stops at one letter, even if that is still
// too wide.
void ShowTypedText(TextRendererUI &widget, const std::string &text) {
	constexpr int mostLetters = 64;
	const float width = widget.Object().Require<engine::UiRect>().Width();
	const std::string line = text.substr(0, text.find('\n'));
	widget.marks = widget.wrap = false;
	int letters = mostLetters;
	do
		widget.text = Shortened(line, letters);
	while (widget.PreferredWidth() > width && --letters > 0);
}

void CoverWindow(engine::SceneObject &landscapes, Vector2 size) {
	const Vector2 window = WindowSize();
	// The larger ratio covers both directions, and 1 keeps the pictures from shrinking. For a size
	// of 502 x 234, a window of 600 x 300 gives max(1.20, 1.28, 1) = 1.28.
	const float scale = std::max({window.x / size.x, window.y / size.y, 1.f});
	landscapes.SetLocalScale({scale, scale, 1});
}

engine::SceneObject &AddDimming(engine::SceneObject &canvas, const std::string &name) {
	ImageUI &dim = AddImage(canvas, name, {"s_white_square"}, {});
	dim.color = {0.05f, 0.03f, 0.1f, 0.6f};
	dim.takesHits = true;
	return dim.Object();
}

} // namespace tolvaren
