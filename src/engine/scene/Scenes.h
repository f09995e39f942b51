#pragma once

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

// A scene object with all below it, made anew at every use.
struct Template {
	std::string path;
	std::function<void(SceneObject &root)> build;
};

// All scenes and templates, and the active scene.
class Scenes {
public:
	// By default the program starts with the scene registered first. Registering a name again replaces its builder.
	static void Register(std::string name, std::function<void(SceneObject &root)> build);
	// Takes effect at the start of the next frame. An unknown name throws.
	static void Load(const std::string &name);
	static std::string FirstName();
	static std::string ActiveName();
	static inline Event<std::string, std::string> onActiveChanged; // previous, next

	// A new object at the top of the active scene.
	static SceneObject &AddObject(std::string name);

	// The first object of that name in the order of ForEachObject, hidden ones included, or none.
	static SceneObject *Find(const std::string &name);
	static SceneObject &Require(const std::string &name);
	template<class T> static T *FindComponent() {
		T *found = nullptr;
		ForEachObject([&found](SceneObject &object) { return (found = object.Get<T>()) != nullptr; });
		return found;
	}

	static void RegisterTemplate(Template entry);
	static const Template *LoadTemplate(const std::string &path); // or none
	// Runs all OnCreate before it returns, also below a hidden parent. Position and angle are relative to the parent;
	// zero leaves the template's own.
	static SceneObject &Instantiate(
		const Template &entry, SceneObject *parent = nullptr, Vector3 position = {}, float degrees = 0);

	// Disables the object and takes it out of all queries at once. OnDestroy and the release follow at the end of the
	// frame.
	static void Destroy(SceneObject &object);
	static void KeepAcrossScenes(SceneObject &object);

	// Visits parents before their children, and the active scene before the kept objects, until `visit` returns true.
	static void ForEachObject(const std::function<bool(SceneObject &)> &visit);
};

} // namespace engine
