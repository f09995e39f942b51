// Callbacks act at random: objects come, go, fail and load scenes in the middle of everything else. Whatever happens,
// nothing may be used after it is gone (./test --sanitize chaos).
#include "engine/draw/Camera.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Ui.h"
#include "tests/engine/widgets/Interface.h"

#include <cstdio>
#include <random>
#include <utility>

using namespace engine;

namespace {

std::mt19937 chance;
// Handles to objects that may be long gone. Nothing is taken out during a run, so whoever picks
// one must test it.
std::vector<Handle<SceneObject>> known;
// Shared by all callbacks. It bounds the recursion, since an action can set off callbacks that act
// again.
int actions = 0; // left in this frame

// Gives 0 to sides - 1. Sides must be above zero, because it is the divisor.
int Roll(int sides) {
	return static_cast<int>(chance() % static_cast<unsigned>(sides));
}

// Falls back to the given object when the list is empty, which would make Roll divide by zero, or
// when the chosen one no longer exists.
SceneObject &AnyOr(SceneObject &otherwise) {
	SceneObject *object = known.empty() ? nullptr : known[static_cast<std::size_t>(Roll(known.size()))].Get();
	return object ? *object : otherwise;
}

void BuildAny(SceneObject &object);
void Act(SceneObject &self);

// Takes a handle and not a reference, because the object can vanish while the routine waits. It is
// tested after each wait, as the Act of an earlier round may have destroyed it.
Routine ActLater(Handle<SceneObject> object) {
	for (int i = Roll(4); i > 0; i--) {
		co_await EndOfFrame();
		if (object)
			Act(*object);
	}
}

struct Unruly : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit, IBeginDrag, IDrag {
	void OnCreate() override { Act(Object()); }
	void OnEnable() override { Act(Object()); }
	void OnStart() override { Act(Object()); }
	void OnFixedStep() override { Act(Object()); }
	void OnFrame() override { Act(Object()); }
	void OnDisable() override { Act(Object()); }
	void OnDestroy() override { Act(Object()); }
	// Acts on the other side here and on its own side when the contact ends, so that either
	// partner can vanish during a contact callback.
	void OnContactBegin(const Contact &contact) override { Act(contact.other->Object()); }
	void OnContactEnd(const Contact &contact) override { Act(contact.own->Object()); }
	void OnPointerDown(PointerData &) override { Act(Object()); }
	void OnPointerUp(PointerData &) override { Act(Object()); }
	void OnPointerClick(PointerData &) override { Act(Object()); }
	void OnPointerEnter(PointerData &) override { Act(Object()); }
	void OnPointerExit(PointerData &) override { Act(Object()); }
	void OnBeginDrag(PointerData &) override { Act(Object()); }
	void OnDrag(PointerData &) override { Act(Object()); }
};

void Act(SceneObject &self) {
	// Two calls in three do nothing. Without a budget no number is drawn either.
	if (actions <= 0 || Roll(3))
		return;
	// Counted before the action, so that callbacks started by it already see the smaller budget.
	actions--;
	SceneObject &object = Roll(2) ? self : AnyOr(self);
	switch (Roll(16)) {
	case 0:
	case 1:
		return Scenes::Destroy(object);
	case 2:
		for (int i = object.ChildCount() - 1; i >= 0; i--)
			Scenes::Destroy(object.Child(i));
		return;
	case 3:
	case 4:
		return object.SetActive(Roll(2));
	case 5:
	case 6:
	case 7:
		Scenes::Instantiate({"", BuildAny}, Roll(2) ? &object : nullptr, {static_cast<float>(Roll(9)), 1});
		return;
	case 8:
		// The new parent may be the object itself or one of its own descendants, and the index may
		// be -1.
		return object.SetParent(&AnyOr(self), Roll(3) - 1);
	case 9:
		StartRoutine(object, ActLater(object));
		return;
	case 10:
		Roll(2) ? object.Add<Unruly>() : static_cast<Component &>(object.Add<BoxCollider>());
		return;
	case 11:
		return Ui::Click(object);
	case 12:
		if (Body *body = object.Get<Body>())
			body->MoveTo({1, 1});
		if (BoxCollider *box = object.Get<BoxCollider>())
			box->SetEnabled(Roll(2));
		return;
	case 13:
		// At least one pixel each way, because the test rolls pointer places with the width and
		// height as sides.
		return Screen::SetSize(1 + Roll(2000), 1 + Roll(1000));
	case 14:
		return Roll(40) ? App::Quit() : Scenes::Load("chaos");
	default:
		throw std::runtime_error("as the test wants it");
	}
}

// Kinds 0 and 1 become physical objects, 2 to 5 interface elements. Kind 5 gets a part that no
// widget refers to.
void BuildAny(SceneObject &object) {
	known.push_back(object);
	object.Add<Unruly>();
	const int kind = Roll(6);
	if (kind < 2) {
		object.SetLayer(1 + Roll(2));
		// The height runs from 0 to 1.9, so flat boxes occur too.
		object.Add<BoxCollider>().SetSize({0.5f, 0.1f * static_cast<float>(Roll(20))});
		if (object.Layer() == 1)
			object.Add<Body>().SetVelocity({static_cast<float>(Roll(90) - 45), 9});
	} else {
		object.Add<UiRect>().Stretch(-5);
		object.Add<Image>();
		// The part is listed by itself, so an action can destroy it while the widget above still
		// refers to it.
		SceneObject &part = object.AddChild("part");
		known.push_back(part);
		UiRect &rect = part.Add<UiRect>();
		if (kind == 2)
			object.Add<ScrollView>().content = &rect;
		else if (kind == 3)
			object.Add<Slider>().handle = &rect;
		else if (kind == 4)
			object.Add<InputField>().view = &part.Add<Text>();
	}
	// A second one, so that callbacks act both before and after those of the components added in
	// between.
	object.Add<Unruly>();
}

// Thousands of expected warnings would bury all other output. Sanitizers are not silenced.
struct Silence {
	// Only the pointer is exchanged. What writes straight to the error descriptor still gets
	// through.
	std::FILE *log = std::exchange(stderr, std::fopen("/dev/null", "w"));
	~Silence() { std::fclose(std::exchange(stderr, log)); }
};

} // namespace

TEST_CASE("chaos: nothing breaks, whatever is done in the middle of anything") {
	Scenes::Register("chaos", [](SceneObject &root) {
		root.AddChild("camera").Add<Camera>();
		SceneObject &canvas = root.AddChild("canvas");
		canvas.Add<Canvas>();
		for (int i = 0; i < 30; i++)
			BuildAny((i % 2 ? root : canvas).AddChild("first"));
	});
	// Layer 1 holds the moving bodies and layer 2 boxes without a body, so contacts arise between
	// the two.
	Physics::LetCollide(1, 2);
	const Silence silence;
	for (unsigned run = 0; run < 20; run++) {
		CAPTURE(run);
		// Each run has its own fixed sequence of rolls, and the captured run number tells which
		// one failed.
		chance.seed(run);
		known.clear();
		Headless engine;
		Scenes::Load("chaos");
		for (int frame = 0; frame < 40; frame++) {
			actions = 40;
			for (int i = Roll(4); i > 0; i--) {
				const Vector2 place(
					static_cast<float>(Roll(Screen::Width())), static_cast<float>(Roll(Screen::Height())));
				Input::Feed({.kind = static_cast<InputEvent::Kind>(Roll(8)),
					.finger = Roll(2),
					.position = place,
					.text = "a"});
			}
			// Steps last 0 to 0.04 seconds, so a frame in which no time passes is covered.
			engine.Frames(1, 0.01f * static_cast<float>(Roll(5)));
			BuildUiPicture();
		}
		actions = 40; // for the callbacks during App::End
		// The exceptions thrown on purpose are taken here, or the check in the destructor of
		// Headless would fail.
		engine.TakeErrors();
	}
	actions = 0;
}
