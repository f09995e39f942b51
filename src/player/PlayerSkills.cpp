/*
 * Keeps one SkillSet for each hero and decides which of them is active. The constructor restores
 * the hero and the cool-down that WritePlayerInfo saved. In play, FixedUpdate runs the active set
 * and the cool-down, and FollowWish turns the hero that the input asks for into a call of
 * ChangePlayerCharacterType, which announces the change.
 */
#include "player/PlayerSkills.h"

#include "audio/SoundAssets.h"
#include "foundation/Format.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/PlayerSpawnInfo.h"
#include "player/PlayerSync.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>

namespace tolvaren {

namespace {

const ParticleId changeWind{"player_character_change_wind_emmision"};

} // namespace

PlayerSkills::PlayerSkills(PlayerCharacter &player, const PlayerSpawnInfo &info)
	: _player(player),
	  _activeCharacterType(info.characterType), _changeCooldown{playerCharacterChangeCooldownTimer, 0} {
	const PlayerInfo &record = info.playerInfo;
	for (const PlayerCharacterType *type : PlayerCharacterTypeContent::All())
		_sets.emplace_back(player, *type, *record.globalPlayerCharacterTypeData);

	// Cut to the full delay: a saved 90 becomes 60, and 20 stays 20. With zero or less, the
	// cool-down stays over.
	if (record.playerCharacterChangeCooldown > 0)
		_changeCooldown.left = std::min(record.playerCharacterChangeCooldown, _changeCooldown.delay);
	const std::uint16_t saved = record.playerCharacterType.value_or(info.characterType);
	if (saved == info.characterType || !PlayerCharacterTypeContent::Exists(saved))
		return;
	// A player can rejoin as another hero only after the cool-down.
	if (_changeCooldown.IsOver())
		Of(saved).ClearData();
	else
		_activeCharacterType = saved;
}

SkillSet &PlayerSkills::Of(std::uint16_t characterType) {
	// The sets are in the order of All(), so this index is right only while each type's id is its
	// position there.
	return _sets[PlayerCharacterTypeContent::GetPlayerCharacterType(characterType).id];
}

void PlayerSkills::ChangePlayerCharacterType(std::uint16_t characterType) {
	// Looked up before anything changes, so an unknown type throws and leaves the old hero as it
	// was.
	const PlayerCharacterType &next = PlayerCharacterTypeContent::GetPlayerCharacterType(characterType);
	Active().ClearData();
	_activeCharacterType = next.id;
	_changeCooldown.Restart();
	_player.inventory.SetNeedRefreshStats();
	PlayCastEffect(changeWind, "player_character_change", 0.85f);
	_player.sync.Announce(CoreSyncMessage::ChangePlayerCharacterType, next.id);
}

void PlayerSkills::PlayCastEffect(std::uint16_t particleId, const std::string &shakeKey, float magnitude) const {
	World &world = _player.world;
	const Vector2 position = _player.GetPosition();
	world.Particles().SpawnParticle(particleId, position);
	// The player's id in the key, as in player_character_change_7, keeps the shakes of two players
	// apart.
	world.ShakeCamera(Format("{0}_{1}", shakeKey, _player.id), position, magnitude, 5);
	world.Sound().Play(SoundAssets::GetSoundGroup("spawn_cast"), position);
}

void PlayerSkills::FixedUpdate(float seconds) {
	// The other sets stand still: a hero's cool-downs do not run while another hero is played.
	Active().FixedUpdate(seconds);
	_changeCooldown.RunDown(seconds);
}

void PlayerSkills::FollowWish() {
	if (_changeCooldown.IsOver() && _player.input.playerCharacterType != _activeCharacterType)
		ChangePlayerCharacterType(_player.input.playerCharacterType);
}

void PlayerSkills::WritePlayerInfo(PlayerInfo &info) const {
	info.playerCharacterType = _activeCharacterType;
	info.playerCharacterChangeCooldown = _changeCooldown.left;
	for (const SkillSet &set : _sets)
		set.Save(*info.globalPlayerCharacterTypeData);
}

} // namespace tolvaren
