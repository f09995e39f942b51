#pragma once

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"
#include "foundation/Types.h"

#include <cstdint>

namespace tolvaren {

class Effect;
class ImageUI;

// The icon of an effect on the player, with the time left as a dial.
class EffectDisplayUI : public engine::Component, public engine::IPointerDown {
public:
	ImageUI *effectImage = nullptr;
	std::uint16_t effectId = 0;
	Event<EffectDisplayUI &, engine::PointerData &> onPointerDownEffect;

	void UpdateDisplay(const Effect &effect);

	void OnCreate() override;
	void OnPointerDown(engine::PointerData &pointer) override;
};

} // namespace tolvaren
