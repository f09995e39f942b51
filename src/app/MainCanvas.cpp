/*
 * Keeps the layer above all scenes working: the curtain for opening and closing worlds, and the
 * developers' tools. Setup connects the buttons and sets instance, which ShowTransition and
 * HideTransition use without a check, so it has to run before them. SetIsDebugActive decides
 * whether the floating button exists and figures are gathered; pressing that button then opens or
 * closes the panel itself. Commands go from the input field to TolvarenDebug, and its visible text
 * comes back into the panel with each update.
 */
#include "app/MainCanvas.h"

#include "app/ConsoleCommands.h"
#include "app/Main.h"
#include "app/StartArguments.h"
#include "components/TileGrowthWorldComponent.h"
#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Input.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/UiRect.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "ui/ButtonUI.h"
#include "world/World.h"

namespace tolvaren {

void MainCanvas::Setup() {
	// A second canvas removes its own object and leaves before it registers the commands and
	// handlers again.
	if (instance) {
		engine::Scenes::Destroy(Object());
		return;
	}
	instance = this;
	RegisterConsoleCommands();
	transitionObject->SetActive(false);
	floatingDebugParentButton->onDragAction.Add(
		[](ButtonUI &button, engine::PointerData &pointer) { button.Rect().SetScreenPosition(pointer.position); });
	floatingDebugParentButton->onPointerDownAction.Add([this](ButtonUI &, engine::PointerData &) {
		floatingDebugOverlay->SetActive(!floatingDebugOverlay->ActiveSelf());
	});
	consoleSendButton->onPointerClickAction.Add([this](ButtonUI &, engine::PointerData &) { SendConsoleLine(); });
	consoleInputField->onSubmitted.Add([this] {
		consoleInputField->Focus(); // for the next command; /hideDebug takes the focus away again
		SendConsoleLine();
	});
	SetIsDebugActive(false);
}

void MainCanvas::InternalUpdate() {
	if (StartArguments::isDeveloper && engine::Input::KeyDown(engine::Key::F3))
		SetIsDebugActive(!_isDebugActive);
	if (!_isDebugActive)
		return;
	_runtimeFpsAmount++;
	// Unscaled time goes on while the world is paused. With frames of 0.3 s the fourth brings the
	// sum to 1.2, so the text shows 4 and both counters start again at 0.
	_runtimeFpsDelta += engine::Clock::UnscaledDelta();
	if (_runtimeFpsDelta >= 1) {
		fpsText->text = Format("Fps : {0}", _runtimeFpsAmount);
		memoryText->text = Format("Used memory : {0}MB", static_cast<double>(engine::App::UsedMemory()) * 0.000001);
		_runtimeFpsAmount = 0;
		_runtimeFpsDelta = 0;
	}
	ShowWorldLines();
	consoleText->text = TolvarenDebug::VisibleText();
}

void MainCanvas::ShowTransition(const std::string &text) {
	instance->transitionTextUI->text = text;
	instance->transitionObject->SetActive(true);
}

void MainCanvas::HideTransition() {
	instance->transitionObject->SetActive(false);
}

void MainCanvas::SetIsDebugActive(bool isActive) {
	_isDebugActive = isActive;
	floatingDebugParentButton->Object().SetActive(isActive);
	// Without its button the panel could not be toggled any more. Switching on leaves the panel
	// closed until the button is pressed.
	if (!isActive)
		floatingDebugOverlay->SetActive(false);
}

bool MainCanvas::Back() {
	// Without an instance there is nothing to close, and the caller may use Escape for something
	// else.
	if (!instance || !instance->floatingDebugOverlay->ActiveSelf())
		return false;
	instance->floatingDebugOverlay->SetActive(false);
	return true;
}

void MainCanvas::ShowWorldLines() {
	const PlayerCharacter *player = Main::IsPlayingWorld() ? World::MainPlayer().GetLocalPlayer() : nullptr;
	if (!player) {
		// Blank lines keep the figures of a closed world from staying on the panel.
		positionText->text = growingTilesCountText->text = entityCountText->text = "";
		return;
	}
	const World &world = player->world;
	const Vector2 position = player->GetPosition();
	const float distance = Distance(position, world.Players().GetDefaultSpawnPosition());
	positionText->text = Format("Position : ({0}, {1}), {2}", position.x, position.y, distance);
	growingTilesCountText->text =
		Format("Growing tiles count : {0}", world.GetComponent<TileGrowthWorldComponent>().GrowingCount());
	entityCountText->text = Format("Entity count : {0}", world.Entities().EntityCount());
}

void MainCanvas::SendConsoleLine() {
	if (consoleInputField->text.empty())
		return;
	TolvarenDebug::Execute(consoleInputField->text);
	consoleInputField->SetText("");
}

} // namespace tolvaren
