#pragma once

#include <memory>

namespace engine {
class CanvasGroup;
class SceneObject;
} // namespace engine

namespace tolvaren {

class IBossEntity;
class PropertyBarUI;
class TextRendererUI;
struct HudFrame;

// Name and health of the boss that was updated last. Fades once no boss is left.
class BossBar {
public:
	explicit BossBar(const HudFrame &hud);

	void Update(bool isBagOpen);

private:
	const HudFrame &_hud;
	engine::SceneObject &_parent;
	engine::CanvasGroup &_group;
	PropertyBarUI &_bar;
	TextRendererUI &_name;
	std::shared_ptr<const IBossEntity> _boss; // kept until the bar has faded; the world drops a dead boss at once
	float _hideDelay = 0;
};

} // namespace tolvaren
