#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace tolvaren {

class ImageUI;

// Pictures that are filled from the left, from 0 (empty) to 1 (full).
class FillImageControllerUI : public engine::Component {
public:
	struct FillImageItem {
		ImageUI *image = nullptr;
		int textureId = 0; // the cell to show
		int cellSize = 0;  // in pixels; 0: shows the whole picture
	};
	std::vector<FillImageItem> images;

	float Fill() const { return _fill; }
	void SetFill(float value);
	void SetImageItemSettings(int index, int textureId, int textureCellSize);

	void OnCreate() override;

protected:
	const char *_shader = "Interface/straight_fill";

private:
	float _fill = 1;
};

} // namespace tolvaren
