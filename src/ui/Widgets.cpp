/*
 * Builds the interface's widgets in code: each helper adds objects under a parent, sets the parts
 * that the widget's component needs and returns the component or its object. Nearly all of them go
 * through AddRect, which turns a Place into anchors, pivot, size and offset. Sizes are in units of
 * the scaled area that AddCanvas returns, except in joysticks and pointer inputs, which work in
 * pixels. AddImage and AddText make things that ignore the pointer, and the widgets that need it
 * switch it on afterwards.
 */
#include "ui/Widgets.h"

#include "engine/Resources.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"
#include "model/TranslationContainer.h"
#include "ui/AssetDescriptionUI.h"
#include "ui/BarUI.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/ScrollRectListenerUI.h"
#include "ui/SliderPercentageUI.h"
#include "ui/SliderUI.h"
#include "ui/SwitcherUI.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"
#include "ui/controls/Joystick.h"
#include "ui/controls/PointerInput.h"

#include <algorithm>

namespace tolvaren {

namespace {

constexpr float pixelsPerUnit = 5; // in a window 1080 pixels high

// The side serves as both pivot and anchor, so the offset is counted from the same point of the
// parent and the child. A size of 0 or less fills that axis of the parent and is added to its
// length: -10 in a parent 100 wide gives 90.
engine::UiRect &AddRect(engine::SceneObject &parent, const std::string &name, const Place &place) {
	engine::UiRect &rect = parent.AddChild(name).Add<engine::UiRect>();
	const bool fillsX = place.size.x <= 0, fillsY = place.size.y <= 0;
	rect.SetPivot(place.side);
	rect.SetAnchors(
		{fillsX ? 0 : place.side.x, fillsY ? 0 : place.side.y}, {fillsX ? 1 : place.side.x, fillsY ? 1 : place.side.y});
	// Needs the anchors set above, because a filled axis takes its length from the parent.
	rect.SetSize(
		{fillsX ? rect.Width() + place.size.x : place.size.x, fillsY ? rect.Height() + place.size.y : place.size.y});
	rect.SetAnchoredPosition(place.offset);
	return rect;
}

void ShowPicture(ImageUI &image, const Plate &picture) {
	// An empty path shows no picture. The border is set separately, since ImageUI::Set leaves it
	// alone.
	image.Set(picture.path.empty() ? nullptr
								   : engine::Resources::LoadTexture(std::string(picture.path), engine::Filter::Point));
	image.border = picture.border;
}

// For a picture whose square cells lie in a row.
void ShowFirstCell(ImageUI &image) {
	// A texture 64 wide and 16 high has square cells of 16, so a width of 0.25 shows the first.
	if (image.texture)
		image.uv.width = static_cast<float>(image.texture->height) / static_cast<float>(image.texture->width);
}

// Makes an object without a picture take the pointer's events.
void TakeHits(engine::SceneObject &object) {
	object.Add<engine::Image>();
}

} // namespace

// ---- Groups

engine::SceneObject &AddCanvas(engine::SceneObject &parent, const std::string &name, int order) {
	engine::SceneObject &canvas = parent.AddChild(name);
	canvas.Add<engine::Canvas>().order = order;
	canvas.Add<engine::UiRect>();
	// 384 by 216 units, scaled by 5, make 1920 by 1080. The caller gets this area, not the canvas,
	// and so places its widgets in units.
	engine::SceneObject &area = AddGroup(canvas, "area", {{384, 216}});
	area.SetLocalScale({pixelsPerUnit, pixelsPerUnit, 1});
	return area;
}

ScreenPivotListenerUI &AddCorners(engine::SceneObject &area) {
	ScreenPivotListenerUI &corners = area.Add<ScreenPivotListenerUI>();
	const auto add = [&area](const char *name, Vector2 side) {
		// A size of 0 would make AddRect fill the parent. The corner is therefore made with size
		// 1, which fixes its anchors, and shrunk to a point afterwards.
		engine::UiRect &corner = AddRect(area, name, {{1, 1}, {}, side});
		corner.SetSize({});
		return &corner;
	};
	corners.topLeft = add("top left", atTopLeft);
	corners.topRight = add("top right", atTopRight);
	corners.bottomRight = add("bottom right", atBottomRight);
	corners.bottomLeft = add("bottom left", atBottomLeft);
	return corners;
}

Vector2 WindowSize() {
	// A canvas 1920 wide gives 384.
	return engine::UiNode::OfCanvas().size / pixelsPerUnit;
}

engine::SceneObject &AddGroup(engine::SceneObject &parent, const std::string &name, const Place &place) {
	return AddRect(parent, name, place).Object();
}

engine::SceneObject &AddPanel(engine::SceneObject &parent, const std::string &name, const Place &place) {
	ImageUI &panel = AddImage(parent, name, panelPlate, place);
	// AddImage has switched this off. A panel takes the pointer, so that a touch on it doesn't go
	// to what lies behind.
	panel.takesHits = true;
	return panel.Object();
}

engine::ScrollView &AddScrollView(engine::SceneObject &parent, const std::string &name, const Place &place) {
	engine::SceneObject &object = AddGroup(parent, name, place);
	// Lets a drag start in the gaps between the rows too.
	TakeHits(object);
	engine::ScrollView &view = object.Add<engine::ScrollView>();
	const engine::UiRect &rect = object.Require<engine::UiRect>();
	// Starts as large as the view and hangs from its top. The size is read from the rectangle,
	// because `place` may hold a negative or zero size that means filling.
	view.content = &AddRect(object, "content", {{rect.Width(), rect.Height()}, {}, atTop});
	return view;
}

void AddScrollBar(engine::ScrollView &view) {
	const engine::UiRect &rect = view.Object().Require<engine::UiRect>();
	// The view's right edge plus half the track's width. A view 100 wide with its pivot in the
	// middle gives 51, and the track reaches from 50 to 52.
	const Vector2 beside = rect.LocalPosition() + Vector2{rect.Width() * (1 - rect.Pivot().x) + 1, 0};
	// A sibling of the view, not a child, so it neither scrolls with the content nor lies inside
	// the view.
	engine::UiRect &track = AddRect(*view.Object().Parent(), "scroll bar", {{2, rect.Height()}});
	// The same vertical pivot as the view's, so that equal local heights line the two up.
	track.SetPivot({0.5f, rect.Pivot().y});
	track.SetLocalPosition(beside);
	ImageUI &image = AddImage(track.Object(), "thumb", {"UI/s_bar_fill"}, {{2, 2}, {}, atTop});
	image.uv = {0.5f, 0.5f, 0, 0}; // one plain texel
	image.color = barAmber;
	// Stays hidden until the view first reports a position.
	image.Object().SetActive(false);
	// Holds references to the track, the thumb and the view, so the track must live as long as the
	// view can raise this event.
	view.onMoved.Add([&track, &thumb = image.Object().Require<engine::UiRect>(), &view](Vector2 scrolled) {
		// The thumb is to the track as the track is to the content: a track of 100 and a content
		// of 400 give 25. At a scrolled.y of 0.5 it then lies at -37.5, and at 1 at -75, the
		// bottom.
		const float height = track.Height() * track.Height() / view.content->Height();
		// Content that fits needs no thumb; the small margin absorbs rounding.
		thumb.Object().SetActive(height < track.Height() - 0.01f);
		thumb.SetHeight(height);
		thumb.SetAnchoredPosition({0, (height - track.Height()) * scrolled.y});
	});
}

// ---- Things to see

ImageUI &AddImage(engine::SceneObject &parent, const std::string &name, const Plate &picture, const Place &place) {
	ImageUI &image = AddGroup(parent, name, place).Add<ImageUI>();
	ShowPicture(image, picture);
	// Decoration must not catch a touch meant for the widget around it.
	image.takesHits = false;
	return image;
}

TextRendererUI &AddText(
	engine::SceneObject &parent, const std::string &name, const std::string &text, const Place &place) {
	TextRendererUI &renderer = AddGroup(parent, name, place).Add<TextRendererUI>();
	// Translated once, here. Text assigned to the renderer later doesn't pass through this call.
	renderer.text = TranslationContainer::GetTranslation(text);
	// The text leans to the side it is attached to: 0 gives -1, 0.5 gives 0 and 1 gives 1. Callers
	// that want another alignment set it afterwards.
	renderer.alignX = place.side.x < 0.5f ? -1 : place.side.x > 0.5f ? 1 : 0;
	renderer.alignY = 0;
	renderer.takesHits = false;
	renderer.outline = textOutline;
	return renderer;
}

BarUI &AddBar(engine::SceneObject &parent, const std::string &name, Color color, const Place &place) {
	BarUI &bar = AddGroup(parent, name, place).Add<BarUI>();
	bar.backgroundImage = &AddImage(bar.Object(), "background", {"UI/s_bar_background", 3}, {});
	bar.fillImage = &AddImage(bar.Object(), "fill", {"UI/s_bar_fill", 3}, {});
	bar.fillImage->color = color;
	return bar;
}

PropertyBarUI &AddPropertyBar(
	engine::SceneObject &parent, const std::string &name, const char *logo, Color color, const Place &place) {
	constexpr float logoWidth = 10, textWidth = 30;
	PropertyBarUI &bar = AddGroup(parent, name, place).Add<PropertyBarUI>();
	engine::SceneObject &object = bar.Object();
	bar.logoImage = &AddImage(object, "logo", {logo}, {{8, 8}, {}, atLeft});
	ShowFirstCell(*bar.logoImage);
	const float start = *logo ? logoWidth : 0;
	// With a logo in a bar 100 wide, this is 60 wide and moved by -10, so it reaches from 10 to
	// 70; the last 30 belong to the text.
	bar.barUi = &AddBar(object, "bar", color, {{-start - textWidth, 0}, {(start - textWidth) / 2, 0}});
	bar.propertyText = &AddText(object, "value", "", {{textWidth - 2, 8}, {}, atRight});
	bar.propertyText->alignX = -1;
	bar.propertyText->wrap = false; // large numbers may be wider than the text's rectangle
	return bar;
}

// The margins belong to AssetDescriptionUI::UpdateBorders, which adds 10 to the width and 20 to
// the height; change them together.
void FinishDescription(AssetDescriptionUI &description) {
	engine::SceneObject &object = description.Object();
	description.backgroundImage = &AddImage(object, "background", panelPlate, {});
	description.displayName = &AddText(object, "name", "", {{-10, 7}, {0, -5}, atTop});
	description.displayName->alignX = -1;
	description.displayName->wrap = false;
	// Moved down by 4, the margin of 20 splits into 14 above, where the name takes 5 to 12, and 6
	// below.
	description.displayDescription = &AddText(object, "description", "", {{-10, -20}, {0, -4}});
	description.displayDescription->alignX = -1;
	description.displayDescription->alignY = 1;
}

// ---- Things to use

void FinishButton(ButtonUI &button, const Plate &plate) {
	// The object of a template may have no rectangle yet, while one from AddGroup does.
	if (!engine::UiRect::Of(button.Object()))
		button.Object().Add<engine::UiRect>();
	button.buttonImage = &AddImage(button.Object(), "button", plate, {});
	// The picture fills the button and takes the pointer for it. For the scale below, a width of
	// 18 gives 1.2 and one of 72 gives 1.05, 3.6 units in both cases; narrower buttons stay at
	// 1.2.
	button.buttonImage->takesHits = true;
	// When pressed, a wide button grows by as many units as a slot does.
	button.animPointerDownScaleMultiplier = 1 + 3.6f / std::max(button.Rect().Width(), 18.f);
}

ButtonUI &AddButton(engine::SceneObject &parent, const std::string &name, const std::string &caption,
	const Place &place, const Plate &plate) {
	ButtonUI &button = MakeButton(AddGroup(parent, name, place), plate);
	// Must be the first child of the picture, where CaptionOf and SetPlate look for it. As its
	// child it also pops with it.
	AddText(button.buttonImage->Object(), "caption", caption, {{-6, 0}, {0, 0.5f}});
	// Sets the caption's colours, so it has to follow AddText.
	SetPlate(button, plate);
	return button;
}

TextRendererUI &CaptionOf(ButtonUI &button) {
	// Only for buttons whose picture has a text as its first child, such as those from AddButton.
	return button.buttonImage->Object().Child(0).Require<TextRendererUI>();
}

void SetPlate(ButtonUI &button, const Plate &plate) {
	ShowPicture(*button.buttonImage, plate);
	const engine::SceneObject &image = button.buttonImage->Object();
	// An icon button has an image there instead, so just its plate changes.
	TextRendererUI *caption = image.ChildCount() ? image.Child(0).Get<TextRendererUI>() : nullptr;
	if (!caption)
		return;
	// Dark letters on the yellow plate go without an outline; other plates get white ones with it.
	const bool isDark = plate == yellowButton;
	caption->color = isDark ? Color(0.24f, 0.11f, 0.17f) : engine::white;
	caption->outline = isDark ? engine::clear : textOutline;
}

ExpandedButtonUI &AddIconButton(
	engine::SceneObject &parent, const std::string &name, const char *icon, const Place &place, const Plate &plate) {
	ExpandedButtonUI &button = MakeButton<ExpandedButtonUI>(AddGroup(parent, name, place), plate);
	button.buttonItemImage = &AddImage(button.buttonImage->Object(), "icon", {icon}, {{16, 16}});
	ImageUI &image = *button.buttonItemImage;
	ShowFirstCell(image);
	// One unit for each texel of the cell: a strip 48 by 12 is shown as 12 by 12. Without a
	// texture the 16 by 16 from above stays.
	if (image.texture)
		image.Object().Require<engine::UiRect>().SetSize(Vector2(1, 1) * static_cast<float>(image.texture->height));
	return button;
}

void SetUsable(ButtonUI &button, bool isUsable) {
	button.isInteractable = isUsable;
	// Reuses the group from an earlier call, so switching back and forth adds just one. Its alpha
	// fades the button together with its children.
	engine::CanvasGroup *group = button.Object().Get<engine::CanvasGroup>();
	(group ? *group : button.Object().Add<engine::CanvasGroup>()).alpha = isUsable ? 1 : 0.5f;
}

void AddReach(engine::SceneObject &widget, const Place &place) {
	// An unseen child that may be larger than the widget, as AddJoystick uses it.
	TakeHits(AddGroup(widget, "reach", place));
}

SliderUI &AddSlider(engine::SceneObject &parent, const std::string &name, float min, float max, const Place &place) {
	engine::SceneObject &object = AddGroup(parent, name, place);
	TakeHits(object);
	SliderUI &slider = object.Add<SliderUI>();
	slider.min = min;
	slider.max = max;
	// The range is set first; the slider starts at its lower end.
	slider.SetValue(min);
	AddImage(object, "track", {"UI/s_bar_background", 3}, {{0, 8}});
	ImageUI &fill = AddImage(object, "fill", {"UI/s_bar_fill", 3}, {{0, 8}});
	fill.color = barAmber;
	slider.fill = &fill.Object().Require<engine::UiRect>();
	ImageUI &handle = AddImage(object, "handle", plainButton, {{10, 14}});
	handle.takesHits = true; // at the ends, half of it lies outside the slider
	slider.handle = &handle.Object().Require<engine::UiRect>();
	return slider;
}

SliderPercentageUI &AddPercentage(SliderUI &slider) {
	SliderPercentageUI &percentage = slider.Object().Add<SliderPercentageUI>();
	percentage.slider = &slider;
	// Lies outside the slider, from 6 to 36 units beyond its right end. The handle, 10 wide,
	// reaches 5 beyond it.
	percentage.percentageText = &AddText(slider.Object(), "percentage", "", {{30, 8}, {36, 0}, atRight});
	percentage.percentageText->alignX = -1;
	return percentage;
}

SwitcherUI &AddSwitcher(
	engine::SceneObject &parent, const std::string &name, const std::vector<std::string> &texts, const Place &place) {
	engine::SceneObject &object = AddGroup(parent, name, place);
	SwitcherUI &switcher = object.Add<SwitcherUI>();
	switcher.beforeButton = &AddIconButton(object, "before", "UI/s_arrow_left", {{18, 18}, {}, atLeft});
	switcher.nextButton = &AddIconButton(object, "next", "UI/s_arrow_right", {{18, 18}, {}, atRight});
	// Each arrow takes 18 units, so the value's text, 38 narrower than the switcher, keeps 1 unit
	// of distance on both sides.
	switcher.textRenderer = &AddText(object, "value", "", {{-38, 0}});
	// Three texts give the values 0 to 2. The list needs at least one text, or the switcher has
	// none to show.
	switcher.maxValue = static_cast<int>(texts.size()) - 1;
	for (const std::string &text : texts)
		switcher.textValue.push_back(TranslationContainer::GetTranslation(text));
	return switcher;
}

TextInputField &AddTextField(
	engine::SceneObject &parent, const std::string &name, const std::string &placeholder, const Place &place) {
	engine::SceneObject &object = AddGroup(parent, name, place);
	AddImage(object, "board", board, {});
	TextInputField &field = object.Add<TextInputField>();
	const auto addText = [&object](const char *textName, const std::string &text) {
		// The typed text and the placeholder share one rectangle, so the placeholder stands just
		// where typing begins.
		TextRendererUI &renderer = AddText(object, textName, text, {{-10, 0}, {0, 0.5f}});
		renderer.alignX = -1;
		renderer.wrap = false;
		return &renderer;
	};
	TextRendererUI *view = addText("text", "");
	// Typed marks are shown as letters instead of colouring the text.
	view->marks = false;
	field.view = view;
	field.placeholder = addText("placeholder", placeholder);
	field.placeholder->color.a = 0.5f;
	return field;
}

// Scaled so that WorldControls can take the handle's position as pixels in a window 1080 pixels high.
Joystick &AddJoystick(
	engine::SceneObject &parent, const std::string &name, const std::string &handleName, const Place &place) {
	engine::UiRect &rect = AddRect(parent, name, place);
	// Moving the pivot to the middle would shift the rectangle; this makes up for it. At the lower
	// left with a size of 40 by 40 it is (20, 20).
	const Vector2 toMiddle = Scale(atMiddle - place.side, place.size);
	rect.SetPivot(atMiddle);
	rect.SetAnchoredPosition(place.offset + toMiddle);
	// Five times the size at a fifth of the scale looks the same, but children count in pixels: 40
	// units become 200. The place therefore needs a real size, not one that means filling.
	rect.SetSize(place.size * pixelsPerUnit);
	engine::SceneObject &object = rect.Object();
	object.SetLocalScale({1 / pixelsPerUnit, 1 / pixelsPerUnit, 1});
	Joystick &joystick = object.Add<Joystick>();
	// A ring of 200 pixels gets a reach of 260, 30 more on each side.
	AddReach(object, {rect.Size() * 1.3f});
	AddImage(object, "ring", {"UI/Input/s_joystick_base"}, {});
	joystick.handleImage = &AddImage(object, handleName, {"UI/Input/s_joystick_handle"}, {rect.Size() / 2})
								.Object()
								.Require<engine::UiRect>();
	return joystick;
}

PointerInput &AddPointerInput(engine::SceneObject &canvas, const std::string &name) {
	engine::SceneObject &object = AddGroup(canvas, name, {});
	// Becomes the canvas's first child, so that the widgets after it come before it in taking the
	// pointer.
	object.SetParent(&canvas, 0);
	TakeHits(object);
	PointerInput &pointer = object.Add<PointerInput>();
	// The canvas itself isn't scaled as its area is, so the 16 units are turned into 80 pixels
	// here.
	pointer.pointerImage = &AddImage(object, "pointer", {"UI/Input/s_pointer"}, {Vector2(16, 16) * pixelsPerUnit});
	return pointer;
}

// ---- For templates

void FinishListRow(ButtonUI &row, Vector2 size) {
	engine::SceneObject &object = row.Object();
	// Comes before FinishButton, which works out the pop from the row's width. The row must not
	// have a rectangle yet.
	object.Add<engine::UiRect>().SetSize(size);
	// Without it, a drag that starts on the row would not scroll the list.
	object.Add<ScrollRectListenerUI>();
	FinishButton(row, board);
}

} // namespace tolvaren
