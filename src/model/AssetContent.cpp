/*
 * Supplies the default display description: a single item with the translated text.
 */
#include "model/AssetContent.h"

namespace tolvaren {

std::vector<DescriptionItem> AssetContent::GetDisplayDescription() const {
	return {{"description", description.GetTranslation()}};
}

} // namespace tolvaren
