#include "menu/LoadingListenerUI.h"

#include "engine/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"

namespace tolvaren {

void LoadingListenerUI::OnFrame() {
	// Subtracts the 10 x 6 units that the menu's landscapes drift, so that this landscape is as large as they are.
	CoverWindow(landscape->Object(), landscape->Size() - Vector2{10, 6});
	if (!startFading)
		return;
	if (group->alpha > 0)
		group->alpha -= engine::Clock::SmoothDelta();
	else
		engine::Scenes::Destroy(Object());
}

} // namespace tolvaren
