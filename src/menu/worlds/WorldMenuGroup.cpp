/*
 * Runs the page on which a world is chosen, created, repaired, migrated or deleted. Build makes
 * the panels once, and Show then switches between them, while ShowList reads the world headers
 * again and reuses the rows it has. Clicks lead through AskToStart or CreateWorldClick to a
 * function of Main, which gets a callback and the shared _loadingString. If that function accepts,
 * the progress panel is shown, and Main::onQuitWorld later brings the list back if the panel is
 * still on display.
 */
#include "menu/worlds/WorldMenuGroup.h"

#include "app/Main.h"
#include "app/worlds/WorldFiles.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Format.h"
#include "menu/DefaultMenuGroup.h"
#include "menu/MenuManager.h"
#include "menu/MenuParts.h"
#include "menu/PopupManager.h"
#include "menu/worlds/HostMenuGroup.h"
#include "menu/worlds/WorldChooseButtonUI.h"
#include "model/Assets.h"
#include "model/TranslationContainer.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"
#include "world/WorldGenerationConfig.h"

namespace tolvaren {

namespace {

// Leaves a gap of 1 between rows: with a height of 28, each row starts 29 below the one before.
constexpr float worldRowHeight = WorldChooseButtonUI::height, worldRowPitch = worldRowHeight + 1;

bool IsChoosingToHost() {
	return MenuManager::SceneType == WorldSceneType::Host;
}

// `world` is only needed during this call, for its name in the question. The answer may come
// later, so onYes has to hold whatever it uses by itself. A no runs nothing.
void AskAbout(const WorldFileHeader &world, const char *question, std::function<void()> onYes, bool isForGood = false) {
	const std::string text = TranslationContainer::GetTranslation(std::string("tolvaren:world_menu_group#") + question);
	PopupManager::CallPopupChoosing(
		[onYes = std::move(onYes)](bool isYes) {
			if (isYes)
				onYes();
		},
		Format(text, Shortened(world.name, 40)), isForGood);
}

// The callback for Main::LoadWorld. Whether to host is decided when loading ends, not at the
// click. A failure needs nothing here, as the onQuitWorld listener returns to the list.
void PlayLoadedWorld(bool succeed) {
	if (succeed && IsChoosingToHost())
		Main::HostOnActiveWorld(HostMenuGroup::instance->Port(), HostMenuGroup::instance->MaxClient());
	else if (succeed)
		Main::SingleplayerOnActiveWorld();
}

// Empty if the settings of the new world are valid.
std::string FindObjection(const WorldGenerationConfig &config) {
	// The name goes first, so a name such as "a.b" gets this text whatever else is wrong with the
	// settings.
	if (Assets::IsIllegalName(config.name))
		return TranslationContainer::GetTranslation("tolvaren:exception.world_menu_group#illegal_character");
	std::string reason;
	WorldFiles::ConfigIsValid(config, reason);
	return reason;
}

} // namespace

void WorldMenuGroup::Build(engine::SceneObject &area) {
	WorldMenuGroup &page = AddGroup(area, "world page", {}).Add<WorldMenuGroup>();
	page.BuildList();
	page.BuildForm();
	page.BuildProperties();
	page._loadingText = &AddProgressPanel(page.Object());
	// AddProgressPanel gives the text, but Show has to switch the whole panel, which is the parent
	// of that text.
	page._loadingGroup = page._loadingText->Object().Parent();
	page._hostSettingsText = &AddText(page.Object(), "host line", "", {{70, 10}, {0, -8}, atTopRight});
	page._hostSettingsText->size = captionSize;
	page._hostSettingsText->color.a = 0.6f;
}

void WorldMenuGroup::BuildList() {
	_chooseGroup = &AddPagePanel(Object(), "world list", "tolvaren:ui.world.title");
	_list = &AddScrollView(*_chooseGroup, "worlds", {{240, 117}, {0, -24}, atTop});
	_emptyText = &AddText(*_chooseGroup, "no worlds", "", {{240, 20}, {0, 8}});
	_emptyText->size = captionSize;
	_newWorldButton = &AddMainButton(*_chooseGroup, "new world", "tolvaren:ui.world.new_world");
	// The form is shown before its field gets the focus, so the focus goes to a field on display.
	_newWorldButton->onPointerClickAction.Add([this](auto &...) {
		Show(*_createGroup);
		_worldNameField->Focus();
	});
}

void WorldMenuGroup::BuildForm() {
	_createGroup = &AddFormPanel(Object(), "world form", "tolvaren:ui.world.new_world", 3);
	_worldNameField =
		&AddFormField(*_createGroup, 0, "world name", "tolvaren:ui.world.name", "tolvaren:ui.world.name_placeholder");
	_worldSeedField =
		&AddFormField(*_createGroup, 1, "world seed", "tolvaren:ui.world.seed", "tolvaren:ui.world.seed_placeholder");
	engine::SceneObject &sizes = AddFormRow(*_createGroup, 2, "tolvaren:ui.world.size");
	_smallWorldButton = &AddPageButton(sizes, "small world", "tolvaren:ui.world.small", {{88, 0}, {}, atLeft});
	_bigWorldButton = &AddPageButton(sizes, "big world", "tolvaren:ui.world.big", {{88, 0}, {}, atRight});
	_smallWorldButton->onPointerDownAction.Add([this](auto &...) { SetWorldSize(WorldSizeType::Small); });
	_bigWorldButton->onPointerDownAction.Add([this](auto &...) { SetWorldSize(WorldSizeType::Big); });
	AddMainButton(*_createGroup, "create world", "tolvaren:ui.world.create")
		.onPointerClickAction.Add([this](auto &...) { CreateWorldClick(); });
}

void WorldMenuGroup::BuildProperties() {
	_propertiesGroup = &AddFormPanel(Object(), "world properties", "tolvaren:ui.world.properties", 3);
	const auto addLine = [this](int row, const char *caption) {
		TextRendererUI &text = AddText(AddFormRow(*_propertiesGroup, row, caption), "value", "", {{}, {}, atLeft});
		text.size = captionSize;
		return &text;
	};
	_namePropertiesText = addLine(0, "tolvaren:ui.world.name");
	_seedPropertiesText = addLine(1, "tolvaren:ui.world.seed");
	_sizePropertiesText = addLine(2, "tolvaren:ui.world.size");

	// Buttons 76 wide with centres 82 apart, at -82, 0 and 82, leave gaps of 6.
	const auto addButton = [this](const char *name, const char *caption, float x, const Plate &plate) {
		return &AddPageButton(*_propertiesGroup, name, caption, {{76, 20}, {x, 10}, atBottom}, plate);
	};
	_fixWorldButton = addButton("repair world", "tolvaren:ui.world.repair", -82, plainButton);
	_fixWorldButton->onPointerClickAction.Add(
		[this](auto &...) { AskToStart(Main::FixWorld, _shownWorld, "fix_world_click"); });
	_migrateWorldButton = addButton("migrate world", "tolvaren:ui.world.migrate", 0, plainButton);
	_migrateWorldButton->onPointerClickAction.Add(
		[this](auto &...) { AskToMigrate(_shownWorld, "migrate_world_click"); });
	addButton("delete world", "tolvaren:ui.world.delete", 82, redButton)->onPointerClickAction.Add([this](auto &...) {
		// Runs only after a yes. The deletion has to come before ShowList, which reads the headers
		// again and would otherwise still list this world.
		const auto trash = [this] {
			WorldFiles::DeleteWorld(_shownWorld.path);
			ShowList();
		};
		AskAbout(_shownWorld, "trash_world_click", trash, true);
	});
}

void WorldMenuGroup::OnCreate() {
	instance = this;
	// Returns to the list after a creation, repair or migration, and when a world could not be loaded or hosted.
	_worldQuit = Main::onQuitWorld.Listen([this] {
		// Asks about the parents as well, unlike BackButtonAction: when the page is hidden, the
		// panel may still have its own flag set, and then there is no list to return to.
		if (_loadingGroup->ActiveInHierarchy())
			ShowList();
	});
	Object().SetActive(false);
}

// Each visit starts afresh, with empty fields, the small size and newly read headers.
void WorldMenuGroup::OnChangeToThis(bool &activateBackButton) {
	activateBackButton = true;
	EmptyFields();
	SetWorldSize(WorldSizeType::Small);
	ShowList();
}

void WorldMenuGroup::BackButtonAction() {
	// Show hides the back button during an action, and this test also stops a back action that
	// comes by another way.
	if (_loadingGroup->ActiveSelf())
		return;
	// The form and the properties lead back to the list; only the list leads out of the page.
	if (!_chooseGroup->ActiveSelf())
		ShowList();
	else if (IsChoosingToHost())
		MenuManager::ChangeGroup(*HostMenuGroup::instance);
	else
		MenuManager::ChangeGroup(*DefaultMenuGroup::instance);
}

void WorldMenuGroup::OnFrame() {
	// Actions get _loadingString but not the text on the screen, so what is written to the string
	// becomes visible through this copy.
	_loadingText->text = _loadingString->Get();
}

// The one place that switches the panels, which is what keeps a single one active. `panel` must be
// one of the four, or all of them end up hidden. HostMenuGroup::instance is read even when playing
// alone, so that group must exist before the first call.
void WorldMenuGroup::Show(engine::SceneObject &panel) {
	for (engine::SceneObject *group : {_chooseGroup, _createGroup, _propertiesGroup, _loadingGroup})
		group->SetActive(group == &panel);
	MenuManager::instance->backButton->Object().SetActive(&panel != _loadingGroup);

	engine::SceneObject &hostLine = _hostSettingsText->Object();
	hostLine.SetActive(IsChoosingToHost() && (&panel == _chooseGroup || &panel == _createGroup));
	// One line serves several panels by moving to the one on display. Its position is set again
	// after each move, so that it has the same offset in each panel.
	hostLine.SetParent(&panel);
	hostLine.Require<engine::UiRect>().SetAnchoredPosition({-11, -8});
	_hostSettingsText->text =
		Format("{0} : {1}", TranslationContainer::GetTranslation("tolvaren:port"), HostMenuGroup::instance->Port());
}

void WorldMenuGroup::ShowList() {
	Show(*_chooseGroup);
	_worldFiles = WorldFiles::ReadWorldHeaders();
	_emptyText->Object().SetActive(_worldFiles.empty());
	// An empty list has two causes: there are worlds but no header came back, or there are no
	// worlds at all.
	_emptyText->text = TranslationContainer::GetTranslation(
		WorldFiles::HasWorlds() ? "tolvaren:ui.world.unreadable" : "tolvaren:ui.world.empty");
	SetPlate(*_newWorldButton, _worldFiles.empty() ? greenButton : plainButton);
	// The last row has no gap below it: 3 worlds need 29 * 3 - 1 = 86. Without worlds this would
	// be -1, hence the lower limit of 0.
	const float height = std::max(worldRowPitch * static_cast<float>(_worldFiles.size()) - 1, 0.f);
	_list->content->SetHeight(height);
	_list->content->SetAnchoredPosition({});
	// Goes up to the larger of both counts to hide rows left over from a longer list: with 2
	// worlds and 5 rows, rows 2 to 4 are hidden.
	for (std::size_t i = 0; i < std::max(_worldFiles.size(), _chooseButtons.size()); i++) {
		WorldChooseButtonUI &row = RowAt(i);
		row.Object().SetActive(i < _worldFiles.size());
		// Positions count from the middle of the content, upwards. With 3 worlds the height is 86
		// and the first row is at (86 - 28) / 2 = 29, the others at 0 and -29.
		row.Rect().SetAnchoredPosition({0, (height - worldRowHeight) / 2 - worldRowPitch * static_cast<float>(i)});
		if (i < _worldFiles.size())
			row.Set(_worldFiles[i]);
	}
}

// Adds at most one row per call, so `index` may not be beyond the number of rows. ShowList keeps
// to this by asking in ascending order; otherwise a row's place would differ from the index its
// callbacks hold.
WorldChooseButtonUI &WorldMenuGroup::RowAt(std::size_t index) {
	if (index < _chooseButtons.size())
		return *_chooseButtons[index];
	auto &row = AddTemplate<WorldChooseButtonUI>(_list->content->Object(), WorldChooseButtonUI::templatePath);
	// Holds the index, not the header: ShowList replaces _worldFiles, and the click must find the
	// world that the row shows by then.
	row.onPointerClickAction.Add([this, index](auto &...) { ChooseWorldClick(_worldFiles.at(index)); });
	row.propertiesButton->onPointerClickAction.Add([this, index](auto &...) { ShowProperties(_worldFiles.at(index)); });
	return *_chooseButtons.emplace_back(&row);
}

void WorldMenuGroup::ShowProperties(const WorldFileHeader &world) {
	// A copy, because the buttons of this panel use it later, and `world` is an element of
	// _worldFiles, which the next ShowList replaces.
	_shownWorld = world;
	Show(*_propertiesGroup);
	ShowTypedText(*_namePropertiesText, world.name);
	ShowTypedText(*_seedPropertiesText, world.seed);
	ShowTypedText(*_sizePropertiesText, Format("{0} x {1}", world.width, world.height));
	SetUsable(*_fixWorldButton, world.needFixing);
	// Also usable for a world of a newer version; AskToMigrate then tells the player that this is
	// unsupported.
	SetUsable(*_migrateWorldButton, world.worldVersionId != Assets::versionId);
}

void WorldMenuGroup::EmptyFields() {
	_worldNameField->SetText("");
	_worldSeedField->SetText("");
}

void WorldMenuGroup::SetWorldSize(WorldSizeType size) {
	_worldSize = size;
	SetPlate(*_smallWorldButton, size == WorldSizeType::Small ? chosenBoard : board);
	SetPlate(*_bigWorldButton, size == WorldSizeType::Big ? chosenBoard : board);
}

// With versionId 2, a world of version 2 is loaded, one of version 1 leads to the question about
// migrating, and one of version 3 only to a message.
void WorldMenuGroup::ChooseWorldClick(const WorldFileHeader &world) {
	if (world.worldVersionId == Assets::versionId)
		AskToStart(Main::LoadWorld, world, "choose_world_click", PlayLoadedWorld);
	else
		AskToMigrate(world, "migrate_from_world_click");
}

void WorldMenuGroup::CreateWorldClick() {
	// The value of the enum is the side itself: Big makes a world of 2048 x 2048.
	const auto side = static_cast<std::int32_t>(_worldSize);
	const WorldGenerationConfig config{side, side, _worldSeedField->text, _worldNameField->text};
	// After a failure the fields keep their texts, so the player can try again without typing them
	// anew.
	const auto onEnd = [this](bool succeed) {
		if (succeed)
			EmptyFields();
	};
	// Settings with an objection never reach CreateWorld. If CreateWorld gives false, the form
	// stays on display.
	if (const std::string objection = FindObjection(config); !objection.empty())
		MenuManager::PopupDescription(Format(
			TranslationContainer::GetTranslation("tolvaren:exception.world_menu_group#invalid_config"), objection));
	else if (Main::CreateWorld(config, onEnd, _loadingString))
		Show(*_loadingGroup);
}

// Equal versions need no migration and pass through without any question or message.
void WorldMenuGroup::AskToMigrate(const WorldFileHeader &world, const char *question) {
	if (world.worldVersionId < Assets::versionId)
		AskToStart(Main::MigrateWorld, world, question);
	else if (world.worldVersionId > Assets::versionId)
		MenuManager::PopupDescription(
			TranslationContainer::GetTranslation("tolvaren:world_menu_group#migrate_unsupported"));
}

void WorldMenuGroup::AskToStart(
	FileAction action, const WorldFileHeader &world, const char *question, std::function<void(bool)> callback) {
	// Copies the path, since `world` belongs to the page and may have changed or gone before the
	// player answers. The progress panel appears only if the action returns true; after a false,
	// the current panel stays.
	AskAbout(world, question, [this, action, path = world.path, callback = std::move(callback)] {
		if (action(path, callback, _loadingString))
			Show(*_loadingGroup);
	});
}

} // namespace tolvaren
