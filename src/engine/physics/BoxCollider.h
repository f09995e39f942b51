#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <memory>

namespace engine {

// A box that queries find and bodies hit. A trigger stops nothing and reports no contacts. The box turns with its
// object, but does not scale with it.
class BoxCollider : public Component {
public:
	BoxCollider();
	~BoxCollider() override;

	std::uint32_t groups = 0; // bits that the game defines, see Sieve

	Vector2 Position() const; // of its object
	Vector2 Size() const;
	Vector2 Offset() const;
	void SetSize(Vector2 size);
	void SetOffset(Vector2 offset);
	void SetTrigger(bool trigger);
	void SetEnabled(bool enabled);
	bool Enabled() const;

	void OnEnable() override;
	void OnDisable() override;

private:
	friend class PhysicsWorld;
	struct State;
	std::unique_ptr<State> _state;
};

// While this is off, walls do not stop the object's body, but queries still find its boxes.
class CompositeCollider : public Component {
public:
	void SetEnabled(bool enabled);
	bool Enabled() const { return _on; }

private:
	bool _on = true;
};

} // namespace engine
