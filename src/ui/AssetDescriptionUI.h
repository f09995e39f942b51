#pragma once

#include "engine/scene/Component.h"
#include "foundation/Types.h"

#include <string>

namespace engine {
class UiRect;
}

namespace tolvaren {

class AssetContent;
class ImageUI;
class TextRendererUI;
struct CallerWorld;
struct ItemInfo;

// A panel with a name and a description, as large as its texts need.
class AssetDescriptionUI : public engine::Component {
public:
	ImageUI *backgroundImage = nullptr;
	TextRendererUI *displayName = nullptr;
	TextRendererUI *displayDescription = nullptr;

	// Assumed widths of a letter. Lines of the description wrap at the maximum width, or at the width of a longer name.
	float displayNameHorizontalScaleMultiplier = 4.2f;
	float displayDescriptionHorizontalScaleMultiplier = 3.75f;
	float widthOverflowMax = 140;

	void Set(const AssetContent &content);
	void Set(const ItemInfo &info, const CallerWorld &caller); // the texts may depend on the stats of `caller`
	void Set(const std::string &name, const std::string &description);

	engine::UiRect &Rect() const;
	// Moves the panel's middle to a pixel, plus an offset in panel sizes: with (0.5, -0.5) the panel's upper left
	// corner lies on that pixel. Keeps the panel inside the window.
	void MoveTo(Vector2 screen, Vector2 ownSizes);

private:
	void UpdateBorders();
};

} // namespace tolvaren
