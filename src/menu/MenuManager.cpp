/*
 * Runs the main menu: it switches pages, routes Escape and the back button, moves the landscapes
 * and fades the notice. ChangeGroup and PopupDescription are static and work on the instance that
 * OnCreate sets, so neither may be called earlier. Each frame moves the background first, then
 * handles Escape, then lets the notice fade.
 */
#include "menu/MenuManager.h"

#include "app/MainCanvas.h"
#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Input.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "foundation/TolvarenInput.h"
#include "menu/MenuGroup.h"
#include "menu/MenuParts.h"
#include "menu/PopupManager.h"
#include "ui/ButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace tolvaren {

void MenuManager::OnCreate() {
	instance = this;
	SceneType = WorldSceneType::Singleplayer;
	for (const ImageUI *image : backgroundImage)
		_startBackgroundPosition.push_back(image->Object().Require<engine::UiRect>().AnchoredPosition());
	versionText->text = "v " + engine::App::Version();
	descriptionPopupGroup->alpha = 0;
	backButton->onPointerClickAction.Add([this](auto &...) { OnBackClick(); });
	popupManager->Setup();
}

// Has to follow the OnCreate of the pages, since each page hides itself there and would disappear
// again.
void MenuManager::OnStart() {
	ChangeGroup(*defaultMenuGroup);
}

void MenuManager::ChangeGroup(MenuGroup &group) {
	MenuManager &menu = *instance;
	if (menu._activeGroup)
		menu._activeGroup->OnChangeToElse();
	if (menu._activeGameobjectGroup)
		menu._activeGameobjectGroup->SetActive(false);

	menu._activeGroup = &group;
	bool showBackButton = false;
	// Runs while the new page's object is still hidden, so the page can prepare its content before
	// it is seen.
	group.OnChangeToThis(showBackButton);
	menu._activeGameobjectGroup = group.GetGroup();
	if (menu._activeGameobjectGroup)
		menu._activeGameobjectGroup->SetActive(true);
	menu.backButton->Object().SetActive(showBackButton);
	// Removes the old page's notice. A notice for the new page must therefore be requested after
	// ChangeGroup, not in OnChangeToThis.
	menu.descriptionPopupGroup->alpha = 0;
}

void MenuManager::PopupDescription(const std::string &text) {
	instance->descriptionPopupText->text = text;
	instance->descriptionPopupGroup->alpha = 1;
	instance->_runtimeDescriptionPopup = descriptionPopupFade;
}

void MenuManager::OnBackClick() {
	// An open popup uses up the press, so the page beneath it does not react as well.
	if (!popupManager->BackButton() && _activeGroup)
		_activeGroup->BackButtonAction();
}

void MenuManager::OnFrame() {
	UpdateBackground();
	// MainCanvas gets Escape first; the menu reacts only if Back returns false.
	if (engine::Input::KeyDown(engine::Key::Escape) && !MainCanvas::Back())
		OnBackClick();
	UpdateDescriptionPopup();
}

void MenuManager::UpdateBackground() {
	// While a finger moves, the next landscape appears every 5 seconds, up to the last one.
	const float passed = engine::Clock::Delta();
	if (TolvarenInput::TouchCount() > 0 && TolvarenInput::GetTouch(0).phase == engine::TouchPhase::Moved) {
		_runtimeChangeBackgroundDelay -= passed;
		if (_runtimeChangeBackgroundDelay <= 0) {
			_currentBackgroundIndex++;
			_runtimeChangeBackgroundDelay = 5;
		}
	}
	// Needs at least one landscape. The index may grow past the end; the minimum below keeps the
	// last picture visible. With three pictures, only 0 and 1 can fade, each within a second.
	const std::size_t last = backgroundImage.size() - 1;
	for (std::size_t i = 0; i < std::min(_currentBackgroundIndex, last); i++) {
		float &alpha = backgroundImage[i]->color.a;
		alpha = std::max(alpha - passed, 0.f);
	}

	const engine::UiRect &landscape = backgroundImage.front()->Object().Require<engine::UiRect>();
	CoverWindow(*landscape.Object().Parent(), landscape.Size() - Vector2{scrollBackgroundXMul, scrollBackgroundYMul});

	const auto time = static_cast<float>(engine::Clock::Time());
	// Sine and cosine are mapped from -1..1 to 0..1, so the drift stays within 0..10 and 0..6
	// units. At 0.2 radians a second, one round takes about 31 seconds.
	const Vector2 drift{scrollBackgroundXMul * (std::sin(time * scrollSpeed) + 1) * 0.5f,
		scrollBackgroundYMul * (std::cos(time * scrollSpeed) + 1) * 0.5f};
	for (std::size_t i = 0; i < backgroundImage.size(); i++)
		backgroundImage[i]->Object().Require<engine::UiRect>().SetAnchoredPosition(_startBackgroundPosition[i] + drift);
}

void MenuManager::UpdateDescriptionPopup() {
	const float passed = engine::Clock::Delta();
	// The notice stays for 1.5 seconds and then loses half its opacity a second, so it is gone
	// after about 3.5 seconds.
	if (_runtimeDescriptionPopup > 0)
		_runtimeDescriptionPopup -= passed;
	else
		descriptionPopupGroup->alpha = std::max(descriptionPopupGroup->alpha - 0.5f * passed, 0.f);
}

} // namespace tolvaren
