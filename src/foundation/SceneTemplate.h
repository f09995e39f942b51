#pragma once

#include "engine/scene/Scenes.h"
#include "foundation/Errors.h"

namespace tolvaren {

// A constant of this type registers a scene template.
struct SceneTemplate {
	SceneTemplate(std::string path, std::function<void(engine::SceneObject &root)> build) {
		engine::Scenes::RegisterTemplate({std::move(path), std::move(build)});
	}

	// Makes the template's object at the top of the active scene, and returns its component T.
	template<class T> static T &Instantiate(const std::string &path, engine::Vector3 position = {}, float degrees = 0) {
		const engine::Template *entry = engine::Scenes::LoadTemplate(path);
		if (!entry)
			throw KeyNotFoundError("There is no template " + path + ".");
		return engine::Scenes::Instantiate(*entry, nullptr, position, degrees).template Require<T>();
	}
};

} // namespace tolvaren
