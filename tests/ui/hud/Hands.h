/*
 * Turns calls such as Click, Drag and Type into engine input events and runs the game on after
 * each one. All of them end in Feed, and they return the object itself so that calls can be
 * chained. Objects are looked up by name, and their places are read at the moment of the call.
 */
#pragma once

#include "engine/scene/Scenes.h"
#include "engine/system/Input.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"
#include "tests/Play.h"
#include "ui/hud/WorldUI.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "ui/inventory/WorldInventoryUI.h"

namespace tolvaren {

// A Play with its HUD, and mouse, fingers and keys to use it. Each input event takes a step.
struct Hands : Play {
	// The first step comes before any test code looks for HUD objects.
	explicit Hands(PlayMode mode = alone) : Play({.mode = mode, .hud = true}) { Steps(); }
	// Touch mode is static and would otherwise reach the next test case.
	~Hands() { engine::Input::touchSupported = false; }

	WorldInventoryUI &Bag() const { return Hud().Inventory(); }

	template<class Widget> static Widget &Find(const std::string &name) {
		return engine::Scenes::Require(name).Require<Widget>();
	}
	static bool IsShown(const std::string &name) { return engine::Scenes::Require(name).ActiveInHierarchy(); }

	static Vector2 MiddleOf(const engine::SceneObject &object) { return engine::UiNode::Of(&object).Center(); }
	Vector2 Slot(std::int32_t slotId) const { return MiddleOf(Bag().slots.At(slotId).Object()); }

	Hands &Down(Vector2 pixel, int finger = 0) { return Feed({Kind::PointerDown, {}, finger, pixel}); }
	Hands &Move(Vector2 pixel, int finger = 0) { return Feed({Kind::PointerMove, {}, finger, pixel}); }
	Hands &Up(Vector2 pixel, int finger = 0) { return Feed({Kind::PointerUp, {}, finger, pixel}); }
	Hands &LosePointers() { return Feed({Kind::PointersLost}); }
	Hands &Click(Vector2 pixel) { return Down(pixel).Up(pixel); }
	Hands &Click(const std::string &name) { return Click(MiddleOf(engine::Scenes::Require(name))); }
	Hands &Drag(Vector2 from, Vector2 to) { return Down(from).Move(to).Up(to); }
	Hands &Type(engine::Key key) { return Feed({Kind::KeyDown, key}).Feed({Kind::KeyUp, key}); }
	// The event's vector carries the notches instead of a place, so the pointer has to be moved
	// there first.
	Hands &Wheel(Vector2 pixel, float notches) { return Move(pixel).Feed({Kind::Wheel, {}, 0, {0, notches}}); }

private:
	using Kind = engine::InputEvent::Kind;

	Hands &Feed(const engine::InputEvent &event) {
		engine::Input::Feed(event);
		Steps();
		return *this;
	}
};

} // namespace tolvaren
