#pragma once

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"
#include "ui/inventory/ItemView.h"

namespace tolvaren {

// A slot from which nothing can be taken, such as an ingredient or a price.
class DisplaySlotUI : public engine::Component, public engine::IPointerDown {
public:
	static constexpr const char *templatePath = "UI/Prefabs/go_display_slot_ui";

	ImageUI *backgroundImage = nullptr;
	ItemView view;
	Event<> onPointerDown;

	void SetLacking(bool isLacking) const;

	void OnPointerDown(engine::PointerData &) override { onPointerDown.Raise(); }
};

} // namespace tolvaren
