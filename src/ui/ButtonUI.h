#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Pointer.h"
#include "foundation/Types.h"

#include <string>

namespace engine {
class UiRect;
}

namespace tolvaren {

class ImageUI;

enum class ButtonColorChangeType { None, OnPointerDown, OnPointerEnter };

// A button, a slot or a row of a list. A press darkens its picture, makes it pop and plays a click.
class ButtonUI : public engine::Component,
				 public engine::IPointerDown,
				 public engine::IPointerUp,
				 public engine::IPointerClick,
				 public engine::IPointerEnter,
				 public engine::IPointerExit,
				 public engine::IBeginDrag,
				 public engine::IDrag,
				 public engine::IEndDrag {
public:
	using PointerEvent = Event<ButtonUI &, engine::PointerData &>;

	ImageUI *buttonImage = nullptr; // pops, and its children with it
	bool isInteractable = true;     // if false, the button takes the pointer's events but ignores them
	ButtonColorChangeType colorChangeType = ButtonColorChangeType::OnPointerDown;
	Color colorChange{0.8f, 0.8f, 0.8f, 1}; // multiplied with buttonImage's colour at rest
	float animPointerDownScaleMultiplier = 1.2f;
	bool isPlayPointerSound = true;
	std::string onPointerDownSound = "aud_ui_click_0";

	PointerEvent onPointerDownAction;
	PointerEvent onPointerUpAction;
	PointerEvent onPointerClickAction;
	PointerEvent onBeginDragAction;
	PointerEvent onDragAction;
	PointerEvent onEndDragAction;
	Event<ButtonUI &> onDisableAction;

	engine::UiRect &Rect() const;

	// The colour at rest.
	Color GetColor() const { return _color; }
	virtual void SetColor(Color color);

	void PlayPointerDownAnimation();
	void PlayPointerDownSound();

	void OnCreate() final;
	void OnEnable() override;
	void OnDisable() override;
	void OnPointerDown(engine::PointerData &pointer) override;
	void OnPointerUp(engine::PointerData &pointer) override;
	void OnPointerClick(engine::PointerData &pointer) override;
	void OnPointerEnter(engine::PointerData &pointer) override;
	void OnPointerExit(engine::PointerData &pointer) override;
	void OnBeginDrag(engine::PointerData &pointer) override;
	void OnDrag(engine::PointerData &pointer) override;
	void OnEndDrag(engine::PointerData &pointer) override;

protected:
	virtual void OnAwake() {} // called once, when buttonImage is ready
	virtual void SetColorPointer(Color color);

private:
	static engine::Routine Pop(ButtonUI &button);
	void RaiseIfInteractable(PointerEvent &event, engine::PointerData &pointer);

	Color _color = engine::white;
	Vector3 _buttonImageAwakeScale{1, 1, 1};
	engine::RoutineHandle _pop;
};

} // namespace tolvaren
