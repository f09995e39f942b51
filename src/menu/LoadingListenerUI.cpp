#include "menu/LoadingListenerUI.h"

#include "engine/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Layout.h"

namespace tolvaren {

void LoadingListenerUI::OnFrame() {
	if (!startFading)
		return;
	if (group->alpha > 0)
		group->alpha -= engine::Clock::SmoothDelta();
	else
		engine::Scenes::Destroy(Object());
}

} // namespace tolvaren
