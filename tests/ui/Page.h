#pragma once

#include "engine/system/Input.h"
#include "engine/widgets/Ui.h"
#include "tests/engine/widgets/Interface.h"
#include "ui/Widgets.h"

// An interface whose units are pixels, and fingers to use it, for the time of one test:
//     Page page;
//     ButtonUI &button = page.Add([](engine::SceneObject &root) -> ButtonUI & { return AddButton(root, ...); });
//     page.Down({960, 540});
struct Page : Interface {
	Page() { engine::Input::touchSupported = true; }
	~Page() { engine::Input::touchSupported = false; }

	// Builds a widget in the middle of the screen.
	template<class Build> auto &Add(Build &&build) {
		std::remove_reference_t<decltype(build(canvas))> *widget = nullptr;
		const auto buildRoot = [&](engine::SceneObject &root) {
			root.Add<engine::UiRect>();
			widget = &build(root);
		};
		engine::Scenes::Instantiate({"", buildRoot}, &canvas);
		return *widget;
	}
	template<class Widget> Widget &AddTemplate(const char *path, engine::SceneObject *parent = nullptr) {
		return engine::Scenes::Instantiate(*engine::Scenes::LoadTemplate(path), parent ? parent : &canvas)
			.template Require<Widget>();
	}

	void Down(engine::Vector2 place, int finger = 0) { Feed(engine::InputEvent::Kind::PointerDown, place, finger); }
	void Move(engine::Vector2 place, int finger = 0) { Feed(engine::InputEvent::Kind::PointerMove, place, finger); }
	void Up(engine::Vector2 place, int finger = 0) { Feed(engine::InputEvent::Kind::PointerUp, place, finger); }

private:
	void Feed(engine::InputEvent::Kind kind, engine::Vector2 place, int finger) {
		engine::Input::Feed({.kind = kind, .finger = finger, .position = place});
		Frames(1);
	}
};
