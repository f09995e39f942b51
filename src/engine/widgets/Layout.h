#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

#include <cstdint>

namespace engine {

class UiRect;

// Applies to its object and all below. The alphas of nested groups are multiplied.
class CanvasGroup : public Component {
public:
	float alpha = 1;
	bool interactable = true;
	bool blocksHits = true;
};

// Base of components that adjust something in the layout phase of the frame.
class UiArranger {
public:
	virtual ~UiArranger();
	UiArranger(const UiArranger &) = delete;
	UiArranger &operator=(const UiArranger &) = delete;

	// Calls all visible arrangers, in order of creation.
	static void ArrangeAll();

protected:
	explicit UiArranger(Component &self);
	virtual void Arrange() = 0;

private:
	Component &_self;
};

// Arranges the visible children in rows from the top left, and gives each the size `cell`.
class GridLayout : public Component, public UiArranger {
public:
	GridLayout() : UiArranger(static_cast<Component &>(*this)) {}

	Vector2 cell{18, 18};
	Vector2 spacing;
	int columns = 8;

protected:
	void Arrange() override;

private:
	struct Seen {
		std::uint32_t changes;
		Vector2 cell, spacing;
		int columns;
		bool operator==(const Seen &) const = default;
	};
	Seen _seen{};
};

} // namespace engine
