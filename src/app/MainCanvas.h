#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class InputField;
class SceneObject;
class Text;
struct PointerData;
} // namespace engine

namespace tolvaren {

class ButtonUI;

// Drawn above every scene: a text while a world opens or closes, and the developers' panel with live figures and the
// console.
class MainCanvas : public engine::Component {
public:
	static inline engine::Handle<MainCanvas> instance;

	void Setup();
	void InternalUpdate();

	static void ShowTransition(const std::string &text);
	static void HideTransition();

	// Shows the developers' button, or hides it and their panel.
	void SetIsDebugActive(bool isActive);
	// For Escape: closes the developers' panel. False when it was not open.
	static bool Back();

	// Set by BuildStartScene.
	engine::SceneObject *transitionObject = nullptr;
	engine::Text *transitionTextUI = nullptr;
	ButtonUI *floatingDebugParentButton = nullptr;
	engine::SceneObject *floatingDebugOverlay = nullptr;
	engine::Text *fpsText = nullptr;
	engine::Text *memoryText = nullptr;
	engine::Text *positionText = nullptr;
	engine::Text *growingTilesCountText = nullptr;
	engine::Text *entityCountText = nullptr;
	engine::Text *consoleText = nullptr;
	engine::InputField *consoleInputField = nullptr;
	ButtonUI *consoleSendButton = nullptr;

private:
	void ShowWorldLines();
	void SendConsoleLine();

	bool _isDebugActive = false;
	int _runtimeFpsAmount = 0;  // frames in this second
	float _runtimeFpsDelta = 0; // how much of that second has passed
};

} // namespace tolvaren
