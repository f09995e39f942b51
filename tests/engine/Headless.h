#pragma once

#include "engine/App.h"
#include "engine/scene/Scenes.h"

#include <doctest/doctest.h>

// The engine without window and sound, in an empty scene, for the time of one test:
//     Headless engine;
//     engine.Object("ball").Add<Body>();
//     engine.Frames(10); // then check Body::Position(), because the object is drawn up to a step behind its body
// An exception that leaves a callback before the engine ends fails the test, unless the test takes it with TakeErrors.
struct Headless {
	Headless() {
		engine::Scenes::Register("empty", [](engine::SceneObject &) {});
		engine::App::Start(engine::AppMode::Headless, "empty");
	}
	~Headless() {
		CHECK(TakeErrors().empty());
		engine::App::End();
	}

	engine::SceneObject &Object(const std::string &name = "object") { return engine::Scenes::AddObject(name); }
	void Frames(int count, float dt = 0.02f) {
		for (int i = 0; i < count; i++)
			engine::App::StepFrame(dt);
	}
	// All errors since the last call.
	std::vector<std::string> TakeErrors() {
		const std::vector<std::string> &all = engine::App::CaughtErrors();
		std::vector<std::string> fresh(all.begin() + static_cast<std::ptrdiff_t>(seen), all.end());
		seen = all.size();
		return fresh;
	}

private:
	std::size_t seen = 0;
};
