/*
 * Shows an effect as an icon with a dial and passes presses on to listeners, together with the
 * display that was hit. The template below sets effectImage, which OnCreate needs to install the
 * fill material that UpdateDisplay writes to.
 */
#include "ui/hud/EffectDisplayUI.h"

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/UiRect.h"
#include "model/actors/Effect.h"
#include "ui/ImageUI.h"
#include "ui/WidgetPart.h"
#include "ui/Widgets.h"

#include <cmath>

namespace tolvaren {

void EffectDisplayUI::OnCreate() {
	RequirePart(effectImage, *this).UseFill("Interface/radial_fill");
}

void EffectDisplayUI::UpdateDisplay(const Effect &effect) {
	engine::Material &material = effectImage->OwnMaterial();
	// An effect without a texture leaves the old picture in place.
	if (effect.displayTexture && effect.displayTexture != effectImage->texture) {
		effectImage->Set(effect.displayTexture);
		material.SetFloat("_TextureCellSize", static_cast<float>(effect.displayTexture->width));
		material.SetFloat("_TextureID", 0);
	}
	effectId = effect.id;
	// Such an effect gets a full dial, which also avoids a division by 0. Otherwise 3 of 12
	// seconds left give 0.25.
	const bool isPermanent = std::isinf(effect.duration) || effect.startDuration <= 0;
	material.SetFloat("_Fill", isPermanent ? 1 : effect.duration / effect.startDuration);
}

void EffectDisplayUI::OnPointerDown(engine::PointerData &pointer) {
	onPointerDownEffect.Raise(*this, pointer);
}

namespace {

const SceneTemplate effectDisplay("UI/Combat/Prefabs/go_effect_display_ui", [](engine::SceneObject &root) {
	root.Add<engine::UiRect>().SetSize({18, 18});
	EffectDisplayUI &display = root.Add<EffectDisplayUI>();
	display.effectImage = &AddImage(root, "effect", {""}, {{16, 16}});
	display.effectImage->takesHits = true;
});

} // namespace

} // namespace tolvaren
