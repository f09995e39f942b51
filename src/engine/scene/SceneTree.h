#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {

// All live objects, and the lists that keep their callbacks in order: objects kept across scenes first, then by
// creation. The game uses it through Scenes and SceneObject.
class SceneTree {
public:
	static SceneObject &Root(); // of the active scene
	static SceneObject &KeptRoot();
	// Destroys the scene's objects and puts an empty root in their place.
	static void NewRoot(const std::string &name);
	static void DestroyAll(); // including the kept objects

	// Runs OnCreate for the components of the object and of all below, then OnEnable for the visible ones. Call this
	// when the object's builder has finished.
	static void Create(SceneObject &top);
	static void Create(const std::shared_ptr<Component> &component);
	// Runs OnEnable or OnDisable for components that have become visible or hidden, on the object and all below. Call
	// this when the object was shown, hidden or moved to another parent.
	static void UpdateEnabled(SceneObject &object);
	static void Destroy(SceneObject &object);
	static void Release();
	static bool IsKept(const SceneObject &object);
	// Sorts all components again before they next run. Call this when an object joins or leaves the kept ones, whose
	// components run first.
	static void Reorder();

	static void Start();
	static void FixedStep();
	static void Frame();

	static bool Visit(SceneObject &object, const std::function<bool(SceneObject &)> &visit);

private:
	static void UpdateEnabled(Component &component);
	static void CreateBatch(const std::vector<std::shared_ptr<Component>> &batch);
	static void Collect(SceneObject &object, std::vector<std::shared_ptr<Component>> &batch);
	static void MarkDestroyed(SceneObject &object);
	static void CallOnDestroy(SceneObject &object);
	static bool ComesBefore(const Component *a, const Component *b);
	static void Run(std::vector<Component *> &list, void (Component::*callback)());
};

} // namespace engine
