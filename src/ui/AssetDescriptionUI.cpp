/*
 * Shows a name and a description in a panel and fits the panel to them. The overloads of Set turn
 * content or an item into two strings and hand them to the last one, which ends in UpdateBorders.
 * Widths are estimated from letter counts, the height comes from the laid-out text. MoveTo works
 * with the size of that moment, so the texts come first.
 */
#include "ui/AssetDescriptionUI.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Screen.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Utf8.h"
#include "model/items/Item.h"
#include "ui/TextRendererUI.h"

#include <algorithm>

namespace tolvaren {

namespace {

// Removes the marks that colour the text.
std::string WithoutMarks(std::string text) {
	for (const char *mark : {"<color=", "</color"})
		for (std::size_t start = 0; (start = text.find(mark, start)) != std::string::npos;) {
			// The search goes on at the place of the removed mark: "<color=red>Hi</color>" becomes
			// "</color>"-ended "Hi", then "Hi". A mark without '>' ends the work and stays in the
			// text.
			const std::size_t end = text.find('>', start);
			if (end == std::string::npos)
				return text;
			text.erase(start, end + 1 - start);
		}
	return text;
}

// In characters. Each line but the first includes the line break before it.
int LongestLine(const std::string &text) {
	int longest = 0;
	for (std::size_t start = 0; start != std::string::npos;) {
		// "ab\ncde" gives "ab" (2) and "\ncde" (4), so 4. An empty text gives 0.
		const std::size_t end = text.find('\n', start + 1);
		longest = std::max(longest, utf8::Length(std::string_view(text).substr(start, end - start)));
		start = end;
	}
	return longest;
}

} // namespace

void AssetDescriptionUI::Set(const AssetContent &content) {
	Set(content.GetDisplayName(), DescriptionItem::GetDescription(content.GetDisplayDescription()));
}

void AssetDescriptionUI::Set(const ItemInfo &info, const CallerWorld &caller) {
	const Item &item = info.GetItem();
	Set(item.GetDisplayName(info, caller), DescriptionItem::GetDescription(item.GetDisplayDescription(info, caller)));
}

void AssetDescriptionUI::Set(const std::string &name, const std::string &description) {
	displayName->text = name;
	displayDescription->text = description;
	UpdateBorders();
}

engine::UiRect &AssetDescriptionUI::Rect() const {
	return Object().Require<engine::UiRect>();
}

void AssetDescriptionUI::MoveTo(Vector2 screen, Vector2 ownSizes) {
	engine::UiRect &rect = Rect();
	rect.SetScreenPosition(screen);
	rect.SetAnchoredPosition(rect.AnchoredPosition() + Scale(rect.Size(), ownSizes));

	const engine::UiNode panel = engine::UiNode::Of(&Object());
	const Vector2 corner = panel.LowerLeft();
	const auto inside = [](float start, float size, int window) {
		// The inner maximum keeps the upper limit at 0 or more, as clamp requires; a panel larger
		// than the window starts at 0.
		return std::clamp(start, 0.f, std::max(static_cast<float>(window) - size, 0.f));
	};
	const Vector2 moved(inside(corner.x, panel.right.x * panel.size.x, engine::Screen::Width()),
		inside(corner.y, panel.up.y * panel.size.y, engine::Screen::Height()));
	if (!(moved == corner))
		rect.SetScreenPosition(panel.origin + moved - corner);
}

void AssetDescriptionUI::UpdateBorders() {
	const float nameWidth = displayNameHorizontalScaleMultiplier * static_cast<float>(utf8::Length(displayName->text));
	const float descriptionWidth = displayDescriptionHorizontalScaleMultiplier *
		static_cast<float>(LongestLine(WithoutMarks(displayDescription->text)));
	// With 10 letters in the name (42) and 60 in the longest line (225), the width is 140 + 10.
	// The 10 is the margin that FinishDescription leaves beside the texts.
	const float width = std::min(std::max(nameWidth, descriptionWidth), std::max(nameWidth, widthOverflowMax)) + 10;
	Rect().SetSize({width, 20});
	// Read only now, because the description's width follows the panel's; its wrapping decides the
	// height.
	const float textWidth = displayDescription->Object().Require<engine::UiRect>().Width();
	Rect().SetHeight(displayDescription->PreferredHeight(textWidth) + 20);
}

} // namespace tolvaren
