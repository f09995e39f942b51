#pragma once

#include "engine/base/Handle.h"

#include <cstdint>

namespace engine {

class SceneObject;
struct Contact;

// Behaviour or data on a scene object. The callbacks run in this order, but contacts come between OnFixedStep and
// OnFrame, and may come before OnStart. An exception from a callback is logged and ends only that call.
class Component : public Tracked {
public:
	SceneObject &Object() const { return *_object; }

	// Once, when the object's builder has finished, or within SceneObject::Add if none is at work; also on hidden
	// objects. Parents come before children made by the same builder.
	virtual void OnCreate() {}
	// After OnCreate if the object is visible, and whenever it becomes visible.
	virtual void OnEnable() {}
	// Once, before the first OnFixedStep or OnFrame.
	virtual void OnStart() {}
	// Every 0.02 s of real time, even at time scale 0, but at most 5 times a frame.
	virtual void OnFixedStep() {}
	virtual void OnFrame() {}
	// Whenever a visible object is hidden or destroyed.
	virtual void OnDisable() {}
	// After the object's destruction, when the frame or the scene ends; not if OnCreate itself destroyed the object.
	virtual void OnDestroy() {}

	// The object's body begins or ceases to touch a solid collider.
	virtual void OnContactBegin(const Contact &) {}
	virtual void OnContactEnd(const Contact &) {} // not if this object was hidden or the other collider destroyed

private:
	friend class SceneObject;
	friend class SceneTree;

	enum class Stage : std::uint8_t {
		New,      // its builder is still at work
		Creating, // OnCreate is due or running
		Created,  // others built with it still wait for their OnCreate
		Ready,
	};

	SceneObject *_object = nullptr;
	std::uint32_t _order = 0; // of creation
	Stage _stage = Stage::New;
	bool _enabled = false;
	bool _started = false;
	bool _hasFixedStep = false; // overrides OnFixedStep
	bool _hasFrame = false;
};

} // namespace engine
