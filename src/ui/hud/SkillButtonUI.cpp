#include "ui/hud/SkillButtonUI.h"

#include "engine/draw/Material.h"
#include "ui/ImageUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

void SkillButtonUI::Setup() {
	engine::Material &button = buttonImage->UseFill("Interface/radial_fill");
	button.SetFloat("_TextureCellSize", 18);
	button.SetFloat("_TextureID", 0);
	engine::Material &skill = skillImageItem->UseFill("Interface/radial_fill");
	skill.SetFloat("_TextureCellSize", 16);
	skill.SetFloat("_TextureID", 0);
}

void SkillButtonUI::SetGraphics(const BatchTextureAtlas *texture, int textureIndex) {
	skillImageItem->Set(texture, textureIndex);
	buttonImage->OwnMaterial().SetFloat("_TextureID", static_cast<float>(textureIndex));
	skillImageItem->OwnMaterial().SetFloat("_TextureID", 0);
}

void SkillButtonUI::SetRadial(float value, int textureId) {
	engine::Material &button = buttonImage->OwnMaterial();
	button.SetFloat("_Fill", 1);
	button.SetFloat("_TextureID", 0);
	engine::Material &skill = skillImageItem->OwnMaterial();
	skill.SetFloat("_Fill", value);
	skill.SetFloat("_TextureID", static_cast<float>(textureId));
}

namespace {

const SceneTemplate skillButton("UI/Inventory/Character/Prefabs/go_skill_button_ui", [](engine::SceneObject &root) {
	SkillButtonUI &button = MakeButton<SkillButtonUI>(root);
	button.skillImageItem = &AddImage(button.buttonImage->Object(), "skill", {""}, {{16, 16}});
});

} // namespace

} // namespace tolvaren
