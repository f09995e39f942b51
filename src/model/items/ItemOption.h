#pragma once

#include "model/AssetContent.h"

namespace tolvaren {

class BatchTextureAtlas;

// The modes of an item, such as what a tool does. All items with the same option share the chosen mode, which is not
// saved.
class ItemOption : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.ItemOptions";

	std::int32_t maxOptionValue = 0;                     // number of modes
	const BatchTextureAtlas *uiDisplayTexture = nullptr; // a cell for each mode

	virtual void IncrementOption(std::int32_t incrementValue); // wraps around
	virtual void SetOption(std::int32_t option);               // clamped to the modes
	virtual std::int32_t GetOptionSettings() const { return optionSettingsId; }
	virtual std::int32_t GetDisplayTextureId() const { return optionSettingsId; }
	virtual std::string GetItemOptionDescription(std::int32_t /*settingsId*/) const {
		return description.GetTranslation();
	}

protected:
	std::int32_t optionSettingsId = 0;
};

} // namespace tolvaren
