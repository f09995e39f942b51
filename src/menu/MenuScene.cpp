#include "menu/MenuScene.h"

#include "engine/App.h"
#include "engine/Camera.h"
#include "ui/ImageUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

void BuildMenuScene(engine::SceneObject &root) {
	root.AddChild("camera").Add<engine::Camera>();
	engine::SceneObject &page = AddCanvas(root, "menu");
	AddImage(page, "landscape", {"UI/Menu/s_menu_background_0"}, {{512, 240}});
	AddImage(page, "logo", {"UI/Menu/s_logo"}, {{160, 64}, {0, -4}, atTop});
	AddButton(page, "quit", "tolvaren:ui.menu.quit", {{96, 20}, {0, -30}}, redButton)
		.onPointerClickAction.Add([](ButtonUI &, engine::PointerData &) { engine::App::Quit(); });
}

} // namespace tolvaren
