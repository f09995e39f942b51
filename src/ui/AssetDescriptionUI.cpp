#include "ui/AssetDescriptionUI.h"

#include "content/Item.h"
#include "engine/SceneObject.h"
#include "engine/UiRect.h"
#include "foundation/Utf8.h"
#include "ui/TextRendererUI.h"

#include <algorithm>

namespace tolvaren {

namespace {

// In characters. Every line but the first counts the break before it.
int LongestLine(const std::string &text) {
	int longest = 0;
	for (std::size_t start = 0; start != std::string::npos;) {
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

void AssetDescriptionUI::UpdateBorders() {
	const float nameWidth = displayNameHorizontalScaleMultiplier * static_cast<float>(utf8::Length(displayName->text));
	const float descriptionWidth =
		displayDescriptionHorizontalScaleMultiplier * static_cast<float>(LongestLine(displayDescription->text));
	const float width = std::min(std::max(nameWidth, descriptionWidth), std::max(nameWidth, widthOverflowMax)) + 10;
	Rect().SetSize({width, 20});
	const float textWidth = displayDescription->Object().Require<engine::UiRect>().Width();
	Rect().SetHeight(displayDescription->PreferredHeight(textWidth) + 20);
}

} // namespace tolvaren
