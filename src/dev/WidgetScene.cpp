/*
 * Builds a scene that shows the game's widgets at work over a small meadow, where a hero walks and
 * floating numbers rise at the pointer. BuildWidgetScene first finishes loading the assets, then
 * makes the camera, the canvas, the meadow with its controls, and at last a panel with two pages.
 * WidgetMeadow and WidgetTabs hold plain pointers to the parts they work with; the builders fill
 * these in after adding the component, and they must be set before its first callback runs. The
 * Add functions for single groups place their widgets in a column or list that the caller has
 * made.
 */
#include "dev/WidgetScene.h"

#include "audio/SoundPlayer.h"
#include "engine/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Format.h"
#include "menu/preparation/QuestItemUI.h"
#include "menu/worlds/JoinDiscoveryButtonUI.h"
#include "model/Assets.h"
#include "model/actors/Effect.h"
#include "render/FloatingTextMeshRenderer.h"
#include "render/PictureAssets.h"
#include "render/SpriteBatch.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/MovingAssetDescriptionUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/RadialImageControllerUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/SliderPercentageUI.h"
#include "ui/SliderUI.h"
#include "ui/SwitcherUI.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/controls/Joystick.h"
#include "ui/controls/Keyboard.h"
#include "ui/controls/PointerInput.h"
#include "ui/hud/EffectDisplayUI.h"
#include "ui/hud/SkillButtonUI.h"

#include <array>
#include <limits>
#include <optional>

namespace tolvaren {

namespace {

// Builds the template into a new child that is named after its path. `place` has an effect only if
// the built object has a UiRect; the floating numbers use the default. The template must exist and
// must put a Widget on its topmost object, since both are used without a check.
template<class Widget> Widget &AddFromTemplate(engine::SceneObject &parent, const char *path, Vector2 place = {}) {
	engine::SceneObject &object = parent.AddChild(path);
	engine::Scenes::LoadTemplate(path)->build(object);
	if (engine::UiRect *rect = engine::UiRect::Of(object))
		rect->SetAnchoredPosition(place);
	return object.Require<Widget>();
}

// ---- The world behind the widgets

// A hero walks by stick or keyboard, and hits what the pointer is held on.
class WidgetMeadow : public engine::Component {
public:
	// OnStart and OnFrame use these without checking for null, so BuildWidgetScene sets all of
	// them.
	Joystick *movement = nullptr;
	Joystick *aim = nullptr;
	PointerInput *pointer = nullptr;
	Keyboard *keyboard = nullptr;
	// Used in turn, so at most eight numbers are shown at a time.
	std::array<FloatingTextMeshRenderer *, 8> numbers{};
	SoundPlayer *sounds = nullptr;

	void OnStart() override {
		sounds->Setup();
		_batch.emplace(8, 1000, 0, 8, *engine::Camera::Main(), 0);
		// Gives the hero's place at the time of each call, not the one at the start. It is never
		// empty here.
		pointer->findLocalPlayer = [this] { return std::optional(_hero); };
	}

	void OnFrame() override {
		// Goes first, so that Hit and Draw work with the pointer and the hero as they are in this
		// frame.
		Move();
		Hit();
		for (FloatingTextMeshRenderer *number : numbers) {
			number->TextUpdate(engine::Clock::Delta());
			if (number->IsDead())
				number->Object().SetActive(false);
		}
		Draw();
		sounds->InternalUpdate();
		pointer->UpdateOthers();
	}

private:
	void Move() {
		// The stick has precedence; the keyboard counts only while the stick is at rest.
		Vector2 heading = movement->GetHandleDirectionNormalized();
		if (heading == Vector2())
			heading = keyboard->GetMovementDirectionNormalized();
		_hero += heading * 4 * engine::Clock::Delta();
		// Eight cells per second at 4 tiles per second, so one cell for each half tile. Standing
		// sets it back to 0, by which Draw knows to show the standing cell.
		_steps = heading == Vector2() ? 0 : _steps + 8 * engine::Clock::Delta();
		if (heading.x != 0)
			_looksLeft = heading.x < 0;
		// The aiming stick steers the same pointer as the mouse or finger, so Hit needs only one
		// position for both.
		if (aim->GetHandleMagnitude() > 0)
			pointer->TranslateOnScreen(aim->GetHandlePosition().x, aim->GetHandlePosition().y);
	}

	// Shows floating numbers, every fourth in the colour of healing.
	void Hit() {
		// Counts on below zero while nothing is held, so the first press after a pause hits at
		// once. While held, hits follow every 0.3 seconds or slightly later, and at most one per
		// frame.
		_untilHit -= engine::Clock::Delta();
		if (_untilHit > 0 || (!pointer->IsPressing() && aim->GetHandleMagnitude() == 0))
			return;
		_untilHit = 0.3f;
		_hits++;
		// At the fifth hit: 5 % 4 is 1, so the number is red; 5 % 3 is 2, so it stands 0.4 to the
		// right; the amount is 7 + 25 % 23 = 9. Amounts range from 7 to 29.
		const RGBColor color = _hits % 4 == 0 ? RGBColor{0.15f, 0.85f, 0.05f} : RGBColor::red;
		const float aside = 0.4f * static_cast<float>(_hits % 3) - 0.4f;
		// The ninth hit takes the slot of the first again, 2.4 seconds or more after it.
		numbers[_hits % numbers.size()]->Play(FloatingText::Amount(
			{pointer->GetWorldPointerPosition() + Vector2(aside, 0.3f), 0}, 7 + _hits * 5 % 23, color));
	}

	void Draw() {
		const auto load = [](const char *path, int cell) {
			return &PictureAssets::LoadTextureAtlas(path, cell, PictureAssets::unlitShader);
		};
		_batch->Clear();
		const BatchTextureAtlas *grass = load("Content/Tile/Floors/s_grass_floor", 16);
		// The cell depends on the position alone, so the grass looks the same each time the batch
		// is filled. The sum is never negative, which keeps the remainder within 0 to 3: x = -1, y
		// = 1 gives 1 + 3 - 1 = 3, hence cell 55.
		for (int y = -7; y <= 7; y++)
			for (int x = -16; x <= 16; x++)
				_batch->CenterSet(grass, 52 + (x * x + 3 * y * y + x * y) % 4, static_cast<float>(x),
					static_cast<float>(y), 20, 1, 1);
		// `foot` is the point on which the picture stands.
		const auto stand = [this](const BatchTextureAtlas *atlas, int cell, Vector2 foot, Vector2 size) {
			// The batch wants the centre, half the height above the foot. The depth follows the
			// foot, not the centre, so that tall and short pictures sort rightly: the tree at -5.9
			// has 9.41 and covers the hero at -5 with 9.5.
			_batch->CenterSet(atlas, cell, foot.x, foot.y + size.y / 2, 10 + foot.y * 0.1f, size.x, size.y);
		};
		const BatchTextureAtlas *tree = load("Content/Tile/Objects/s_forest_tree_object", 32);
		// The comparison serves as the cell number: trees on the left show cell 0, those on the
		// right cell 1.
		for (const Vector2 foot : {Vector2(-5.5f, -3.4f), {4, -5.9f}, {6.3f, -3}, {-10, 1}, {10.4f, 2}, {-11, 5}})
			stand(tree, foot.x > 0, foot, {2, 2});
		// A negative width mirrors the picture. While walking, the cells 1 to 4 repeat: 5.3 steps
		// give 1 + 5 % 4 = 2.
		stand(load("Content/PlayerCharacterTypes/s_crimza_player_character_type", 16),
			_steps > 0 ? 1 + static_cast<int>(_steps) % 4 : 0, _hero, {_looksLeft ? -1.f : 1.f, 1});
		_batch->UpdateMeshes();
		_batch->Render();
	}

	std::optional<SpriteBatch> _batch;
	Vector2 _hero{-0.5f, -5};
	float _steps = 0;
	bool _looksLeft = false;
	float _untilHit = 0;
	std::size_t _hits = 0;
};

// ---- The first page: everything that stands by itself

// Presses its button, and never releases it.
class HeldButton : public engine::Component {
public:
	void OnEnable() override { engine::Ui::Press(Object()); }
};

// Rows are 16 high and 18 apart. The three coloured buttons are 26, 28 and 26 wide, which leaves
// gaps of 2 in the column of 84; the four icons of 18 stand 22 apart and end at 84 as well.
void AddButtons(engine::SceneObject &page) {
	AddButton(page, "plain", "tolvaren:ui.menu.single_player", {{84, 16}, {0, 0}, atTop});
	AddButton(page, "held", "tolvaren:ui.menu.multiplayer", {{84, 16}, {0, -18}, atTop}).Object().Add<HeldButton>();
	SetUsable(AddButton(page, "disabled", "tolvaren:ui.menu.preparation", {{84, 16}, {0, -36}, atTop}), false);
	AddButton(page, "green", "tolvaren:ui.popup.yes", {{26, 16}, {0, -54}, atTopLeft}, greenButton);
	AddButton(page, "yellow", "tolvaren:ui.popup.continue", {{28, 16}, {0, -54}, atTop}, yellowButton);
	AddButton(page, "red", "tolvaren:ui.popup.no", {{26, 16}, {0, -54}, atTopRight}, redButton);

	AddIconButton(page, "icon", "UI/Inventory/s_bag", {{18, 18}, {0, -76}, atTopLeft});
	AddIconButton(page, "held icon", "UI/Menu/s_settings", {{18, 18}, {22, -76}, atTopLeft}).Object().Add<HeldButton>();
	SetUsable(AddIconButton(page, "disabled icon", "UI/Menu/s_trash", {{18, 18}, {44, -76}, atTopLeft}), false);
	AddIconButton(page, "chosen icon", "UI/Inventory/s_skill_open", {{18, 18}, {66, -76}, atTopLeft}, yellowButton);
}

// Offsets count down from the top of the column. The volume slider, for example, spans from -9 to
// -21, and the next label begins at -24, so a change in height means moving all rows below.
void AddControls(engine::SceneObject &page) {
	AddText(page, "volume label", "tolvaren:ui.settings.music_volume", {{84, 8}, {0, 0}, atTopLeft});
	SliderUI &volume = AddSlider(page, "volume", 0, 1, {{54, 12}, {0, -9}, atTopLeft});
	volume.SetValue(0.5f);
	AddPercentage(volume);

	AddText(page, "rate label", "tolvaren:ui.settings.light_update_rate", {{84, 8}, {0, -24}, atTopLeft});
	SliderUI &rate = AddSlider(page, "rate", 15, 60, {{54, 12}, {0, -33}, atTopLeft});
	// Set before the value, so that the slider already works in whole steps when it gets its 30.
	rate.wholeNumbers = true;
	rate.SetValue(30);
	AddPercentage(rate);

	AddSwitcher(page, "quality",
		{"tolvaren:ui.settings.light_quality_low", "tolvaren:ui.settings.light_quality_medium",
			"tolvaren:ui.settings.light_quality_high"},
		{{84, 18}, {0, -49}, atTop});
	AddTextField(page, "name", "tolvaren:ui.world.name", {{84, 16}, {0, -70}, atTop});
	AddTextField(page, "seed", "tolvaren:ui.world.seed", {{84, 16}, {0, -88}, atTop}).SetText("Tolvaren");
}

void AddBars(engine::SceneObject &page) {
	// The maximum comes first, so that the value is measured against 100. The calls below show a
	// half, a mostly filled, a full and an empty bar.
	const auto addBar = [&page](const char *name, const char *logo, Color color, int value, float y) {
		PropertyBarUI &bar = AddPropertyBar(page, name, logo, color, {{84, 8}, {0, y}, atTopLeft});
		bar.SetMaxValue(100);
		bar.SetValue(value);
	};
	addBar("health", "UI/Combat/s_heart_logo", barRed, 50, 0);
	addBar("food", "UI/Survival/s_food_logo", barAmber, 75, -11);
	addBar("thirst", "UI/Survival/s_thirst_logo", barBlue, 100, -22);
	addBar("experience", "UI/Experience/s_experience_logo", barGreen, 0, -33);

	FillImageControllerUI &mana = AddGroup(page, "mana", {{48, 8}, {10, -46}, atTopLeft}).Add<FillImageControllerUI>();
	AddImage(mana.Object(), "background", {"UI/s_bar_background", 3}, {});
	// The last number repeats the width of the group, as the 18 in AddDials repeats the size of
	// the button.
	mana.images = {{&AddImage(mana.Object(), "crystal", {"UI/Magic/s_mana_bar"}, {}), 0, 48}};
	mana.SetFill(0.5f);
}

// The dials of buttons fill during the cool-down; those of effects show the time left.
void AddDials(engine::SceneObject &page, MovingAssetDescriptionUI &description) {
	ExpandedButtonUI &dash =
		AddIconButton(page, "dash", "UI/Inventory/s_dash_button_item", {{18, 18}, {0, -76}, atTopLeft});
	dash.buttonItemImage->uv = ImageUI::fullRect; // the whole picture, because the dial chooses the cell
	RadialImageControllerUI &dial = dash.Object().Add<RadialImageControllerUI>();
	// The plate and the picture on it are listed together, so that one SetFill drives both.
	dial.images = {{dash.buttonImage, 0, 18}, {dash.buttonItemImage, 0, 18}};
	dial.SetFill(0.5f);

	SkillButtonUI &skill =
		AddFromTemplate<SkillButtonUI>(page, "UI/Inventory/Character/Prefabs/go_skill_button_ui", {-11, -32});
	skill.Setup();
	skill.SetGraphics(&PictureAssets::LoadTextureAtlas(
						  "Content/PlayerCharacterTypes/Childs/s_skyzar_player_character_type_skill", 16),
		0);
	skill.SetRadial(0.5f, 0);

	// Captures by reference, which is fine as it is only called within this function. The click
	// handler inside outlives it: it copies the pointer `name`, which must point to a literal, and
	// keeps a reference to `description`, which must live as long as the signs.
	const auto addEffect = [&](const char *name, const char *picture, float duration, Vector2 place) {
		EffectDisplayUI &display =
			AddFromTemplate<EffectDisplayUI>(page, "UI/Combat/Prefabs/go_effect_display_ui", place);
		Effect effect;
		effect.displayTexture = &PictureAssets::LoadTexture(picture, engine::Filter::Point);
		// The start value is what the time left is measured against: 5 of 10 is half for the first
		// effect. The second has an infinite duration, for an effect that does not run out.
		effect.startDuration = 10;
		effect.duration = duration;
		display.UpdateDisplay(effect);
		display.onPointerDownEffect.Add([&description, name](EffectDisplayUI &, engine::PointerData &) {
			// The texts are set first, because the description is hidden until Activate.
			description.Set(name, "Stays with the finger that holds the sign.");
			description.Activate(MovingAssetDescriptionUI::newestFinger);
		});
	};
	addEffect("Cursed", "Content/Effects/Display/s_cursed_effect_display", 5, {11, -32});
	addEffect("Wind Vigor", "Content/Effects/Display/s_wind_vigor_effect_display",
		std::numeric_limits<float>::infinity(), {33, -32});
}

// ---- The second page: lists, and texts that explain

void AddHosts(engine::SceneObject &page) {
	engine::UiRect &list = *AddScrollView(page, "hosts", {{112, 0}, {}, atLeft}).content;
	// Set before the loop, which places the rows from the list's height. Places count from the
	// centre: the height is 168, so the first row stands at 84 - 10 = 74 and the last at 74 - 147
	// = -73.
	list.SetHeight(21 * 8);
	for (int i = 0; i < 8; i++) {
		const Vector2 place(0, list.Height() / 2 - 10 - 21 * static_cast<float>(i));
		auto &host =
			AddFromTemplate<JoinDiscoveryButtonUI>(list.Object(), "UI/Menu/Prefabs/go_join_discovery_button_ui", place);
		// The rows take the width of the list instead of the one in their template.
		host.Rect().SetWidth(list.Width());
		host.Set(Format("192.168.0.{0}", 20 + i), 17493);
	}
}

void AddQuests(engine::SceneObject &page) {
	engine::UiRect &list = *AddScrollView(page, "quests", {{144, 50}, {}, atTopRight}).content;
	// The list is 100 high in a view of 50, so half of it has to be scrolled into sight. Rows are
	// 25 apart, from 38 down to -37.
	list.SetHeight(25 * 4);
	for (int i = 0; i < 4; i++) {
		const Vector2 place(0, list.Height() / 2 - 12 - 25 * static_cast<float>(i));
		auto &quest = AddFromTemplate<QuestItemUI>(list.Object(), "UI/Menu/Prefabs/go_quest_item_ui", place);
		quest.Object().SetLocalScale({0.52f, 0.52f, 1});
		quest.titleText->text = "Cut down trees";
		quest.rewardText->text = "15";
		quest.sliderBar->SetMaxValue(20);
		// Gives 20, 15, 10 and 5 of 20, so the first quest is the full one, and it alone is marked
		// as completed.
		quest.sliderBar->SetValue(20 - i * 5);
		quest.SetCompleted(i == 0);
	}
}

// ---- All together

class WidgetTabs : public engine::Component {
public:
	// buttons[i] opens pages[i], so both arrays have to be in the same order.
	std::array<ButtonUI *, 2> buttons{};
	std::array<engine::SceneObject *, 2> pages{};

	void OnCreate() override {
		// Each handler copies its own `i`; a reference would be left dangling after the loop.
		for (std::size_t i = 0; i < pages.size(); i++)
			buttons[i]->onPointerClickAction.Add([this, i](ButtonUI &, engine::PointerData &) { Show(i); });
		// Hides the second page, which is built like the first, and colours the buttons to match.
		Show(0);
	}

private:
	// Goes through all pages, so that just one is active and its button alone is yellow, whatever
	// was shown before.
	void Show(std::size_t index) {
		for (std::size_t i = 0; i < pages.size(); i++) {
			pages[i]->SetActive(i == index);
			SetPlate(*buttons[i], i == index ? yellowButton : plainButton);
		}
	}
};

void AddPages(engine::SceneObject &area, MovingAssetDescriptionUI &moving) {
	// The page is 268 wide in a panel of 280, which leaves a margin of 6 on both sides. Three
	// columns of 84 leave two gaps of 8 between them.
	engine::SceneObject &panel = AddPanel(area, "panel", {{280, 138}, {0, -4}, atTop});
	WidgetTabs &tabs = panel.Add<WidgetTabs>();
	tabs.buttons = {&AddButton(panel, "widgets", "Widgets", {{60, 16}, {-32, -6}, atTop}),
		&AddButton(panel, "lists", "Lists", {{60, 16}, {32, -6}, atTop})};
	// A reference to the pointer, so that the assignment fills the array of the tabs and not a
	// copy.
	for (engine::SceneObject *&page : tabs.pages)
		page = &AddGroup(panel, "page", {{268, 106}, {0, 6}, atBottom});

	AddButtons(AddGroup(*tabs.pages[0], "buttons", {{84, 0}, {}, atLeft}));
	AddControls(AddGroup(*tabs.pages[0], "controls", {{84, 0}}));
	// Bars and dials share this column: the last bar ends at -54 and the dash button begins at
	// -76.
	engine::SceneObject &displays = AddGroup(*tabs.pages[0], "displays", {{84, 0}, {}, atRight});
	AddBars(displays);
	AddDials(displays, moving);

	AddHosts(*tabs.pages[1]);
	AddQuests(*tabs.pages[1]);
	AddDescription(*tabs.pages[1], "description", {{18, 18}, {62, -27}})
		.Set("Golden Helmet", "+4 defense\nKeeps arrows out of your hair");
}

void BuildWidgetScene(engine::SceneObject &root) {
	// Loads step by step until nothing is left to do. The scene waits for it here, because the
	// font and the templates below are used at once.
	while (Assets::LoadAssetManager())
		;
	engine::Text::defaultFont = PictureAssets::defaultFont;
	engine::SceneObject &camera = root.AddChild("camera");
	camera.SetPosition({0, 0, -10});
	camera.Add<engine::Camera>();

	engine::SceneObject &area = AddCanvas(root, "interface");
	WidgetMeadow &meadow = root.AddChild("meadow").Add<WidgetMeadow>();
	// The area needs a parent, as the pointer input is placed beside it.
	meadow.pointer = &AddPointerInput(*area.Parent(), "world");
	const ScreenPivotListenerUI &corners = AddCorners(area);
	meadow.movement = &AddJoystick(
		corners.bottomLeft->Object(), "Movement Joystick", "go_movement_handle_ui", {{64, 64}, {6, 6}, atBottomLeft});
	meadow.aim = &AddJoystick(
		corners.bottomRight->Object(), "Pointer Joystick", "go_pointer_handle_ui", {{64, 64}, {-6, 6}, atBottomRight});
	meadow.sounds = &root.AddChild("sounds").Add<SoundPlayer>();
	meadow.keyboard = &root.AddChild("keyboard").Add<Keyboard>();
	for (FloatingTextMeshRenderer *&number : meadow.numbers)
		number = &AddFromTemplate<FloatingTextMeshRenderer>(root, "UI/Prefabs/go_floating_text");

	// Made before the description but filled after it: AddPages needs `moving`, while the group
	// keeps its earlier place among the children of the area.
	engine::SceneObject &pages = AddGroup(area, "pages", {});
	MovingAssetDescriptionUI &moving = AddDescription<MovingAssetDescriptionUI>(area, "moving description", {{18, 18}});
	// The description opens to the upper left, because the effects are near the right edge.
	moving.movingScalePositionOffsetMultiplier = {-0.6f, 0.6f};
	// Hidden until a press on one of the effect signs activates it.
	moving.Object().SetActive(false);
	AddPages(pages, moving);
}

} // namespace

// Only stores the builder under its name; assets are loaded when the scene is built.
void RegisterWidgetScene() {
	engine::Scenes::Register("widgets", BuildWidgetScene);
}

} // namespace tolvaren
