/*
 * Keeps the builders of scenes and templates by name, and replaces the active scene. Load only
 * notes a request; ChangeScene later takes it, clears the old scene, runs the builder and then
 * lets SceneTree create the components. Instantiate builds a template within the live scene in the
 * same way: first the builder, then Create. Other calls mostly pass on to SceneTree.
 */
#include "engine/scene/Scenes.h"

#include "engine/App.h"
#include "engine/Frame.h"
#include "engine/Resources.h"
#include "engine/scene/SceneTree.h"

#include <map>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

struct SceneRegistry {
	std::map<std::string, std::function<void(SceneObject &)>> scenes;
	std::string first;
	// LoadTemplate hands out pointers into this map; they stay valid because nothing is erased and
	// a map doesn't move its entries.
	std::map<std::string, Template> templates;
	std::string active;
	// Empty when no change is due, which works because Register refuses an empty name.
	std::string requested;
};

SceneRegistry &Registry() {
	static SceneRegistry &registry = *new SceneRegistry;
	return registry;
}

} // namespace

void Scenes::Register(std::string name, std::function<void(SceneObject &)> build) {
	if (name.empty())
		throw std::invalid_argument("a scene needs a name");
	if (Registry().scenes.empty())
		Registry().first = name;
	Registry().scenes[std::move(name)] = std::move(build);
}

// A second call before the change replaces the first. Naming the active scene builds it anew.
void Scenes::Load(const std::string &name) {
	if (!Registry().scenes.contains(name))
		throw std::runtime_error("scene not found: " + name);
	Registry().requested = name;
}

std::string Scenes::FirstName() {
	return Registry().first;
}

std::string Scenes::ActiveName() {
	return Registry().active;
}

SceneObject &Scenes::AddObject(std::string name) {
	return SceneTree::Root().AddChild(std::move(name));
}

SceneObject *Scenes::Find(const std::string &name) {
	SceneObject *found = nullptr;
	ForEachObject([&](SceneObject &object) {
		if (object.name == name)
			found = &object;
		return found != nullptr;
	});
	return found;
}

SceneObject &Scenes::Require(const std::string &name) {
	if (SceneObject *object = Find(name))
		return *object;
	throw std::runtime_error("scene object not found: " + name);
}

void Scenes::RegisterTemplate(Template entry) {
	std::string path = entry.path;
	Registry().templates.insert_or_assign(std::move(path), std::move(entry));
}

const Template *Scenes::LoadTemplate(const std::string &path) {
	const auto entry = Registry().templates.find(path);
	if (entry != Registry().templates.end())
		return &entry->second;
	Resources::ReportMissing(path, "there is no template under this path");
	return nullptr;
}

SceneObject &Scenes::Instantiate(const Template &entry, SceneObject *parent, Vector3 position, float degrees) {
	// The last part of the path becomes the name: "props/crate" gives "crate". Without a slash,
	// rfind returns npos, npos + 1 wraps to 0, and the whole path is used.
	SceneObject &root = (parent ? *parent : SceneTree::Root()).AddChild(entry.path.substr(entry.path.rfind('/') + 1));
	root._built = false;
	try {
		entry.build(root);
	} catch (...) {
		Destroy(root);
		throw;
	}
	// Placed before Create, so that OnCreate already finds the final position and angle.
	if (position != Vector3{})
		root.SetLocalPosition(position);
	if (degrees != 0) {
		root._localRotation = degrees;
		root.TellPhysics();
	}
	SceneTree::Create(root);
	return root;
}

void Scenes::Destroy(SceneObject &object) {
	SceneTree::Destroy(object);
}

void Scenes::KeepAcrossScenes(SceneObject &object) {
	object.SetParent(&SceneTree::KeptRoot());
}

void Scenes::ForEachObject(const std::function<bool(SceneObject &)> &visit) {
	if (!SceneTree::Visit(SceneTree::Root(), visit))
		SceneTree::Visit(SceneTree::KeptRoot(), visit);
}

namespace frame {

void ChangeScene() {
	SceneRegistry &registry = Registry();
	if (registry.requested.empty())
		return;
	// With "menu" active and "level" requested, previous becomes "menu", active "level" and
	// requested empty. Clearing the request before the builder runs lets a Load from there count
	// for the next change.
	const std::string previous = std::exchange(registry.active, std::exchange(registry.requested, {}));
	SceneTree::NewRoot(registry.active);
	// After an error the scene stays empty: half a scene would go on failing in every frame.
	try {
		registry.scenes.at(registry.active)(SceneTree::Root());
	} catch (...) {
		App::ReportException();
		SceneTree::NewRoot(registry.active);
	}
	SceneTree::Create(SceneTree::Root());
	App::Guard([&] { Scenes::onActiveChanged.Raise(previous, registry.active); });
}

void DestroyScenes() {
	// Comes before the clearing, so that OnDestroy still sees the scene's name and a Load made
	// there is dropped.
	SceneTree::DestroyAll();
	Registry().active.clear();
	Registry().requested.clear();
}

void StartComponents() {
	SceneTree::Start();
}

void FixedStepComponents() {
	SceneTree::FixedStep();
}

void FrameComponents() {
	SceneTree::Frame();
}

void ReleaseDestroyed() {
	SceneTree::Release();
}

} // namespace frame

} // namespace engine
