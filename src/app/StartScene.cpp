/*
 * Builds in code the objects that the program starts with. BuildStartScene creates Main first, and
 * then one builder for each canvas adds its widgets below Main's object. The builders hand over
 * what they made by filling the public fields of Main, LoadingListenerUI, ComplyCanvas and
 * MainCanvas, so a widget without such a field is mere decoration. Nothing is shown, hidden in
 * turn or reacted to here; the components that receive the widgets do that.
 */
#include "app/StartScene.h"

#include "app/ComplyCanvas.h"
#include "app/Main.h"
#include "app/MainCanvas.h"
#include "audio/SoundPlayer.h"
#include "engine/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "menu/AdsController.h"
#include "menu/LoadingListenerUI.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/SliderUI.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

namespace {

// Higher orders lie in front. Those of menus and popups are below 10.
constexpr int loadingOrder = 10, consentOrder = 20, overlayOrder = 30;

constexpr Color titleColor{1, 0.83f, 0.42f};
constexpr float textSize = 8;

// Landscape and logo are nearly where the menu first shows them, so that they hardly move during the fade.
void BuildLoadingScreen(engine::SceneObject &parent, Main &main) {
	engine::SceneObject &page = AddCanvas(parent, "loading screen", loadingOrder);
	// AddCanvas returns a page inside the canvas. The listener and the group go to the canvas
	// itself, the page's parent, so that they stand above everything on the page.
	engine::SceneObject &canvas = *page.Parent();
	main.loadingListener = canvas.Add<LoadingListenerUI>();
	main.loadingListener->group = &canvas.Add<engine::CanvasGroup>();
	ImageUI &landscape = AddImage(page, "landscape", {"UI/Menu/s_menu_background_0"}, {{512, 240}, {0, 3}});
	main.loadingListener->landscape = &landscape.Object().Require<engine::UiRect>();
	AddImage(page, "logo", {"UI/Menu/s_logo"}, {{160, 64}, {0, -4}, atTop});

	engine::SceneObject &panel = AddPanel(page, "progress", {{180, 30}, {0, 14}, atBottom});
	main.loadingSceneTextRenderer = AddText(panel, "status", "", {{-12, 8}, {0, -5}, atTop});
	main.loadingSceneTextRenderer->size = textSize;
	SliderUI &bar = AddSlider(panel, "bar", 0, 6, {{-12, 8}, {0, 6}, atBottom});
	// Without its handle the slider looks like a plain progress bar, not like something to drag.
	bar.handle->Object().SetActive(false);
	main.loadingScreenSliderUI = bar;
}

// Each row of the consent screen has a picture beside up to two lines of text.
constexpr float rowHeight = 24;

// Makes the frame that both policies share. They get the same rectangle and so cover each other,
// which means that the player can read just one at a time.
engine::SceneObject &AddPolicy(engine::SceneObject &screen, const char *name, const char *title) {
	engine::SceneObject &panel = AddPanel(screen, name, {{268, 134}, {0, 7}, atBottom});
	TextRendererUI &text = AddText(panel, "title", title, {{-20, 10}, {0, -9}, atTop});
	text.size = 9.6f;
	text.color = titleColor;
	return panel;
}

ButtonUI *AddAgreeButton(engine::SceneObject &panel, const char *name) {
	ButtonUI &button = AddButton(panel, name, "I agree", {{90, 18}, {0, 9}, atBottom}, greenButton);
	CaptionOf(button).size = textSize;
	return &button;
}

// Rows count from 0 and go downwards: row 0 is at y = -25, row 1 at -49 and row 2 at -73. The
// picture lies inside the slot's object and moves with it, while the text is placed on the panel
// at the same height.
void AddRow(engine::SceneObject &panel, int row, const char *sign, const char *text) {
	const float y = -25 - rowHeight * static_cast<float>(row);
	ImageUI &slot = AddImage(panel, "slot", {"UI/Inventory/s_inventory_slot"}, {{18, 18}, {12, y}, atTopLeft});
	ImageUI &image = AddImage(slot.Object(), "sign", {sign}, {{16, 16}, {}});
	// A strip of 64 by 16 gets a width of 16 / 64 = 0.25, its first quarter, and a single square
	// picture gets 1. The casts matter, because a division of whole numbers would give 0 for a
	// strip. Without a texture there is no size to divide.
	if (image.texture) // the texture is a row of square pictures; only the first is shown
		image.uv.width = static_cast<float>(image.texture->height) / static_cast<float>(image.texture->width);
	AddText(panel, "text", text, {{224, 18}, {36, y}, atTopLeft}).size = textSize;
}

// Fills two panels and gives each its own button, which ComplyCanvas receives together with the
// panel. The partner's panel has two rows instead of three, because the question about the age and
// its slider need the space above the button.
void BuildConsentScreen(engine::SceneObject &parent, Main &main) {
	engine::SceneObject &page = AddCanvas(parent, "consent screen", consentOrder);
	ComplyCanvas &screen = page.Parent()->Add<ComplyCanvas>();
	main.complyCanvas = screen;

	engine::SceneObject &game = AddPolicy(page, "game policy", "Before you play");
	AddRow(game, 0, "Content/Items/s_wooden_chest_item", "Your own worlds, runes and settings stay on this device.");
	AddRow(game, 1, "Content/PlayerCharacterTypes/s_crimza_player_character_type",
		"Friends you play with get your IP address and a random number as your id. Their worlds keep your hero.");
	AddRow(game, 2, "Content/Items/s_wooden_torch_item",
		"For the daily quests, the game asks a public clock on the internet for the time.");
	screen.gamePolicyPanel = &game;
	screen.agreeGamePolicyButton = AddAgreeButton(game, "agree game policy");

	engine::SceneObject &partner = AddPolicy(page, "partner policy", "Videos for runes");
	AddRow(partner, 0, "UI/Menu/s_elemental_rune",
		"On some devices, videos of our partner Vensa earn you runes, which unlock heroes. None starts by itself.");
	AddRow(partner, 1, "Content/PlayerCharacterTypes/s_gaiani_player_character_type",
		"Vensa picks videos that suit you, but must not collect anything if you are younger than 16.");
	AddText(partner, "question", "How old are you?", {{80, 12}, {36, 36}, atBottomLeft}).size = textSize;
	SliderUI &age = AddSlider(partner, "age", 0, 100, {{100, 12}, {118, 36}, atBottomLeft});
	// An age is a number of full years, so the slider must not stop in between.
	age.wholeNumbers = true;
	screen.ageSlider = &age;
	// Starts with the slider's lowest value, so that number and slider agree before the first
	// move.
	screen.ageText = &AddText(partner, "years", "0", {{20, 12}, {226, 36}, atBottomLeft});
	screen.ageText->size = textSize;
	screen.vensaPolicyPanel = &partner;
	screen.agreeVensaPolicyButton = AddAgreeButton(partner, "agree partner policy");
}

// Creates the parts that MainCanvas switches on and off. Their first state is not set here:
// MainCanvas::Setup hides the curtain, the button and the panel.
void BuildOverlay(engine::SceneObject &parent, Main &main) {
	engine::SceneObject &page = AddCanvas(parent, "MainCanvas", overlayOrder);
	MainCanvas &overlay = page.Parent()->Add<MainCanvas>();
	main.mainCanvas = overlay;

	engine::SceneObject &tools = AddPanel(page, "developer tools", {{280, 150}});
	overlay.floatingDebugOverlay = &tools;
	float y = -6;
	// The loop goes over the addresses of the fields, so each new text is stored in MainCanvas
	// directly. The lines stand at y = -6, -14, -22, -30 and -38, in the order of this list; a
	// further figure needs a field and an entry here.
	for (engine::Text **line : {&overlay.fpsText, &overlay.memoryText, &overlay.positionText,
			 &overlay.growingTilesCountText, &overlay.entityCountText}) {
		*line = &AddText(tools, "line", "", {{-12, 8}, {6, y}, atTopLeft});
		y -= 8;
	}
	// The scroll view cuts off long lines.
	engine::UiRect &console = *AddScrollView(tools, "console", {{-12, 66}, {0, 26}, atBottom}).content;
	overlay.consoleText = &AddText(console.Object(), "lines", "", {});
	overlay.consoleText->alignX = -1;
	// Wrapping would break a long message into several rows.
	overlay.consoleText->wrap = false;
	overlay.consoleInputField = &AddTextField(tools, "command", "/give 0 wood 5", {{220, 16}, {6, 6}, atBottomLeft});
	overlay.consoleSendButton = &AddButton(tools, "send", "Send", {{44, 16}, {-6, 6}, atBottomRight});
	overlay.floatingDebugParentButton =
		&AddIconButton(page, "developer button", "UI/Menu/s_properties", {{18, 18}, {-120, 90}});

	// A white square, tinted dark and much larger than the landscape of the loading screen, so
	// that it covers the scene behind it.
	ImageUI &curtain = AddImage(page, "transition", {"s_white_square"}, {{1024, 1024}});
	curtain.color = {0.1f, 0.08f, 0.14f};
	// Takes the presses itself, so that they do not reach the widgets it covers.
	curtain.takesHits = true;
	overlay.transitionObject = &curtain.Object();
	overlay.transitionTextUI = &AddText(curtain.Object(), "text", "", {});
	overlay.transitionTextUI->size = 9.6f;
}

} // namespace

void BuildStartScene(engine::SceneObject &root) {
	// The default for texts without a font of their own, so it is set before the builders create
	// the first text.
	engine::Text::defaultFont = engine::Resources::LoadFont("Fonts/f_interface");
	root.AddChild("camera").Add<engine::Camera>();

	engine::SceneObject &object = root.AddChild("Main");
	// Has to exist before the screens, since each builder stores its handles in it.
	Main &main = object.Add<Main>();
	main.adsController = object.Add<AdsController>();
	main.soundPlayer = root.AddChild("SoundPlayer").Add<SoundPlayer>();
	BuildLoadingScreen(object, main);
	BuildConsentScreen(object, main);
	BuildOverlay(object, main);
}

} // namespace tolvaren
