/*
 * Builds the template of one row in the world list and fills such a row from a world's header. The
 * template function creates the parts and stores them in the row's pointers, and Set later writes
 * through those pointers, so Set needs a row that was made from this template.
 */
#include "menu/worlds/WorldChooseButtonUI.h"

#include "foundation/Format.h"
#include "io/WorldFileHeader.h"
#include "menu/MenuParts.h"
#include "model/TranslationContainer.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/ScrollRectListenerUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

// A row is used again for other worlds, so each part that depends on the header is written on each
// call. The plate too: after a world that needed fixing, the next one gets plainButton back.
void WorldChooseButtonUI::Set(const WorldFileHeader &header) {
	ShowTypedText(*nameText, header.name);
	ShowTypedText(
		*seedText, Format("{0}: {1}", TranslationContainer::GetTranslation("tolvaren:ui.world.seed"), header.seed));
	ShowTypedText(*sizeText, Format("{0} x {1}", header.width, header.height));
	SetPlate(*propertiesButton, header.needFixing ? redButton : plainButton);
}

namespace {

const SceneTemplate worldChooseButton(WorldChooseButtonUI::templatePath, [](engine::SceneObject &root) {
	constexpr float height = WorldChooseButtonUI::height;
	WorldChooseButtonUI &row = MakeListRow<WorldChooseButtonUI>(root, {240, height});
	engine::SceneObject &plate = row.buttonImage->Object();
	row.nameText = &AddText(plate, "name", "", {{158, 10}, {7, 5}, atLeft});
	row.nameText->size = captionSize;
	row.sizeText = &AddText(plate, "size", "", {{52, 8}, {7, -5.5f}, atLeft});
	// The size starts at 7 and is 52 wide, so the seed starts at 59. It ends at 59 + 106 = 165,
	// just like the name with 7 + 158.
	row.seedText = &AddText(plate, "seed", "", {{106, 8}, {59, -5.5f}, atLeft});
	row.seedText->size = row.sizeText->size = 6;
	row.seedText->color.a = row.sizeText->color.a = 0.65f;
	// Only a label: the whole row is the button that plays the world.
	engine::SceneObject &play = AddImage(plate, "play", greenButton, {{44, 20}, {-27, 0}, atRight}).Object();
	AddText(play, "caption", "tolvaren:ui.world.play", {{}, {0, 1}}).size = captionSize;
	row.propertiesButton = &AddIconButton(root, "properties", "UI/Menu/s_properties", {{20, 20}, {-4, 0}, atRight});
	row.propertiesButton->Object().Add<ScrollRectListenerUI>();
});

} // namespace

} // namespace tolvaren
