#pragma once

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace engine {

class Body;
class BoxCollider;
class UiRect;

// A node of the scene's tree. Its components do all the work.
class SceneObject final : public Tracked {
public:
	explicit SceneObject(std::string name) : name(std::move(name)) {}
	~SceneObject() override;

	std::string name;

	void SetActive(bool active);
	bool ActiveSelf() const { return _activeSelf; }
	bool ActiveInHierarchy() const;

	// From 0 to 31. Cameras, colliders and queries select by it.
	int Layer() const { return _layer; }
	void SetLayer(int layer);

	// With a UiRect, Position is in pixels, and LocalPosition that of the UiRect.
	Vector3 Position() const;
	Vector3 LocalPosition() const;
	Vector3 LocalScale() const { return _localScale; }
	float Rotation() const;
	float LocalRotation() const { return _localRotation; }
	void SetPosition(Vector3 position);
	void SetLocalPosition(Vector3 position);
	void SetLocalScale(Vector3 scale);
	void SetRotation(float degrees);

	SceneObject *Parent() const { return _parent; }
	// Moves it below another parent, or to the top of the scene; index -1 makes it the last child. Its local position
	// (on the interface: its anchored position), rotation and scale stay as they are.
	void SetParent(SceneObject *parent, int index = -1);
	int ChildCount() const { return static_cast<int>(_children.size()); }
	SceneObject &Child(int index) const { return *_children.at(static_cast<std::size_t>(index)); }
	SceneObject &AddChild(std::string childName);

	// Runs OnCreate before it returns, unless the object's builder is still at work.
	template<class T> T &Add() {
		CheckAlive();
		auto component = std::make_shared<T>();
		T &result = *component;
		if constexpr (std::is_base_of_v<UiRect, T>)
			_rect = &result;
		if constexpr (std::is_base_of_v<Body, T>)
			_body = &result;
		if constexpr (std::is_base_of_v<BoxCollider, T>)
			_colliders.push_back(&result);
		// Few of thousands of components override OnFixedStep or OnFrame: only those are called.
		Component &base = result;
		base._hasFixedStep = !requires {
			requires std::is_same_v<decltype(&T::OnFixedStep), void (Component::*)()>;
		};
		base._hasFrame = !requires {
			requires std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>;
		};
		Attach(std::move(component));
		return result;
	}

	// The first component that is a T, which may also be an interface; or none.
	template<class T> T *Get() const {
		for (const std::shared_ptr<Component> &component : _components)
			if (T *match = dynamic_cast<T *>(component.get()))
				return match;
		return nullptr;
	}
	template<class T> T &Require() const {
		if (T *match = Get<T>())
			return *match;
		FailMissing(typeid(T));
	}
	// Begins with this object.
	template<class T> T *GetInParents() const {
		for (const SceneObject *object = this; object; object = object->_parent)
			if (T *match = object->Get<T>())
				return match;
		return nullptr;
	}

	const std::vector<std::shared_ptr<Component>> &Components() const { return _components; }

private:
	friend class PhysicsWorld;
	friend class Scenes;
	friend class SceneTree;
	friend class UiRect;

	void CheckAlive() const; // throws for a destroyed object
	void Attach(std::shared_ptr<Component> component);
	[[noreturn]] void FailMissing(const std::type_info &component) const;
	Vector3 ToLocal(Vector3 point) const;
	void NoteChildrenChanged(); // for the layouts of the interface
	void TellPhysics();
	void MarkPhysics();

	SceneObject *_parent = nullptr;
	std::vector<std::shared_ptr<SceneObject>> _children;
	std::vector<std::shared_ptr<Component>> _components;
	UiRect *_rect = nullptr;
	Body *_body = nullptr;
	std::vector<BoxCollider *> _colliders;
	bool _hasPhysics = false; // this object or one below has or had a body or collider
	Vector3 _localPosition;
	Vector3 _localScale{1, 1, 1};
	float _localRotation = 0;
	int _layer = 0;
	bool _activeSelf = true;
	bool _built = false;   // its builder has finished: what is added from now on is created at once
	bool _leaving = false; // Destroy has begun: nothing switches it on again
};

} // namespace engine
