#pragma once

#include "engine/base/Handle.h"
#include "engine/scene/Component.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ButtonUI;
class TextRendererUI;

// Shows the messages and questions of a scene, one of each at a time; a message lies above a question. While one is
// open, nothing behind it can be clicked or typed into, but in a world the game's keys still work.
class PopupManager : public engine::Component {
public:
	struct PopupMessageData {
		std::string message;
		std::function<void()> callback;
	};
	struct PopupChoosingData {
		std::function<void(bool)> action; // true for yes
		std::string message;
		bool isForGood = false; // cannot be undone, so Enter does not say yes
	};

	// The popups of the scene being shown.
	static inline engine::Handle<PopupManager> instance;

	engine::SceneObject *continuePopupGroup = nullptr;
	TextRendererUI *popupMessageText = nullptr;
	ButtonUI *continueMessageButton = nullptr;

	engine::SceneObject *choosePopupObject = nullptr;
	TextRendererUI *choosePopupText = nullptr;
	ButtonUI *yesChooseButton = nullptr;
	ButtonUI *noChooseButton = nullptr;

	// Adds the popups, on a canvas above the scene's others.
	static PopupManager &Build(engine::SceneObject &scene);
	// Call it once, before the first popup.
	void Setup();
	void OnFrame() override;

	static void CallPopupMessage(std::string message, std::function<void()> callback = {});
	static void CallPopupChoosing(std::function<void(bool)> answer, std::string message, bool isForGood = false);

	// Called by the popups' buttons and keys.
	void ExecutePopupMessage();
	void ExecutePopupChoosing(bool answer);
	// Confirms an open message, or else answers an open question with no. False when neither is open.
	bool BackButton();

	bool IsOpen() const { return !_popupMessageData.empty() || !_popupChooseData.empty(); }

private:
	void ShowPopupMessage();
	void ShowPopupChoosing();

	std::vector<PopupMessageData> _popupMessageData; // the first is shown
	std::vector<PopupChoosingData> _popupChooseData;
};

} // namespace tolvaren
