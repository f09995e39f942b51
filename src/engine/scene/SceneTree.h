#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {

// All live objects. OnStart, OnFixedStep and OnFrame run in order of creation, but first on objects kept across scenes.
// The game uses Scenes and SceneObject instead.
class SceneTree {
public:
	static SceneObject &Root(); // of the active scene
	static SceneObject &KeptRoot();
	// Destroys the scene's objects first.
	static void NewRoot(const std::string &name);
	static void DestroyAll(); // including the kept objects

	// Call this when the object's builder has finished. Runs OnCreate on the object and all below, then OnEnable on the
	// visible ones.
	static void Create(SceneObject &top);
	static void Create(const std::shared_ptr<Component> &component);
	// Call this when the object was shown, hidden or moved to another parent. Runs OnEnable or OnDisable, where due, on
	// the object and all below.
	static void UpdateEnabled(SceneObject &object);
	static void Destroy(SceneObject &object);
	static void Release();
	static bool IsKept(const SceneObject &object);
	// Call this when an object joins or leaves the kept ones, whose components run first.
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
