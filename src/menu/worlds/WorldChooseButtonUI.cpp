#include "menu/worlds/WorldChooseButtonUI.h"

#include "foundation/Format.h"
#include "io/WorldFileHeader.h"
#include "menu/MenuParts.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/ScrollRectListenerUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

void WorldChooseButtonUI::Set(const WorldFileHeader &header) {
	ShowTypedText(*nameText, header.name);
	ShowTypedText(*seedText, header.seed);
	ShowTypedText(*sizeText, Format("{0} x {1}", header.width, header.height));
	// So that the way to a repair is found.
	SetPlate(*propertiesButton, header.needFixing ? redButton : plainButton);
}

namespace {

const SceneTemplate worldChooseButton(WorldChooseButtonUI::templatePath, [](engine::SceneObject &root) {
	WorldChooseButtonUI &row = MakeListRow<WorldChooseButtonUI>(root, {240, 20});
	engine::SceneObject &plate = row.buttonImage->Object();
	row.nameText = &AddText(plate, "name", "", {{102, 10}, {7, 0}, atLeft});
	row.seedText = &AddText(plate, "seed", "", {{52, 10}, {114, 0}, atLeft});
	row.sizeText = &AddText(plate, "size", "", {{45, 10}, {-25, 0}, atRight});
	row.nameText->size = row.seedText->size = row.sizeText->size = captionSize;
	row.seedText->color.a = row.sizeText->color.a = 0.5f;
	row.propertiesButton = &AddIconButton(root, "properties", "UI/Menu/s_properties", {{20, 20}, {}, atRight});
	row.propertiesButton->Object().Add<ScrollRectListenerUI>();
});

} // namespace

} // namespace tolvaren
