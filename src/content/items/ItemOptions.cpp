/*
 * Registers the option sets an item can offer: one for items without modes, and one for tools,
 * with its own picture and translated descriptions.
 */
#include "model/Assets.h"
#include "model/Content.h"
#include "model/TranslationContainer.h"
#include "model/items/ItemOption.h"
#include "render/PictureAssets.h"

namespace tolvaren {

namespace {

// For items without modes.
class DefaultItemOption : public ItemOption {
public:
	DefaultItemOption() { maxOptionValue = 1; }
};

// A tool is swung, or aimed at one cell.
class ToolItemOption : public ItemOption {
public:
	ToolItemOption() { maxOptionValue = 2; }

	void OnLoadPhaseOne() override {
		uiDisplayTexture =
			&PictureAssets::LoadTextureAtlas("Content/ItemOptions/s_tool_item_option", Assets::pixelScaleSize);
	}
	// The setting becomes part of the translation key: 1 gives
	// "tolvaren:itemOptionSettings#description.tool#1". A new setting therefore needs a
	// translation under its own number.
	std::string GetItemOptionDescription(std::int32_t settingsId) const override {
		return TranslationContainer::GetTranslation(
			Format("tolvaren:itemOptionSettings#description.tool#{0}", settingsId));
	}
};

const Content<DefaultItemOption> defaultItemOption{"DefaultItemOption", 0, "default"};
const Content<ToolItemOption> toolItemOption{"ToolItemOption", 1, "tool"};

} // namespace

} // namespace tolvaren
