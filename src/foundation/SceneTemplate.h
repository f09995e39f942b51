#pragma once

#include "engine/scene/Scenes.h"

namespace tolvaren {

// Registers a template when the program starts: a constant below the class that it makes.
struct SceneTemplate {
	SceneTemplate(std::string path, std::function<void(engine::SceneObject &root)> build) {
		engine::Scenes::RegisterTemplate({std::move(path), std::move(build)});
	}
};

} // namespace tolvaren
