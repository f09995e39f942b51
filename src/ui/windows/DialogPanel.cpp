/*
 * Shows one dialog as scrolling speech above a scrolling list of answer buttons. The constructor
 * builds both once and Show refills them for each dialog. A click passes the button's index to the
 * component, so the buttons must keep the order of dialog.interacts.
 */
#include "ui/windows/DialogPanel.h"

#include "components/EntityUserInterfaceWorldComponent.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"
#include "ui/hud/HudFrame.h"

namespace tolvaren {

namespace {

constexpr float speechWidth = EntityInteractButtonUI::size.x, speechHeight = 48;
constexpr float answersHeight = 33; // room for two answers

const SceneTemplate interactButton(EntityInteractButtonUI::templatePath, [](engine::SceneObject &root) {
	auto &button = MakeListRow<EntityInteractButtonUI>(root, EntityInteractButtonUI::size);
	button.answerText = &AddText(button.buttonImage->Object(), "answer", "", {{-6, 0}, {0, 0.5f}});
});

} // namespace

DialogPanel::DialogPanel(engine::SceneObject &window, EntityUserInterfaceWorldComponent &interfaces)
	: _panel(AddGroup(window, "go_entity_interact_parent_ui", {})),
	  _answers(_panel, "go_entity_interact_button_mask_ui",
		  {{speechWidth, answersHeight}, {0, HudFrame::margin}, atBottom},
		  [&interfaces](ButtonUI &button, std::int32_t index) {
			  button.onPointerClickAction.Add([&interfaces, index](auto &...) { interfaces.AnswerLocal(index); });
		  }) {
	// The answers fill 33 units above the margin, so the speech starts 35 above it, which leaves a
	// gap of 2.
	const Place place{{speechWidth, speechHeight}, {0, HudFrame::margin + answersHeight + 2}, atBottom};
	_speech =
		&AddScrollView(AddImage(_panel, "speech", board, place).Object(), "go_entity_interact_mask_ui", {{-8, -6}});
	// The outline and, in some windows, the letters reach beyond the text's rectangle. The view would cut them off.
	_text = &AddText(_speech->content->Object(), "go_entity_interact_content_text_ui", "", {{-7, 0}, {1, 0}, atLeft});
}

void DialogPanel::Show(const EntityInteractDialog &dialog) {
	_panel.SetActive(true);
	_text->text = dialog.content.GetTranslation();
	engine::UiRect &content = *_speech->content;
	// The width comes first because it decides where lines wrap and so how high the text gets.
	const float textWidth = _text->Object().Require<engine::UiRect>().Width();
	// Text shorter than the view still gets the view's full height; longer text makes the content
	// higher and so scrollable.
	content.SetHeight(std::max(_text->PreferredHeight(textWidth), _speech->Viewport()->Height()));
	// Undoes the scrolling of the previous dialog.
	content.SetAnchoredPosition({});

	_answers.Resize(dialog.interacts.size());
	_answers.ScrollToTop();
	for (std::size_t index = 0; index < dialog.interacts.size(); index++) {
		_answers[index].answerText->text = dialog.interacts[index].answer.GetTranslation();
		SetPlate(_answers[index], dialog.interacts[index].openShop ? greenButton : plainButton);
	}
}

} // namespace tolvaren
