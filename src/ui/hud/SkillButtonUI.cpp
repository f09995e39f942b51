/*
 * Draws a skill's icon under a radial fill; Setup must run first, because it installs the material
 * that SetRadial writes to.
 */
#include "ui/hud/SkillButtonUI.h"

#include "engine/draw/Material.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

void SkillButtonUI::Setup() {
	skillImageItem->UseFill("Interface/radial_fill").SetFloat("_TextureCellSize", 16);
}

void SkillButtonUI::SetGraphics(const BatchTextureAtlas *texture, int textureIndex) {
	skillImageItem->Set(texture, textureIndex);
}

// The material keeps a cell index of its own, so `textureId` must match the index given to
// SetGraphics.
void SkillButtonUI::SetRadial(float value, int textureId) {
	engine::Material &skill = skillImageItem->OwnMaterial();
	skill.SetFloat("_Fill", value);
	skill.SetFloat("_TextureID", static_cast<float>(textureId));
}

namespace {

const SceneTemplate skillButton("UI/Inventory/Character/Prefabs/go_skill_button_ui", [](engine::SceneObject &root) {
	// Comes first, because the icon and the text become children of its buttonImage.
	SkillButtonUI &button = MakeButton<SkillButtonUI>(root);
	button.skillImageItem = &AddImage(button.buttonImage->Object(), "skill", {""}, {{16, 16}});
	button.lockText = &AddText(button.buttonImage->Object(), "lock", "", {{0, 8}, {0, 1}, atBottom});
});

} // namespace

} // namespace tolvaren
