/*
 * Shows messages to confirm and questions to answer with yes or no, in one queue for each kind.
 * The front entry of a queue is the one on display; an answer removes it, runs its callback and
 * then shows the next entry or hides the popup. Buttons, Enter and the back button all end in the
 * same two Execute methods. Setup must run before the static Call methods, which use the instance
 * it sets.
 */
#include "menu/PopupManager.h"

#include "engine/App.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Input.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"
#include "ui/TextRendererUI.h"

#include <algorithm>
#include <utility>

namespace tolvaren {

namespace {

// Returns the panel; its parent is the dimmed background, which is the object to show and hide.
engine::SceneObject &AddPopup(engine::SceneObject &canvas, const std::string &name) {
	engine::SceneObject &panel = AddPanel(AddDimming(canvas, name), "panel", {{200, 70}});
	panel.SetLocalScale({5, 5, 1});
	return panel;
}

TextRendererUI &AddPopupText(engine::SceneObject &panel) {
	return AddText(panel, "text", "", {{-28, -50}, {0, 12}});
}

// A very long text is written smaller, so that it fits above the buttons.
void ShowPopup(engine::SceneObject &popup, TextRendererUI &renderer, const std::string &message) {
	// The 50 units match the height that AddPopupText leaves free, so a text 60 units high gets a
	// panel of 110 and exactly 60 units for itself.
	constexpr float smallestHeight = 16, largestHeight = 150, aroundText = 50; // rim and buttons
	// Takes the keyboard away from a field behind the popup, so that what is typed now no longer
	// goes there.
	if (engine::InputField *typedInto = engine::InputField::Focused())
		typedInto->Unfocus();
	renderer.text = message;
	// The renderer is reused, so a size reduced for an earlier message has to be reset.
	renderer.size = captionSize;
	popup.SetActive(true);
	const float width = renderer.Object().Require<engine::UiRect>().Width();
	// Shrinks from 8 in steps of 0.8, at most down to about 2.4, the first size that is not above
	// 3. A text that is still too high gets the largest height anyway.
	while (renderer.PreferredHeight(width) > largestHeight && renderer.size > 3)
		renderer.size -= 0.8f;
	const float height = std::clamp(renderer.PreferredHeight(width), smallestHeight, largestHeight);
	renderer.Object().Parent()->Require<engine::UiRect>().SetHeight(height + aroundText);
}

// The queue must not be empty. The entry is moved out before it is erased, so it stays valid when
// the queue changes.
template<class Data> Data TakeFirst(std::vector<Data> &queue) {
	Data first = std::move(queue.front());
	queue.erase(queue.begin());
	return first;
}

} // namespace

PopupManager &PopupManager::Build(engine::SceneObject &scene) {
	// The component sits on the canvas itself, which stays active while both popups are hidden, so
	// OnFrame and later calls keep working.
	engine::SceneObject &canvas = *AddCanvas(scene, "popups", 5).Parent();
	PopupManager &popups = canvas.Add<PopupManager>();

	engine::SceneObject &question = AddPopup(canvas, "question");
	popups.choosePopupObject = question.Parent();
	popups.choosePopupText = &AddPopupText(question);
	popups.yesChooseButton =
		&AddPageButton(question, "yes", "tolvaren:ui.popup.yes", {{76, 20}, {-42, 9}, atBottom}, greenButton);
	popups.noChooseButton = &AddPageButton(question, "no", "tolvaren:ui.popup.no", {{76, 20}, {42, 9}, atBottom});

	// Built after the question and so drawn over it. Enter and the back button follow the same
	// order and deal with a message first.
	engine::SceneObject &message = AddPopup(canvas, "message");
	popups.continuePopupGroup = message.Parent();
	popups.popupMessageText = &AddPopupText(message);
	popups.continueMessageButton =
		&AddPageButton(message, "continue", "tolvaren:ui.popup.continue", {{76, 20}, {0, 9}, atBottom}, greenButton);
	return popups;
}

void PopupManager::Setup() {
	instance = this;
	// Both queues are still empty at the start, so these two calls hide the popups.
	ShowPopupMessage();
	ShowPopupChoosing();
	continueMessageButton->onPointerClickAction.Add([this](auto &...) { ExecutePopupMessage(); });
	yesChooseButton->onPointerClickAction.Add([this](auto &...) { ExecutePopupChoosing(true); });
	noChooseButton->onPointerClickAction.Add([this](auto &...) { ExecutePopupChoosing(false); });
}

// One press closes one popup. A question marked isForGood ignores Enter, so that a yes there takes
// a press on the button.
void PopupManager::OnFrame() {
	if (!engine::Input::KeyDown(engine::Key::Enter))
		return;
	if (!_popupMessageData.empty())
		ExecutePopupMessage();
	else if (!_popupChooseData.empty() && !_popupChooseData.front().isForGood)
		ExecutePopupChoosing(true);
}

void PopupManager::CallPopupMessage(std::string message, std::function<void()> callback) {
	instance->_popupMessageData.push_back({std::move(message), std::move(callback)});
	// Shows the front entry, not necessarily the new one: a message added while another is open
	// waits its turn.
	instance->ShowPopupMessage();
}

void PopupManager::CallPopupChoosing(std::function<void(bool)> answer, std::string message, bool isForGood) {
	instance->_popupChooseData.push_back({std::move(answer), std::move(message), isForGood});
	instance->ShowPopupChoosing();
}

void PopupManager::ExecutePopupMessage() {
	if (_popupMessageData.empty())
		return;
	// Removed before the callback runs, because the callback may add a message itself. If A is
	// open, C waits and A's callback adds B, the queue is then C, B, and C appears next.
	const PopupMessageData data = TakeFirst(_popupMessageData);
	// Guarded, so that the message closes even if its callback throws.
	if (data.callback)
		engine::App::Guard(data.callback);
	ShowPopupMessage();
}

void PopupManager::ExecutePopupChoosing(bool answer) {
	if (_popupChooseData.empty())
		return;
	const PopupChoosingData data = TakeFirst(_popupChooseData);
	// Guarded like a message's callback, so that the next question appears, or the popup closes,
	// even after an exception.
	engine::App::Guard([&] { data.action(answer); });
	ShowPopupChoosing();
}

// Going back confirms a message, including its callback, but answers a question with no. True
// tells the caller that the press is used up.
bool PopupManager::BackButton() {
	if (!_popupMessageData.empty())
		ExecutePopupMessage();
	else if (!_popupChooseData.empty())
		ExecutePopupChoosing(false);
	else
		return false;
	return true;
}

void PopupManager::ShowPopupMessage() {
	if (_popupMessageData.empty())
		continuePopupGroup->SetActive(false);
	else
		ShowPopup(*continuePopupGroup, *popupMessageText, _popupMessageData.front().message);
}

void PopupManager::ShowPopupChoosing() {
	if (_popupChooseData.empty())
		choosePopupObject->SetActive(false);
	else
		ShowPopup(*choosePopupObject, *choosePopupText, _popupChooseData.front().message);
}

} // namespace tolvaren
