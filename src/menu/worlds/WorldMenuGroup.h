#pragma once

#include "foundation/Reference.h"
#include "foundation/Types.h"
#include "io/WorldFileHeader.h"
#include "menu/MenuGroup.h"

#include <functional>
#include <vector>

namespace engine {
class ScrollView;
}

namespace tolvaren {

class ButtonUI;
class TextInputField;
class TextRendererUI;
class WorldChooseButtonUI;

// The player's worlds: a list to choose from, a form for a new one, and what can be done with an old one.
// MenuManager::SceneType says whether a chosen world is played alone or hosted.
class WorldMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<WorldMenuGroup> instance;

	static void Build(engine::SceneObject &area);

	engine::SceneObject *GetGroup() override { return &Object(); }
	void OnChangeToThis(bool &activateBackButton) override;
	void BackButtonAction() override;

	void OnCreate() override;
	void OnFrame() override;

private:
	// Tiles along each side.
	enum class WorldSizeType { Small = 1024, Big = 2048 };
	using FileAction = bool (*)(const std::string &path, std::function<void(bool)>, SharedReference<std::string>);

	void BuildList();
	void BuildForm();
	void BuildProperties();

	void Show(engine::SceneObject &panel);
	void ShowList();
	WorldChooseButtonUI &RowAt(std::size_t index);
	void ShowProperties(const WorldFileHeader &world);
	void EmptyFields();
	void SetWorldSize(WorldSizeType size);

	void ChooseWorldClick(const WorldFileHeader &world);
	void CreateWorldClick();
	void AskToMigrate(const WorldFileHeader &world, const char *question);
	// After a yes, starts the action and shows its progress.
	void AskToStart(
		FileAction action, const WorldFileHeader &world, const char *question, std::function<void(bool)> callback = {});

	// Only one of the four groups is visible.
	engine::SceneObject *_chooseGroup = nullptr;
	engine::SceneObject *_createGroup = nullptr;
	engine::SceneObject *_propertiesGroup = nullptr;
	engine::SceneObject *_loadingGroup = nullptr;
	TextRendererUI *_hostSettingsText = nullptr;

	std::vector<WorldFileHeader> _worldFiles;
	engine::ScrollView *_list = nullptr;
	std::vector<WorldChooseButtonUI *> _chooseButtons; // those beyond the last world are hidden
	TextRendererUI *_emptyText = nullptr;
	ButtonUI *_newWorldButton = nullptr;

	TextInputField *_worldNameField = nullptr;
	TextInputField *_worldSeedField = nullptr;
	ButtonUI *_smallWorldButton = nullptr;
	ButtonUI *_bigWorldButton = nullptr;
	WorldSizeType _worldSize = WorldSizeType::Small;

	WorldFileHeader _shownWorld;
	TextRendererUI *_namePropertiesText = nullptr;
	TextRendererUI *_seedPropertiesText = nullptr;
	TextRendererUI *_sizePropertiesText = nullptr;
	ButtonUI *_fixWorldButton = nullptr;
	ButtonUI *_migrateWorldButton = nullptr;

	SharedReference<std::string> _loadingString = std::make_shared<Reference<std::string>>();
	TextRendererUI *_loadingText = nullptr;
	Subscription _worldQuit;
};

} // namespace tolvaren
