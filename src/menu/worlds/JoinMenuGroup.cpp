/*
 * Runs the page for joining a world, by a typed address or by picking a discovered host. While the
 * page is open a discovery listener exists, and OnFrame turns its hosts into rows that are reused
 * from frame to frame; picking one only fills in the two inputs. JoinClick checks the port and
 * starts the join, and the form then gives way to a progress panel that displays the shared
 * _stringObj.
 */
#include "menu/worlds/JoinMenuGroup.h"

#include "app/Main.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "foundation/Format.h"
#include "menu/MenuManager.h"
#include "menu/MenuParts.h"
#include "menu/worlds/JoinDiscoveryButtonUI.h"
#include "menu/worlds/MultiplayerMenuGroup.h"
#include "model/TranslationContainer.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

void JoinMenuGroup::Build(engine::SceneObject &area) {
	JoinMenuGroup &page = AddGroup(area, "join page", {}).Add<JoinMenuGroup>();
	engine::SceneObject &panel = AddPagePanel(page.Object(), "join form", "tolvaren:ui.join.title");
	page._joinObj = &panel;
	page._ipAdressInput =
		&AddFormField(panel, 0, "join address", "tolvaren:ui.join.address", "tolvaren:ui.join.address_placeholder");
	page._portInput = &AddFormField(panel, 1, "join port", "tolvaren:ui.join.port");
	page._portInput->text = ToText(Main::defaultPort);

	AddText(panel, "nearby", "tolvaren:ui.join.nearby", {{236, 10}, {12, -77}, atTopLeft}).size = captionSize;
	page._hostList = &AddScrollView(panel, "hosts", {{240, 53}, {0, -90}, atTop});
	page._noHostsText = &AddText(panel, "no hosts", "tolvaren:ui.join.none_nearby", {{240, 40}, {0, -92}, atTop});
	page._noHostsText->size = captionSize;
	page._noHostsText->color.a = 0.6f;

	ButtonUI &join = AddMainButton(panel, "join world", "tolvaren:ui.join.join");
	join.onPointerClickAction.Add([&page](auto &...) { page.JoinClick(); });
	SetUsable(join, false);
	// Only the address decides whether the button is usable; the port is checked at the click.
	page._ipAdressInput->onChanged.Add([&join](const std::string &address) { SetUsable(join, !address.empty()); });
	page._loadingJoinText = &AddProgressPanel(page.Object());
}

void JoinMenuGroup::OnCreate() {
	instance = this;
	// Shows the form again when a join fails, even after the host's snapshot has come. If it succeeds, this page is
	// destroyed with its scene.
	_worldQuit = Main::onQuitWorld.Listen([this] { SetLoading(false); });
	Object().SetActive(false);
}

void JoinMenuGroup::OnChangeToThis(bool &activateBackButton) {
	activateBackButton = true;
	SetLoading(false);
	// Each opening starts a fresh listener, and the empty list below removes the hosts of an
	// earlier visit at once.
	_discoveryListener.emplace();
	ShowHosts({});
}

void JoinMenuGroup::BackButtonAction() {
	// SetLoading hides the form only for a join under way, so a hidden form means there is a world
	// to quit before leaving.
	if (!_joinObj->ActiveSelf())
		Main::QuitWorld();
	MenuManager::ChangeGroup(*MultiplayerMenuGroup::instance);
}

void JoinMenuGroup::OnFrame() {
	_loadingJoinText->text = _stringObj->Get();
	if (_discoveryListener)
		ShowHosts(_discoveryListener->FindLocalServers());
}

void JoinMenuGroup::JoinClick() {
	const std::optional<int> port = MultiplayerMenuGroup::ParsePort(_portInput->text);
	if (!port)
		return MenuManager::PopupDescription(
			TranslationContainer::GetTranslation("tolvaren:exception.join_menu_group#invalid_server_port"));
	// The result decides whether the form or the progress panel is shown. JoinWorld gets the same
	// _stringObj that OnFrame copies into the panel's text each frame.
	SetLoading(Main::JoinWorld(_ipAdressInput->text, *port, {}, _stringObj));
}

void JoinMenuGroup::SetLoading(bool isLoading) {
	_joinObj->SetActive(!isLoading);
	// The member points to the text, so its parent is switched to show or hide the whole panel.
	_loadingJoinText->Object().Parent()->SetActive(isLoading);
}

void JoinMenuGroup::ShowHosts(const std::vector<DiscoveryListener::Host> &hosts) {
	constexpr float pitch = 21;
	// Rows are added but not removed, so their number grows to the largest count of hosts seen so
	// far.
	while (_joinDiscoveryButtons.size() < hosts.size())
		AddHostRow();
	_noHostsText->Object().SetActive(hosts.empty());
	const float height = pitch * static_cast<float>(hosts.size());
	_hostList->content->SetHeight(height);
	for (std::size_t i = 0; i < _joinDiscoveryButtons.size(); i++) {
		JoinDiscoveryButtonUI &row = *_joinDiscoveryButtons[i];
		row.Object().SetActive(i < hosts.size());
		// Centres the rows around the middle of the content. With three hosts the height is 3 * 21
		// = 63, so rows 20 high get (63 - 20) / 2 = 21.5, then 0.5 and -20.5.
		row.Rect().SetAnchoredPosition({0, (height - row.Rect().Height()) / 2 - pitch * static_cast<float>(i)});
		if (i < hosts.size()) {
			row.Set(hosts[i].address, hosts[i].port);
			// The mark follows the input field, so typing a listed address by hand marks its row
			// too.
			SetPlate(row, row.ipAddress == _ipAdressInput->text ? greenButton : plainButton);
		}
	}
}

void JoinMenuGroup::AddHostRow() {
	auto &row =
		AddTemplate<JoinDiscoveryButtonUI>(_hostList->content->Object(), "UI/Menu/Prefabs/go_join_discovery_button_ui");
	row.Rect().SetWidth(_hostList->content->Width());
	row.ipAdressDisplay->size = row.portDisplay->size = captionSize;
	row.onChosen = [this](const std::string &address, int port) {
		_ipAdressInput->SetText(address);
		_portInput->SetText(ToText(port));
	};
	_joinDiscoveryButtons.push_back(&row);
}

} // namespace tolvaren
