/*
 * Builds a meadow ringed by a stone wall, where twelve figures wander and one obeys the input
 * axes, below a canvas with a button, a slider and a text field. Player or Wanderer writes the
 * `heading` of the Walker on the same object, and Walker turns it into the velocity of the Body
 * and a picture in Tiles. They look each other up on their object, so both need one that
 * BuildWalker has prepared. The widgets act on the scene through callbacks, which add a wanderer,
 * set the pace that all wanderers share, or change the text above the player.
 */
#include "dev/Demo.h"

#include "engine/Clock.h"
#include "engine/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/TextMesh.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/AudioSource.h"
#include "engine/system/Input.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/UiRect.h"

#include <array>
#include <random>

namespace engine {

namespace {

// Separate layers for figures and borders, so that BuildDemo can name the one pair that collides.
constexpr int walkerLayer = 1;
constexpr int wallLayer = 2;
// The grass within the walls.
constexpr int left = -11, right = 11, bottom = -3, top = 5;
// 0.375 tile. The front hangs this far over the top row of grass, and BuildMeadow lowers the upper
// border by the same amount.
constexpr float frontHeight = 6 / 16.f; // of the visible front of the upper wall

// The seed is constant, so each start of the program draws the same sequence. Grass, wanderers and
// their turns share it: one more draw anywhere shifts all that follow.
std::minstd_rand dice{7};

// Needs low <= high. The distribution is made anew for each call, so nothing but `dice` carries
// state from draw to draw.
float RollBetween(float low, float high) {
	return std::uniform_real_distribution<float>(low, high)(dice);
}

// What stands further down on the screen is nearer.
float DepthAt(float y) {
	// The wall rows from -8 to 10 get depths from 9.2 to 11, so they stay in front of the grass at
	// 20.
	return 10 + y * 0.1f;
}

// Cells of 16 pixels from one texture, each shown one tile large.
class Tiles : public MeshRenderer {
public:
	// Comes before Put, which takes the number of columns and rows from the texture. The base
	// class gets plain pointers to members of this object, which therefore has to stay where it is
	// in memory.
	void Open(const std::string &path) {
		_texture = Resources::LoadTexture(path, Filter::Point);
		_material = std::make_unique<Material>(Shader::Find("Tolvaren/unlit_cutout"), _texture);
		material = _material.get();
		mesh = &_tiles;
	}
	// Cells are numbered row by row from the top left.
	void Put(int cell, Vector3 at, bool mirrored = false) {
		// In a texture of 64 by 32 pixels, cell 5 lies in column 1 of the second row: u = 0.25 and
		// v = 1 - 2 * 0.5 = 0, as v counts from the bottom. A loaded texture must be at least 16
		// pixels wide, because the cell number is divided by the number of columns.
		const int columns = _texture ? _texture->width / 16 : 1, rows = _texture ? _texture->height / 16 : 1;
		const float width = 1.f / static_cast<float>(columns), height = 1.f / static_cast<float>(rows);
		const float u = static_cast<float>(cell % columns) * width;
		const float v = 1 - static_cast<float>(cell / columns + 1) * height;
		// Swapping the two u values mirrors the picture while the corners, and so the winding of
		// the triangles, stay the same.
		const float first = mirrored ? u + width : u, second = mirrored ? u : u + width;
		// Indices have 16 bits, so at most 16384 tiles of four corners fit between two calls of
		// Finish.
		const auto corner = static_cast<std::uint16_t>(_vertices.size());
		_vertices.push_back({at + Vector3{-0.5f, -0.5f}, white, {first, v}});
		_vertices.push_back({at + Vector3{-0.5f, 0.5f}, white, {first, v + height}});
		_vertices.push_back({at + Vector3{0.5f, 0.5f}, white, {second, v + height}});
		_vertices.push_back({at + Vector3{0.5f, -0.5f}, white, {second, v}});
		// Two triangles that share the diagonal from the lower left to the upper right corner.
		for (const int index : {0, 1, 2, 0, 2, 3})
			_indices.push_back(static_cast<std::uint16_t>(corner + index));
	}
	// Shows what was put since the last call.
	void Finish() {
		_tiles.SetVertices(_vertices.data(), static_cast<int>(_vertices.size()));
		_tiles.SetIndices(_indices.data(), static_cast<int>(_indices.size()));
		// Without this, a walker would keep its tiles of earlier frames. The vectors keep their
		// capacity, so putting one tile per frame soon needs no new memory.
		_vertices.clear();
		_indices.clear();
	}

private:
	Texture *_texture = nullptr;
	std::unique_ptr<Material> _material;
	Mesh _tiles;
	std::vector<Vertex> _vertices;
	std::vector<std::uint16_t> _indices;
};

// A character on foot. Its sheet begins with one cell of standing and four of walking, all facing right.
class Walker : public Component {
public:
	Vector2 heading; // tiles per second

	void OnFixedStep() override { Object().Require<Body>().SetVelocity(heading); }
	void OnFrame() override {
		// Standing still or walking straight up or down keeps the side last faced.
		if (heading.x != 0)
			_looksLeft = heading.x < 0;
		// Advances four cells per tile of heading, one round of the walk. At 6.5 steps the cell is
		// 1 + 6 % 4 = 3. The heading counts, not the movement achieved, so the legs also move
		// against a wall.
		_steps += heading.Length() * Clock::Delta() * 4;
		const int cell = heading == Vector2{} ? 0 : 1 + static_cast<int>(_steps) % 4;
		Tiles &picture = Object().Require<Tiles>();
		// The depth changes with the height on the screen, which is why the single tile is built
		// again in each frame.
		picture.Put(cell, {0, 0, DepthAt(Object().Position().y)}, _looksLeft);
		picture.Finish();
	}

private:
	float _steps = 0;
	bool _looksLeft = false;
};

class Player : public Component {
public:
	void OnFrame() override {
		const Vector2 direction{Input::Axis("Horizontal"), Input::Axis("Vertical")};
		// Normalized, so that (1, 1) gives 4 tiles per second instead of 5.66. A half-pushed axis
		// gives the full speed too.
		Object().Require<Walker>().heading = direction.Normalized() * 4;
	}
};

// Turns after each bump.
class Wanderer : public Component {
public:
	// In tiles per second. Shared by all wanderers and read in each frame, so a move of the slider
	// also reaches those already walking.
	static inline float pace = 1.5f;

	void OnFrame() override { Object().Require<Walker>().heading = Rotate({pace, 0}, _direction); }
	void OnContactBegin(const Contact &) override {
		// Half a turn, give or take 60 degrees, leads away from the wall.
		_direction += RollBetween(120, 240);
		Object().Require<AudioSource>().Play();
	}

private:
	// Drawn when the component is created, so each wanderer sets out in its own direction.
	float _direction = RollBetween(0, 360);
};

void BuildWalker(SceneObject &object, const std::string &sheet) {
	object.SetLayer(walkerLayer);
	object.Add<Tiles>().Open(sheet);
	object.Add<Body>().SetFreezeRotation(true);
	BoxCollider &feet = object.Add<BoxCollider>();
	// With the offset, the box spans from 0.5 to 0.1 below the centre: its lower side is that of
	// the picture, and the head may overlap what stands behind.
	feet.SetSize({0.6f, 0.4f});
	feet.SetOffset({0, -0.3f});
	object.Add<Walker>();
}

void BuildWanderer(SceneObject &object) {
	constexpr std::array sheets{"Entities/s_female_elf_entity", "Entities/s_male_elf_entity",
		"PlayerCharacterTypes/s_gaiani_player_character_type", "PlayerCharacterTypes/s_skyzar_player_character_type"};
	BuildWalker(object, std::string("Content/") + sheets[dice() % sheets.size()]);
	// Lies within the borders: at x = 11 the feet reach 11.3, and the border begins at 11.5.
	// Braces evaluate from left to right, so x is drawn before y.
	object.SetPosition({RollBetween(left, right), RollBetween(bottom, top - 1)});
	AudioSource &bump = object.Add<AudioSource>();
	bump.clip = Resources::LoadClip("Audio/Sounds/aud_rock_step_0");
	bump.pitch = RollBetween(0.8f, 1.2f);
	bump.spatialBlend = 1;
	object.Add<Wanderer>();
}

void BuildMeadow(SceneObject &root) {
	Tiles &grass = root.AddChild("grass").Add<Tiles>();
	grass.Open("Content/Tile/Floors/s_grass_floor");
	for (int y = bottom; y <= top; y++)
		for (int x = left; x <= right; x++)
			grass.Put(52 + static_cast<int>(dice() % 4), {static_cast<float>(x), static_cast<float>(y), 20});
	grass.Finish();

	// The wall fills the rest of the view, in windows up to four times as wide as high. Around the meadow, each side
	// and corner has its own cell of the picture, listed here from the top left; cell 13 has no edge.
	constexpr int cells[3][3] = {{10, 21, 11}, {14, 13, 12}, {18, 5, 19}};
	Tiles &wall = root.AddChild("wall").Add<Tiles>();
	wall.Open("Content/Tile/Blocks/s_stone_block");
	for (int y = bottom - 5; y <= top + 5; y++)
		for (int x = left - 16; x <= right + 16; x++) {
			// The edge is the ring one tile wide around the grass. At (-12, 6) column and row are
			// 0, which gives cell 10; (0, 6) gives 21; (-20, 2) lies outside of the ring and gets
			// 13.
			const bool isAtEdge = x >= left - 1 && x <= right + 1 && y >= bottom - 1 && y <= top + 1;
			const int column = x < left ? 0 : x > right ? 2 : 1, row = y > top ? 0 : y < bottom ? 2 : 1;
			const Vector3 place{static_cast<float>(x), static_cast<float>(y), DepthAt(static_cast<float>(y))};
			if (column == 1 && row == 1)
				continue;
			wall.Put(isAtEdge ? cells[row][column] : 13, place);
			// The front is 0.05 deeper than the wall tile, which thus covers the part where they
			// overlap. Walkers at the wall are nearer than both.
			if (y == top + 1 && column == 1)
				wall.Put(50, place + Vector3{0, -frontHeight, 0.05f});
		}
	wall.Finish();

	// The free field is 23 by 8.625 tiles around (0, 0.8125), so it reaches from -3.5 up to 5.125,
	// where the front of the wall ends.
	const Vector2 middle{(left + right) / 2.f, (bottom + top - frontHeight) / 2.f};
	const Vector2 size{right - left + 1, top - bottom + 1 - frontHeight};
	// Each border is as large as the field and moved by its full size, so it touches the field
	// from outside: the right one spans x from 11.5 to 34.5.
	for (const Vector2 side : {Vector2{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
		SceneObject &border = root.AddChild("border");
		border.SetLayer(wallLayer);
		border.SetPosition(middle + Scale(side, size));
		border.Add<BoxCollider>().SetSize(size);
	}
}

// `place` is the offset of the widget's centre from its parent's.
SceneObject &AddWidget(SceneObject &parent, const std::string &name, Vector2 place, Vector2 size) {
	SceneObject &object = parent.AddChild(name);
	UiRect &rect = object.Add<UiRect>();
	rect.SetSize(size);
	rect.SetAnchoredPosition(place);
	return object;
}

SceneObject &AddPlate(SceneObject &parent, const std::string &name, Vector2 place, Vector2 size, const char *picture) {
	SceneObject &object = AddWidget(parent, name, place, size);
	SpriteImage &image = object.Add<SpriteImage>();
	image.texture = Resources::LoadTexture(picture, Filter::Point);
	image.border = 5;
	return object;
}

Text &AddText(SceneObject &parent, const std::string &name, const std::string &words) {
	SceneObject &object = parent.AddChild(name);
	object.Add<UiRect>().Stretch(4);
	Text &text = object.Add<Text>();
	text.text = words;
	text.alignX = text.alignY = 0;
	// The text lies over its parent and would otherwise take the clicks meant for the Button or
	// InputField there.
	text.takesHits = false;
	return text;
}

// Needs an AudioSource on the same object; its sound starts before the callbacks run.
class Button : public Component, public IPointerClick {
public:
	Event<> onClick;

	void OnPointerClick(PointerData &) override {
		Object().Require<AudioSource>().Play();
		onClick.Raise();
	}
};

// The callback of the text field keeps a reference to `speech`, which must live as long as the
// field.
void BuildInterface(SceneObject &canvas, TextMesh &speech) {
	Text::defaultFont = Resources::LoadFont("Fonts/f_interface");
	canvas.Add<Canvas>();
	// Scaled by 5, this covers 1920 by 1080. Places count from the centre, so the widgets at -90
	// are near the lower edge at -108.
	SceneObject &root = AddWidget(canvas, "root", {}, {384, 216});
	root.SetLocalScale({5, 5, 1}); // a unit is a pixel of the pictures

	SceneObject &button = AddPlate(root, "more", {-100, -90}, {70, 20}, "UI/s_button_green");
	AddText(button, "caption", "One more");
	button.Add<AudioSource>().clip = Resources::LoadClip("Audio/Sounds/aud_ui_click_0");
	button.Add<Button>().onClick.Add([] { Scenes::Instantiate({"", BuildWanderer}); });

	SceneObject &bar = AddPlate(root, "pace", {0, -90}, {100, 12}, "UI/s_panel");
	Slider &slider = bar.Add<Slider>();
	slider.handle = &AddPlate(bar, "handle", {}, {12, 18}, "UI/s_button_yellow").Require<UiRect>();
	slider.max = 8;
	// Set before the callback is added, so that only later changes write to the pace.
	slider.SetValue(Wanderer::pace);
	slider.onChanged.Add([](float value) { Wanderer::pace = value; });

	SceneObject &field = AddPlate(root, "words", {100, -90}, {70, 20}, "UI/s_panel");
	InputField &input = field.Add<InputField>();
	input.view = &AddText(field, "view", "");
	input.placeholder = &AddText(field, "placeholder", "Say something");
	input.placeholder->color.a = 0.5f;
	input.onChanged.Add([&speech](const std::string &words) { speech.text = words; });
}

} // namespace

void BuildDemo(SceneObject &root) {
	Physics::LetCollide(walkerLayer, wallLayer); // walkers pass through each other
	SceneObject &camera = root.AddChild("camera");
	camera.SetPosition({0, 0, -10});
	camera.Add<Camera>();
	BuildMeadow(root);
	for (int i = 0; i < 12; i++)
		BuildWanderer(root.AddChild("wanderer"));

	SceneObject &player = root.AddChild("player");
	BuildWalker(player, "Content/PlayerCharacterTypes/s_crimza_player_character_type");
	player.Add<Player>();
	SceneObject &speech = player.AddChild("speech");
	// As a child it moves along with the player. Its z lies below the depths of wall and walkers,
	// which keeps the words in front.
	speech.SetLocalPosition({0, 0.8f, -5});
	speech.SetLocalScale({0.4f, 0.4f, 1});
	speech.Add<TextMesh>().text = "Lead me with the arrows";

	BuildInterface(root.AddChild("interface"), speech.Require<TextMesh>());
}

} // namespace engine
