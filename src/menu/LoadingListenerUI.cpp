#include "menu/LoadingListenerUI.h"

#include "engine/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"

namespace tolvaren {

void LoadingListenerUI::OnFrame() {
	// Subtracts the drift of the menu's landscapes, though this one stands still, so that all are equally large.
	CoverWindow(landscape->Object(), landscape->Size() - Vector2{10, 6});
	if (!startFading)
		return;
	if (group->alpha > 0)
		group->alpha -= engine::Clock::SmoothDelta();
	else
		engine::Scenes::Destroy(Object());
}

} // namespace tolvaren
