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

// What lies above every scene: a panel with one line while worlds come and go, and the tools of
// developers, which are a button to drag about, numbers, and the console.
class MainCanvas : public engine::Component {
public:
	static inline engine::Handle<MainCanvas> instance;

	// Once, when the game starts.
	void Setup();
	void InternalUpdate();

	static void ShowTransition(const std::string &text);
	static void HideTransition();

	// Shows the developers' button. F3 does it too, in a game started with --developer.
	void SetIsDebugActive(bool isActive);
	// Escape: true when there was an open console to close.
	static bool Back();

	// Set with the scene.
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
	float _runtimeFpsDelta = 0; // how much of it has passed
};

} // namespace tolvaren
