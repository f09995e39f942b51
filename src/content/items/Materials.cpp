/*
 * Registers the item of an empty slot and the materials, which need nothing beyond names and a
 * number. The materials share PlainItem, whose loading step fetches a picture for each. The empty
 * slot uses Item directly, so that step does not run for it. One ingot has a class of its own
 * because its picture has to be loaded by an explicit path.
 */
#include "content/items/PlainItem.h"
#include "model/Assets.h"
#include "model/Content.h"
#include "render/PictureAssets.h"

namespace tolvaren {

namespace {

// What an empty slot holds.
const Content<Item> noneItem{"NoneItem", 0, "none"};

// Items without a use of their own. Bones and rockets are also ammunition.
const Content<PlainItem> materials[] = {
	{"WoodItem", 6, "wood"},
	{"RockItem", 7, "rock"},
	{"IronOreItem", 14, "iron_ore"},
	{"IronIngotItem", 15, "iron_ingot"},
	{"GoldOreItem", 16, "gold_ore"},
	{"GoldIngotItem", 17, "gold_ingot"},
	{"CoalOreItem", 19, "coal_ore"},
	{"IceItem", 34, "ice"},
	{"SulfurOreItem", 44, "sulfur_ore"},
	{"SulfurDustItem", 45, "sulfur_dust"},
	{"CobaltOreItem", 46, "cobalt_ore"},
	{"CobaltIngotItem", 47, "cobalt_ingot"},
	{"LeatherClothItem", 66, "leather_cloth"},
	{"BoneItem", 67, "bone"},
	{"BacteriaSampleItem", 68, "bacteria_sample"},
	{"SteelDustItem", 86, "steel_dust"},
	{"IcyEssenceItem", 87, "icy_essence"},
	{"IcySoulItem", 88, "icy_soul"},
	{"LifeFlowerItem", 102, "life_flower"},
	{"SoulFlowerItem", 104, "soul_flower"},
	{"IceCrystalFlowerItem", 106, "ice_crystal_flower"},
	{"CryoRemainsItem", 134, "cryo_remains"},
	{"SolarRingItem", 135, "solar_ring"},
	{"SymbrumGooItem", 136, "symbrum_goo"},
	{"StringItem", 146, "string"},
	{"SkullItem", 147, "skull"},
	{"TrollScrapItem", 148, "troll_scrap"},
	{"ChlorophyteGooItem", 149, "chlorophyte_goo"},
	{"CluelessSoulItem", 150, "clueless_soul"},
	{"MerscaleItem", 151, "merscale"},
	{"ForgottenAshItem", 152, "forgotten_ash"},
	{"PillagedElfRemainsItem", 153, "pillaged_elf_remains"},
	{"SpiderFangItem", 154, "spider_fang"},
	{"HavocmakerRocketItem", 187, "havocmaker_rocket"},
	{"GarudaCoinItem", 205, "garuda_coin"},
};

// The name of its picture lacks the usual "_item".
class StarlementIngotItem : public Item {
public:
	// Replaces PlainItem's way of loading, so LoadPicture is not called. The item keeps a pointer
	// to the returned atlas, which therefore has to outlive the item.
	void OnLoadPhaseOne() override {
		texture = &PictureAssets::LoadTextureAtlas("Content/Items/s_starlement_ingot", Assets::pixelScaleSize);
	}
};

// Stands apart from the table above because an array holds a single type, and this item needs its
// own class.
const Content<StarlementIngotItem> starlementIngot{"StarlementIngotItem", 137, "starlement_ingot"};

} // namespace

} // namespace tolvaren
