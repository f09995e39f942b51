/*
 * Talks and trades with elves through their window and checks what was bought, paid and sent.
 * Merchant puts an elf with known prices into the world, ServerOnInteract opens the window for a
 * player, and Answer and Offer press its rows. The tests also cover the change from one elf to the
 * next, the requests of a guest, and the room for the longest sayings.
 */
#include "components/EntityUserInterfaceWorldComponent.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Ui.h"
#include "model/TranslationContainer.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/PlayerInventory.h"
#include "ui/AssetDescriptionUI.h"
#include "ui/TextRendererUI.h"
#include "ui/inventory/DisplaySlotUI.h"
#include "villages/ElfEntity.h"

#include "tests/ui/hud/Hands.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <span>

using namespace tolvaren;

namespace {

// Answer and Offer return a Shopper, while the inherited methods return a Hands, so in a chain the
// rows have to be pressed before a Click or Type.
struct Shopper : Hands {
	using Hands::Hands;

	EntityUserInterfaceWorldComponent &Interfaces() const {
		return GetWorld().GetComponent<EntityUserInterfaceWorldComponent>();
	}

	// An elf whose first offer costs one coin, the second two, and so on. Each gives a berry, up to three times.
	std::shared_ptr<ElfEntity> Merchant(Vector2 place, int offers) {
		const auto elf = Spawn<ElfEntity>("elf", place);
		elf->SetElfProperties(ElfGender::Male, ElfEntityJob::Hunter);
		// Both the current and the base speed are zero, so the elf stays where the test put it.
		// The window depends on the distance to him.
		elf->stats.speed = elf->baseStats.speed = 0;
		std::vector<EntityTradeItem> &trades = Interfaces().TryGetInterfaceNode(elf->persistGuid)->entityTrades;
		// Removes the offers that the elf already has, so that row 0 is the one for a single coin.
		// With no offers asked for, the list stays empty.
		trades.clear();
		for (int price = 1; price <= offers; price++)
			trades.push_back({"", {3, 3}, {{ItemData::Create("garuda_coin"), price}}, {ItemData::Create("berry")}});
		return elf;
	}

	// The step comes first so that rows made by the last call exist and have their place. The rows
	// are the children of the list's first child.
	Shopper &ClickRow(const char *list, int row) {
		Steps();
		Click(MiddleOf(engine::Scenes::Require(list).Child(0).Child(row)));
		return *this;
	}
	Shopper &Answer(int row) { return ClickRow("go_entity_interact_button_mask_ui", row); }
	Shopper &Offer(int row) { return ClickRow("go_entity_trade_mask_ui", row); }
	static std::string Text(const char *name) { return Find<TextRendererUI>(name).text; }
};

} // namespace

TEST_CASE("entity window: a talk, a trade, and the next elf") {
	Shopper play;
	// In both elves' first list of answers, row 0 goes on talking and row 1 opens the trade.
	const auto rich = play.Merchant({65, 64}, 5), poor = play.Merchant({63, 64}, 1);
	play.Give("garuda_coin", 5);
	rich->ServerOnInteract(play.Player());
	const std::string greeting = play.Text("go_entity_interact_content_text_ui");
	CHECK(play.Answer(0).Text("go_entity_interact_content_text_ui") != greeting);

	// Below 1 the count continues at its maximum.
	play.Answer(1).Click("Offer Count Decrease");
	CHECK(play.Text("Offer Count Text") == "3");
	// Choosing another offer sets the count back to 1.
	CHECK(play.Offer(1).Text("Offer Count Text") == "1");
	// This offer costs two coins, so five coins pay for two of it. The count goes from 1 round to
	// 2, four coins are paid, and the one left is too little for another, which disables the
	// button.
	play.Click("Offer Count Decrease").Click("Offer Trade Button");
	CHECK(play.Count("berry") == 2);
	CHECK(play.Count("garuda_coin") == 1);
	CHECK_FALSE(play.Find<ButtonUI>("Offer Trade Button").isInteractable);

	// The window still belongs to the first elf. The second one has to take it over and begin with
	// the talk, not with the trade that was open.
	poor->ServerOnInteract(play.Player());
	play.Give("garuda_coin");
	CHECK(play.IsShown("go_entity_interact_parent_ui"));
	play.Answer(1).Click("Offer Trade Button");
	CHECK(play.Count("berry") == 3);

	// Closing the bag must free the elf for other players.
	play.Type(engine::Key::Tab);
	CHECK_FALSE(poor->interactingPlayerId);
	poor->ServerOnInteract(play.Player());
	// Walking away also ends the talk, but leaves the bag open with the crafting panel.
	play.Teleport({70, 64}).Steps(2);
	CHECK(play.Bag().IsShown(WorldInventoryUI::Panel::Crafting));
}

TEST_CASE("entity window: price and goods describe themselves under the mouse, which chooses nothing") {
	Shopper play;
	play.Give("garuda_coin", 2);
	play.Merchant({65, 64}, 2)->ServerOnInteract(play.Player());
	play.Answer(1).Offer(1);
	// The places are collected before the mouse moves. The expected text also fixes the order: for
	// each offer the goods, then the price.
	std::vector<Vector2> slots;
	engine::Scenes::ForEachObject([&](engine::SceneObject &object) {
		if (object.Get<DisplaySlotUI>() && object.ActiveInHierarchy())
			slots.push_back(play.MiddleOf(object));
		return false;
	});
	std::string described;
	for (const Vector2 slot : slots)
		described +=
			play.Move(slot).Find<AssetDescriptionUI>("go_asset_description_inventory_ui").displayName->text + ",";
	CHECK(described == "Berry x1,Garuda Coin x1,Berry x1,Garuda Coin x2,");
	// Both coins are spent, so the second offer is still the chosen one. Had the mouse chosen the
	// first on its way, one coin would be left.
	play.Click("Offer Trade Button");
	CHECK(play.Count("garuda_coin") == 0);
}

TEST_CASE("entity window: a guest's requests go to the elf that it shows") {
	Shopper play(hosting);
	PlayerCharacter &guest = play.FirstGuest().Player();
	const auto first = play.Merchant(guest.GetPosition() + Vector2{1, 0}, 3);
	const auto second = play.Merchant(guest.GetPosition() - Vector2{1, 0}, 1);
	// The second elf was the last to interact, so the guest's window shows him, and both requests
	// have to carry his id.
	const Guid guid = second->persistGuid;
	first->ServerOnInteract(guest);
	second->ServerOnInteract(guest);
	play.Steps().ReplayAsGuest();

	play.Answer(1).Type(engine::Key::Tab);
	std::vector<Message> sent = play.SentToHost(ServerActions::ComponentSync);
	REQUIRE(sent.size() == 2);
	for (Message &request : sent) {
		request.ReadBytes(3); // the component, and the kind of request
		CHECK(request.ReadGuid() == guid);
	}
}

TEST_CASE("entity window: every saying is read whole and without scrolling, in any window") {
	Shopper play;
	play.Merchant({65, 64}, 0)->ServerOnInteract(play.Player());
	auto &text = play.Find<TextRendererUI>("go_entity_interact_content_text_ui");
	const float width = text.Object().Require<engine::UiRect>().Width();
	const float room = play.Find<engine::UiRect>("go_entity_interact_mask_ui").Height();
	// Whether a scroll view cuts off more at its sides than the empty pixel around a letter.
	const auto isCut = [] {
		const engine::UiPicture &picture = engine::BuildUiPicture();
		return std::ranges::any_of(picture.runs, [&](const engine::UiRun &run) {
			const int left = run.clip[0], right = left + run.clip[2];
			const auto corners = std::span(picture.vertices).subspan(run.firstQuad * 4, run.quadCount * 4);
			return right >= left && std::ranges::any_of(corners, [&](const engine::UiVertex &corner) {
				return corner.position.x < left - 1 || corner.position.x > right + 1;
			});
		});
	};
	for (const int height : {600, 720, 900, 1080, 1200}) {
		engine::Screen::SetSize(height * 16 / 9, height);
		play.Steps();
		for (const std::string job : {"florist", "miner", "hunter"})
			for (const std::string tier : {"default", "desert_rogue", "didedodez"})
				for (int index = 0; index < 18; index++) {
					text.text = TranslationContainer::GetTranslation(
						"tolvaren:elfDialog.wisdom_" + job + "_" + tier + "_" + std::to_string(index));
					CHECK_MESSAGE(text.PreferredHeight(width) <= room, text.text);
					CHECK_MESSAGE(!isCut(), height, ": ", text.text);
				}
	}
}
