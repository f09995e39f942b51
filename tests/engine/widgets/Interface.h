#pragma once

#include "engine/system/Screen.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/UiRect.h"
#include "tests/engine/Headless.h"

// A canvas of 1920 x 1080 pixels, which are also its units, for the time of one test:
//     Interface ui;
//     engine::UiRect &panel = ui.Rect("panel", {100, 50});
struct Interface : Headless {
	Interface() : canvas(Object("canvas")) {
		engine::Screen::SetSize(1920, 1080);
		canvas.Add<engine::Canvas>();
	}

	engine::UiRect &Rect(const std::string &name, engine::Vector2 size, engine::SceneObject *parent = nullptr) {
		engine::SceneObject &object = (parent ? *parent : canvas).AddChild(name);
		engine::UiRect &rect = object.Add<engine::UiRect>();
		rect.SetSize(size);
		return rect;
	}

	engine::SceneObject &canvas;
};
