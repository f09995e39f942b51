/*
 * Queues meshes for cameras and draws them when the camera renders. DrawMesh only notes addresses
 * in `waiting`; a mesh or material destroyed before its camera renders is withdrawn by Forget and
 * not drawn. Once per frame, frame::Render turns the lines into a mesh for the main camera, then
 * lets each active camera that is not on demand collect the world graphics, take its own entries
 * from the queue, record them for Submitted and draw them through Gpu. After that it drops
 * leftovers, swaps the two records and draws the interface.
 */
#include "engine/draw/Renderer.h"

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Gpu.h"
#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Screen.h"
#include "engine/system/Window.h"
#include "engine/widgets/Ui.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <stdexcept>

namespace engine {

namespace {

struct Submission {
	Mesh *mesh;
	const Material *material;
	int layer;
	Camera *camera;
	int order;
};

struct Line {
	Vector3 from;
	Vector3 to;
	Color color;
};

// What Submitted() gives, and the copied meshes in it.
struct Record {
	std::vector<Drawn> drawn;
	std::vector<std::unique_ptr<Mesh>> copies;
};

// Never destroyed, so that they outlive all meshes, materials and components.
auto &waiting = *new std::vector<Submission>;
auto &worldGraphics = *new std::vector<WorldGraphic *>;
auto &thisFrame = *new Record;
auto &lastFrame = *new Record;

std::vector<Line> lines;

// Turns a time of the clock into _Time (see Shader.h). As a float, the clock itself would run in jerks after some days.
float ShaderTime(double seconds) {
	// After 100 seconds this gives about 37.17, because 20 pi is about 62.83. The remainder is
	// taken in double, before precision is lost.
	return static_cast<float>(std::fmod(seconds, 20 * std::numbers::pi));
}

void SubmitWorldGraphics(Camera &camera) {
	// A copy, because drawing may create more graphics.
	for (WorldGraphic *graphic : std::vector<WorldGraphic *>(worldGraphics))
		if (!graphic->IsDestroyed() && graphic->Object().ActiveInHierarchy() && camera.Sees(graphic->Object().Layer()))
			App::Guard([graphic, &camera] { graphic->Draw(camera); });
}

// Removes the camera's entries from the queue and returns them as submitted. Entries of other
// cameras stay, so those of an on-demand camera wait until it renders.
std::vector<Submission> TakeSubmissions(const Camera &camera) {
	std::vector<Submission> taken;
	std::erase_if(waiting, [&camera, &taken](const Submission &submission) {
		if (submission.camera != &camera)
			return false;
		taken.push_back(submission);
		return true;
	});
	return taken;
}

// The condition takes `auto`, because it must fit both Submission and Drawn.
template<class Condition> void ForgetWhere(Condition isGone) {
	std::erase_if(waiting, isGone);
	std::erase_if(thisFrame.drawn, isGone);
	std::erase_if(lastFrame.drawn, isGone);
}

// With `copy`, the record points to a copy of each mesh. The copies are held by pointer, so their
// addresses stay valid while the vector grows.
void Remember(const std::vector<Submission> &submissions, bool copy) {
	for (const Submission &submission : submissions) {
		const Mesh *mesh = submission.mesh;
		if (copy) {
			thisFrame.copies.push_back(std::make_unique<Mesh>());
			thisFrame.copies.back()->CopyFrom(*mesh);
			mesh = thisFrame.copies.back().get();
		}
		thisFrame.drawn.push_back({mesh, submission.material, submission.layer, submission.camera});
	}
}

void DrawPasses(std::vector<Submission> &submissions) {
	for (const Submission &submission : submissions)
		Gpu::DrawMesh(*submission.mesh, *submission.material, Gpu::Opaque);
	// Opaque fragments are sorted out by depth, so order matters only from here on. The sort is
	// stable: orders 5, 0, 0 become 0, 0, 5 with both zeros as submitted.
	std::stable_sort(submissions.begin(), submissions.end(),
		[](const Submission &a, const Submission &b) { return a.order < b.order; });
	for (const Submission &submission : submissions)
		Gpu::DrawMesh(*submission.mesh, *submission.material, Gpu::Translucent);
}

void SubmitLines(Camera &camera) {
	// Static, because the queue keeps the addresses of both after this function returns.
	static Mesh mesh;
	static Material material(Shader::Find("Interface/image"), nullptr);
	if (lines.empty())
		return;
	// Half a pixel in world units. The view is twice orthographicSize high, so with size 5 and
	// 1000 pixels a pixel measures 0.01 and this is 0.005.
	const float halfWidth = camera.orthographicSize / camera.PixelHeight();
	std::vector<Vertex> vertices;
	std::vector<std::uint16_t> indices;
	for (const Line &line : lines) {
		// Each line takes 4 vertices, so 16384 lines fill the mesh, with 65535 as the highest
		// index. Lines beyond that are dropped.
		if (vertices.size() + 4 > 65536)
			break;
		// Half a pixel along the line. It is turned by 90 degrees below to give the line its
		// width.
		const Vector2 along = (line.to - line.from).Plane().Normalized() * halfWidth;
		const Vector3 aside{-along.y, along.x, 0};
		const auto first = static_cast<std::uint16_t>(vertices.size());
		for (const Vector3 corner : {line.from - aside, line.from + aside, line.to + aside, line.to - aside})
			vertices.push_back({corner, line.color, {}});
		for (const int corner : {0, 1, 2, 0, 2, 3})
			indices.push_back(static_cast<std::uint16_t>(first + corner));
	}
	lines.clear();
	mesh.SetVertices(vertices.data(), static_cast<int>(vertices.size()));
	mesh.SetIndices(indices.data(), static_cast<int>(indices.size()));
	// Order 1000 blends the lines over translucent meshes of lower order.
	Renderer::DrawMesh(mesh, material, 0, camera, 1000);
}

} // namespace

void Renderer::DrawMesh(Mesh &mesh, Material &material, int layer, Camera &camera, int order) {
	if (layer < 0 || layer > 31)
		throw std::out_of_range("a layer is a number from 0 to 31, not " + std::to_string(layer));
	waiting.push_back({&mesh, &material, layer, &camera, order});
}

void Renderer::DrawLine(Vector3 from, Vector3 to, Color color) {
	lines.push_back({from, to, color});
}

void Renderer::SetGlobal(const std::string &name, float value) {
	Gpu::SetGlobal(name, value);
}

void Renderer::SetGlobal(const std::string &name, Texture *value) {
	Gpu::SetGlobal(name, value);
}

const std::vector<Drawn> &Renderer::Submitted() {
	return lastFrame.drawn;
}

// Graphics submit first, so that their meshes are in the queue when it is taken. Recording comes
// before the GL check and the layer filter, so Submitted also works without GL and lists meshes on
// layers the camera does not see.
void Renderer::Render(Camera &camera) {
	SubmitWorldGraphics(camera);
	std::vector<Submission> submissions = TakeSubmissions(camera);
	Remember(submissions, camera.onDemand);
	if (!Window::HasGl())
		return;
	std::erase_if(submissions, [&camera](const Submission &submission) { return !camera.Sees(submission.layer); });

	Gpu::BeginTarget(camera.target, camera.background);
	const float halfHeight = camera.orthographicSize;
	// Multiplied before it is divided, to stay in floats: size 5 at 1920 by 1080 gives about 8.89.
	const float halfWidth = halfHeight * camera.PixelWidth() / camera.PixelHeight();
	Gpu::SetView({camera.Object().Position().Plane(), {halfWidth, halfHeight}, ShaderTime(Clock::Time())});
	if (camera.target)
		for (const Submission &submission : submissions)
			Gpu::DrawMesh(*submission.mesh, *submission.material, Gpu::Flat);
	else
		DrawPasses(submissions);
	Gpu::EndTarget(camera.target);
}

void Renderer::Forget(const Camera &camera) {
	std::erase_if(waiting, [&camera](const Submission &submission) { return submission.camera == &camera; });
}

void Renderer::Forget(const Mesh &mesh) {
	ForgetWhere([&mesh](const auto &submitted) { return submitted.mesh == &mesh; });
}

void Renderer::Forget(const Material &material) {
	ForgetWhere([&material](const auto &submitted) { return submitted.material == &material; });
}

void frame::Render() {
	Window::Update();
	Camera *main = Camera::Main();
	if (main)
		SubmitLines(*main);
	// Without a main camera nothing has used up the lines, and they would pile up.
	lines.clear();
	for (Camera *camera : Camera::Active())
		if (!camera->onDemand)
			App::Guard([camera] { Renderer::Render(*camera); });
	// Meshes for a hidden camera are dropped, not shown later.
	std::erase_if(waiting, [](const Submission &submission) { return !submission.camera->onDemand; });
	// What was recorded since the last swap becomes the result of Submitted, and the older record
	// is emptied for reuse.
	std::swap(thisFrame, lastFrame);
	// The pointers go before the copies they point to. The destructor of each copy calls Forget,
	// which then finds this list empty.
	thisFrame.drawn.clear();
	thisFrame.copies.clear();

	if (Window::HasGl()) {
		if (!main)
			Gpu::BeginTarget(nullptr, black);
		Gpu::DrawInterface(BuildUiPicture(), ShaderTime(Clock::UnscaledTime()));
		Window::Present();
	}
}

WorldGraphic::WorldGraphic() {
	worldGraphics.push_back(this);
}

WorldGraphic::~WorldGraphic() {
	std::erase(worldGraphics, this);
}

// Multiplies the scales up to the root: an object scaled by 2 in a parent scaled by 3 gets 6.
Vector3 WorldGraphic::WorldScale() const {
	Vector3 scale{1, 1, 1};
	for (const SceneObject *object = &Object(); object; object = object->Parent()) {
		const Vector3 local = object->LocalScale();
		scale = {scale.x * local.x, scale.y * local.y, scale.z * local.z};
	}
	return scale;
}

// Scales first, then turns, then moves. The turn is in the plane, so z is only scaled and moved.
Vector3 WorldGraphic::ToWorld(Vector3 point) const {
	const Vector3 scale = WorldScale();
	const Vector2 turned = Rotate({point.x * scale.x, point.y * scale.y}, Object().Rotation());
	return Object().Position() + Vector3(turned, point.z * scale.z);
}

void MeshRenderer::Draw(Camera &camera) {
	if (!mesh || !material)
		return;
	std::vector<Vector3> places = mesh->Positions();
	for (Vector3 &place : places)
		place = ToWorld(place);
	// Takes over indices, colours and uvs; the positions are replaced in the next step. `_placed`
	// is a member because a local mesh would withdraw itself from the queue when Draw returns.
	_placed.CopyFrom(*mesh);
	_placed.SetVertices(places.data(), static_cast<int>(places.size()));
	Renderer::DrawMesh(_placed, *material, Object().Layer(), camera);
}

} // namespace engine
