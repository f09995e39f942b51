/*
 * Checks the order and timing of component callbacks, the life of scene objects, their placement,
 * and the clock that drives them. Recorder components append "name.callback " to one shared
 * string, and a test takes that string and compares it with the expected sequence. The string
 * outlives a test, so tests empty it before the part they measure. Frames then moves the engine
 * on, with a time step where fixed steps matter.
 */
#include "tests/engine/Headless.h"

#include "engine/Clock.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

std::string calls; // since the last TakeCalls

struct Recorder : Component {
	void OnCreate() override { Note("create"); }
	void OnEnable() override { Note("enable"); }
	void OnStart() override { Note("start"); }
	void OnFixedStep() override { Note("step"); }
	void OnFrame() override { Note("frame"); }
	void OnDisable() override { Note("disable"); }
	void OnDestroy() override { Note("destroy"); }
	void Note(const char *what) { calls += Object().name + "." + what + " "; }
};

// The exchange hands out the collected text and leaves an empty string for the next part of the
// test.
std::string TakeCalls() {
	return std::exchange(calls, {});
}

struct Failing : Component {
	void OnFrame() override { throw std::runtime_error("broken frame"); }
};

// OnFrame is private here because a class hides its members by default. The engine has to reach it
// through the virtual function of Component, in Heir as well.
class Secretive : public Component {
	void OnFrame() override { calls += "secret "; }
};
struct Heir : Secretive {};

struct Maker : Recorder {
	// This replaces the recording version, so no "maker.create" is noted, while the other
	// callbacks of Maker still are.
	void OnCreate() override { Scenes::AddObject("made").Add<Recorder>(); }
};

struct Sweeper : Component {
	void OnDisable() override { Scenes::Destroy(Object().Child(0)); }
};

// A second Keeper removes itself.
struct Keeper : Recorder {
	// Shared by all Keepers. A handle tests false once its object is destroyed, so a Keeper that
	// finds none living takes the place.
	static inline Handle<Keeper> instance;
	void OnCreate() override {
		// Recording comes first, so the creation of a second Keeper is noted even though it
		// destroys itself right after.
		Recorder::OnCreate();
		if (instance)
			return Scenes::Destroy(Object());
		instance = this;
		Scenes::KeepAcrossScenes(Object());
	}
};

} // namespace

TEST_CASE("scene: callbacks come in one order, for hidden objects only OnCreate and OnDestroy") {
	TakeCalls();
	Scenes::Register("recorded", [](SceneObject &root) {
		SceneObject &parent = root.AddChild("parent");
		SceneObject &hidden = parent.AddChild("hidden");
		hidden.Add<Recorder>();
		hidden.SetActive(false);
		parent.Add<Recorder>();
		root.AddChild("other").Add<Recorder>();
	});
	Headless engine;
	Scenes::Load("recorded");
	engine.Frames(1);
	// Creation follows the tree and not the order of Add: the hidden child got its Recorder before
	// its parent, yet is created after it. Each kind of callback goes through all objects before
	// the next kind begins.
	CHECK(TakeCalls() ==
		"parent.create hidden.create other.create parent.enable other.enable parent.start other.start "
		"parent.step other.step parent.frame other.frame ");

	Scenes::Require("hidden").SetActive(true);
	CHECK(TakeCalls() == "hidden.enable ");
	// A hundredth of a second is too short for a fixed step, so no "step" is expected here.
	engine.Frames(1, 0.01f);
	CHECK(TakeCalls() == "hidden.start parent.frame hidden.frame other.frame ");

	Scenes::Require("parent").SetActive(false);
	CHECK(TakeCalls() == "parent.disable hidden.disable ");
	// The change of scene is carried out by the next frame. Parent and hidden were disabled
	// before, so other is the one object still to be disabled, but all three are destroyed.
	Scenes::Load("empty");
	engine.Frames(1, 0);
	CHECK(TakeCalls() == "other.disable parent.destroy hidden.destroy other.destroy ");
	CHECK(Scenes::Find("parent") == nullptr);
	CHECK_THROWS_WITH(Scenes::Require("parent"), "scene object not found: parent");
	CHECK_THROWS_WITH(Scenes::Load("nowhere"), "scene not found: nowhere");
}

TEST_CASE("scene: a template is created before Instantiate returns, also below a hidden parent") {
	Headless engine;
	Scenes::RegisterTemplate({"UI/go_thing", [](SceneObject &root) { root.AddChild("inner").Add<Recorder>(); }});
	SceneObject &hidden = engine.Object("hidden");
	hidden.SetActive(false);
	TakeCalls();

	// The parent is hidden, so creation happens within the call while enabling waits until the
	// parent is shown. The object is named after the last part of the template's path.
	SceneObject &thing = Scenes::Instantiate(*Scenes::LoadTemplate("UI/go_thing"), &hidden, {1, 2, 3});
	CHECK(TakeCalls() == "inner.create ");
	CHECK(thing.name == "go_thing");
	CHECK(thing.Position() == Vector3{1, 2, 3});
	hidden.SetActive(true);
	CHECK(TakeCalls() == "inner.enable ");
	CHECK(Scenes::LoadTemplate("UI/go_other") == nullptr);
}

TEST_CASE("scene: a destroyed object is none at once, and its address is not used again") {
	Headless engine;
	SceneObject &object = engine.Object("a");
	Recorder &recorder = object.Add<Recorder>();
	Handle<Recorder> handle = recorder;
	engine.Frames(1);
	TakeCalls();

	// Destroying works in two steps: OnDisable runs and handles turn empty at once, while
	// OnDestroy waits for the next frame.
	Scenes::Destroy(object);
	CHECK(TakeCalls() == "a.disable ");
	CHECK(!handle);
	CHECK(Scenes::Find("a") == nullptr);
	CHECK_THROWS_WITH(handle->Note(""), "the object was destroyed");
	engine.Frames(1);
	CHECK(TakeCalls() == "a.destroy ");
	// A freed block of the same size would likely be handed out again within a hundred
	// allocations, which would let an old pointer meet a new object.
	for (int i = 0; i < 100; i++)
		CHECK(&engine.Object("b").Add<Recorder>() != &recorder);
}

TEST_CASE("scene: kept objects outlive the change and run first; a second one hears nothing more") {
	TakeCalls();
	Scenes::Register("keeping", [](SceneObject &root) {
		root.AddChild("world").Add<Recorder>();
		root.AddChild("main").Add<Keeper>();
	});
	Headless engine;
	Scenes::Load("keeping");
	engine.Frames(1, 0);
	// Creation and enabling still follow the tree. From OnStart on, the kept object runs before
	// those of the scene.
	CHECK(TakeCalls() ==
		"world.create main.create world.enable main.enable main.start world.start "
		"main.frame world.frame ");
	Scenes::Load("keeping");
	engine.Frames(1, 0);
	// The "main.frame" is from the first Keeper. The second one gets OnCreate and then nothing,
	// not even OnDestroy.
	CHECK(TakeCalls() ==
		"world.disable world.destroy world.create main.create world.enable world.start "
		"main.frame world.frame ");
	engine.Frames(1, 0);
	CHECK(TakeCalls() == "main.frame world.frame ");
}

TEST_CASE("scene: what OnCreate makes comes after its maker, in every frame") {
	Headless engine;
	engine.Object("maker").Add<Maker>();
	engine.Frames(1, 0);
	TakeCalls();
	engine.Frames(1, 0);
	CHECK(TakeCalls() == "maker.frame made.frame ");
}

TEST_CASE("scene: a child that is destroyed while its parent is being hidden is disabled first") {
	Headless engine;
	SceneObject &parent = engine.Object("parent");
	parent.AddChild("child").Add<Recorder>();
	parent.Add<Sweeper>();
	TakeCalls();
	// The parent's Sweeper destroys the child in the middle of hiding. The child must still be
	// disabled exactly once, and before it is destroyed.
	parent.SetActive(false);
	engine.Frames(1);
	CHECK(TakeCalls() == "child.disable child.destroy ");
}

TEST_CASE("scene: an exception stops only the callback it leaves") {
	Headless engine;
	engine.Object("a").Add<Failing>();
	engine.Object("b").Add<Recorder>();
	TakeCalls();
	engine.Frames(1, 0);
	CHECK(TakeCalls() == "b.start b.frame ");
	CHECK(engine.TakeErrors() == std::vector<std::string>{"broken frame"});
}

TEST_CASE("scene: private and inherited callbacks are called too") {
	Headless engine;
	TakeCalls();
	engine.Object("a").Add<Secretive>();
	engine.Object("b").Add<Heir>();
	engine.Frames(1);
	CHECK(TakeCalls() == "secret secret ");
}

TEST_CASE("scene: places count from the parent, turned and scaled with it") {
	Headless engine;
	SceneObject &parent = engine.Object("parent");
	parent.SetPosition({10, 0, 5});
	parent.SetRotation(90);
	parent.SetLocalScale({2, 2, 1});
	SceneObject &child = parent.AddChild("child");
	child.SetLocalPosition({1, 0, 1});
	// The local offset (1, 0) is scaled to (2, 0), turned by 90 degrees to (0, 2) and added to
	// (10, 0), which gives (10, 2). Depth is 5 + 1. SetPosition goes backwards: (10, 4) less the
	// parent is (0, 4), turned back (4, 0), halved (2, 0).
	CHECK(child.Position().x == doctest::Approx(10));
	CHECK(child.Position().y == doctest::Approx(2));
	CHECK(child.Position().z == 6);
	child.SetPosition({10, 4, 0});
	CHECK(child.LocalPosition().x == doctest::Approx(2));
	CHECK(child.LocalPosition().z == -5);
	// A parent below its own child would close a circle in the tree.
	CHECK_THROWS(parent.SetParent(&child));
}

TEST_CASE("app: fixed steps follow real time, at most five in a frame, also at time scale 0") {
	Headless engine;
	engine.Object("a").Add<Recorder>();
	// This frame uses up OnStart, so that later frames note nothing but steps and one OnFrame.
	engine.Frames(1, 0);
	const auto steps = [&](float dt) {
		TakeCalls();
		engine.Frames(1, dt);
		// Every note ends in a space, so the spaces count the callbacks. One of them is OnFrame,
		// the rest are fixed steps.
		return static_cast<int>(std::count(calls.begin(), calls.end(), ' ')) - 1;
	};
	// A step is due for every 0.02 seconds, and what is left over is carried on: 0.019 gives none,
	// and 0.001 more completes one. Of 3.015 seconds five steps run and the other whole ones are
	// dropped, but the remaining 0.015 stays, so 0.005 is enough for the next.
	CHECK(steps(0.02f) == 1);
	CHECK(steps(0.019f) == 0);
	CHECK(steps(0.001f) == 1);
	CHECK(steps(3.015f) == 5);
	CHECK(steps(0.005f) == 1);
	Clock::SetScale(0);
	const double fixedTime = Clock::FixedTime();
	// At scale 0 the steps still run, two for 0.04 seconds. Scaled fixed time stands still while
	// unscaled fixed time goes on.
	CHECK(steps(0.04f) == 2);
	CHECK(Clock::Delta() == 0);
	CHECK(Clock::FixedTime() == fixedTime);
	CHECK(Clock::FixedUnscaledTime() == doctest::Approx(fixedTime + 0.04));
}

TEST_CASE("app: quitting raises onQuit once, and listeners go with the run they came in") {
	int quits = 0;
	{
		Headless engine;
		App::onQuit.Add([&] { quits++; });
		App::Quit(3);
		engine.Frames(2);
		CHECK(quits == 1);
	}
	CHECK(quits == 1);
	CHECK(App::onQuit.IsEmpty());
	// A new run after a quit must be able to start and pass a frame, untouched by the earlier
	// request.
	Headless again;
	again.Frames(1);
}
