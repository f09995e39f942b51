#pragma once

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"

namespace engine {
class ScrollView;
}

namespace tolvaren {

// Lets a list scroll when the finger starts on one of its buttons.
class ScrollRectListenerUI : public engine::Component,
							 public engine::IInitDrag,
							 public engine::IBeginDrag,
							 public engine::IEndDrag,
							 public engine::IDrag,
							 public engine::IScroll {
public:
	engine::ScrollView *scrollRect = nullptr; // if null, the nearest parent with a scroll view

	void OnCreate() override;
	void OnInitDrag(engine::PointerData &pointer) override;
	void OnBeginDrag(engine::PointerData &pointer) override;
	void OnEndDrag(engine::PointerData &pointer) override;
	void OnDrag(engine::PointerData &pointer) override;
	void OnScroll(engine::PointerData &pointer) override;
};

} // namespace tolvaren
