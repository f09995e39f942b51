/*
 * Takes components through their lives and calls their callbacks in order. Create collects a
 * tree's new components, runs OnCreate on the whole batch, then OnEnable on the visible ones,
 * which queues them for Start; FixedStep and Frame call those that are enabled and started.
 * Destroy hides and unlinks a tree at once, while Release calls OnDestroy later and gives up
 * ownership. The shared lists hold plain pointers, so Release clears destroyed components out of
 * them before it lets the objects go.
 */
#include "engine/scene/SceneTree.h"

#include "engine/App.h"
#include "engine/Frame.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

struct LiveObjects {
	std::shared_ptr<SceneObject> root;
	std::shared_ptr<SceneObject> kept;
	std::vector<std::shared_ptr<SceneObject>> destroyed; // released at the end of the frame
	std::vector<Component *> starting;
	std::vector<Component *> fixedStep;
	std::vector<Component *> frame;
	std::uint32_t lastOrder = 0;
	// New components join the lists with rising numbers, so a sort is due only when kept objects
	// come into play.
	bool reorder = false;
};

// Never destructed: at the program's exit, statics that the objects use may be gone already.
LiveObjects &Live() {
	static LiveObjects &live = *new LiveObjects;
	return live;
}

SceneObject &OrNew(std::shared_ptr<SceneObject> &root, const char *name) {
	if (!root) {
		root = std::make_shared<SceneObject>(name);
		SceneTree::Create(*root);
	}
	return *root;
}

} // namespace

SceneObject &SceneTree::Root() {
	return OrNew(Live().root, "");
}

SceneObject &SceneTree::KeptRoot() {
	return OrNew(Live().kept, "kept");
}

void SceneTree::NewRoot(const std::string &name) {
	Destroy(Root());
	Release();
	Live().root = std::make_shared<SceneObject>(name);
}

void SceneTree::DestroyAll() {
	Destroy(Root());
	Destroy(KeptRoot());
	Release();
	Live() = {};
}

// Parents come before children. The batch is complete before any callback runs, so callbacks can't
// disturb these loops, and the Creating stage keeps a component out of a second batch.
void SceneTree::Collect(SceneObject &object, std::vector<std::shared_ptr<Component>> &batch) {
	object._built = true;
	for (const std::shared_ptr<Component> &component : object._components)
		if (component->_stage == Component::Stage::New) {
			component->_stage = Component::Stage::Creating;
			batch.push_back(component);
		}
	for (const std::shared_ptr<SceneObject> &child : object._children)
		Collect(*child, batch);
}

void SceneTree::CreateBatch(const std::vector<std::shared_ptr<Component>> &batch) {
	LiveObjects &live = Live();
	for (const std::shared_ptr<Component> &component : batch) {
		if (component->IsDestroyed())
			continue;
		// Numbered before OnCreate, so that components made there come later in the order.
		component->_order = ++live.lastOrder;
		if (component->_hasFixedStep)
			live.fixedStep.push_back(component.get());
		if (component->_hasFrame)
			live.frame.push_back(component.get());
		if (!live.reorder && (component->_hasFixedStep || component->_hasFrame))
			live.reorder = IsKept(component->Object());
		App::Guard([&] { component->OnCreate(); });
		// A component that destroyed itself gets no further callback.
		if (!component->IsDestroyed())
			component->_stage = Component::Stage::Created;
	}
	// UpdateEnabled passes over components that are not Ready, so no OnEnable in this batch runs
	// before its last OnCreate.
	for (const std::shared_ptr<Component> &component : batch)
		if (component->_stage == Component::Stage::Created)
			component->_stage = Component::Stage::Ready;
	for (const std::shared_ptr<Component> &component : batch)
		UpdateEnabled(*component);
}

void SceneTree::Create(SceneObject &top) {
	std::vector<std::shared_ptr<Component>> batch;
	Collect(top, batch);
	CreateBatch(batch);
}

void SceneTree::Create(const std::shared_ptr<Component> &component) {
	component->_stage = Component::Stage::Creating;
	CreateBatch({component});
}

void SceneTree::UpdateEnabled(Component &component) {
	const bool enabled = component.Object().ActiveInHierarchy();
	if (component._stage != Component::Stage::Ready || component._enabled == enabled)
		return;
	// Set before the callback, so that a nested call from there sees the new state and doesn't
	// repeat it.
	component._enabled = enabled;
	// Hiding and showing a component again before Start queues it twice; Start skips the second
	// entry.
	if (enabled && !component._started)
		Live().starting.push_back(&component);
	App::Guard([&] { enabled ? component.OnEnable() : component.OnDisable(); });
}

void SceneTree::UpdateEnabled(SceneObject &object) {
	// A callback may show or hide the object again: this call then goes on with the new state.
	for (std::size_t i = 0; i < object._components.size(); i++)
		UpdateEnabled(*object._components[i]);
	if (!object.ActiveInHierarchy())
		frame::EndRoutines(object);
	if (object._children.empty())
		return;
	// The copy keeps the children alive and the loop valid if callbacks add, move or destroy some.
	for (const std::shared_ptr<SceneObject> &child : std::vector(object._children))
		UpdateEnabled(*child);
}

// Marks the whole tree, so that a later Destroy of an object below returns at once and only the
// top is queued.
void SceneTree::MarkDestroyed(SceneObject &object) {
	object._destroyed = object._leaving = true;
	for (const std::shared_ptr<Component> &component : object._components)
		component->_destroyed = true;
	for (const std::shared_ptr<SceneObject> &child : object._children)
		MarkDestroyed(*child);
}

void SceneTree::Destroy(SceneObject &object) {
	// Set before OnDisable runs, so that destroying the object again from there does nothing.
	if (std::exchange(object._leaving, true))
		return;
	object.SetActive(false);
	UpdateEnabled(object);    // SetActive skips this below a parent that is just being hidden
	if (object.IsDestroyed()) // its own OnDisable may have destroyed a parent
		return;
	MarkDestroyed(object);
	// Queued before it leaves its parent, whose pointer may be the last other owner.
	Live().destroyed.push_back(std::static_pointer_cast<SceneObject>(object.shared_from_this()));
	if (SceneObject *parent = std::exchange(object._parent, nullptr))
		std::erase_if(
			parent->_children, [&](const std::shared_ptr<SceneObject> &child) { return child.get() == &object; });
}

void SceneTree::CallOnDestroy(SceneObject &object) {
	for (const std::shared_ptr<Component> &component : object._components)
		if (component->_stage >= Component::Stage::Created)
			App::Guard([&] { component->OnDestroy(); });
	for (const std::shared_ptr<SceneObject> &child : object._children)
		CallOnDestroy(*child);
}

void SceneTree::Release() {
	LiveObjects &live = Live();
	// OnDestroy may destroy more objects; they land in the emptied list and get another round.
	while (!live.destroyed.empty()) {
		const std::vector<std::shared_ptr<SceneObject>> released = std::exchange(live.destroyed, {});
		for (const std::shared_ptr<SceneObject> &object : released)
			CallOnDestroy(*object);
		// The components may be freed at the end of this round, so the plain pointers to them must
		// go first.
		for (std::vector<Component *> *list : {&live.starting, &live.fixedStep, &live.frame})
			std::erase_if(*list, [](const Component *component) { return component->IsDestroyed(); });
	}
}

bool SceneTree::IsKept(const SceneObject &object) {
	const SceneObject *top = &object;
	while (top->Parent())
		top = top->Parent();
	return top == Live().kept.get();
}

void SceneTree::Reorder() {
	Live().reorder = true;
}

// A kept component numbered 7 runs before a scene's numbered 3; within the same group, 3 runs
// before 7.
bool SceneTree::ComesBefore(const Component *a, const Component *b) {
	const bool keptA = IsKept(a->Object()), keptB = IsKept(b->Object());
	return keptA != keptB ? keptA : a->_order < b->_order;
}

void SceneTree::Start() {
	std::vector<Component *> &starting = Live().starting;
	// OnStart may make or show more components, which then start in this same call.
	while (!starting.empty()) {
		std::vector<Component *> batch = std::exchange(starting, {});
		std::sort(batch.begin(), batch.end(), ComesBefore);
		// One hidden since it was queued is dropped here, and queued again when it is next shown.
		for (Component *component : batch)
			if (component->_enabled && !component->_started) {
				component->_started = true;
				App::Guard([&] { component->OnStart(); });
			}
	}
}

// Sorts both lists when due, since they share one flag. Callbacks may append to the list, hence
// the index and the count fixed beforehand. Release must not run meanwhile, as it shortens the
// list.
void SceneTree::Run(std::vector<Component *> &list, void (Component::*callback)()) {
	if (std::exchange(Live().reorder, false)) {
		std::sort(Live().fixedStep.begin(), Live().fixedStep.end(), ComesBefore);
		std::sort(Live().frame.begin(), Live().frame.end(), ComesBefore);
	}
	// Components made meanwhile wait for the next frame.
	for (std::size_t i = 0, count = list.size(); i < count; i++)
		if (Component *component = list[i]; component->_enabled && component->_started)
			App::Guard([&] { (component->*callback)(); });
}

void SceneTree::FixedStep() {
	Run(Live().fixedStep, &Component::OnFixedStep);
}

void SceneTree::Frame() {
	Run(Live().frame, &Component::OnFrame);
}

// Goes depth first, leaving out the object passed in. A true from any level ends the whole walk.
bool SceneTree::Visit(SceneObject &object, const std::function<bool(SceneObject &)> &visit) {
	// A copy, because `visit` may destroy or move children.
	for (const std::shared_ptr<SceneObject> &child : std::vector(object._children))
		if (!child->IsDestroyed() && (visit(*child) || Visit(*child, visit)))
			return true;
	return false;
}

} // namespace engine
