#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "player/Controls.h"

namespace tolvaren {

class IDataContainer;
class PlayerCharacter;

// What a player wants to do in this step. A press can begin and end between two steps, so it is kept until a step has
// seen it or, on a guest, until it has been sent.
class PlayerInput {
public:
	explicit PlayerInput(PlayerCharacter &player) : _player(player) {}

	std::uint16_t playerCharacterType = 0; // the hero to become
	Vector2 moveNormalDirection;           // at most 1 long
	Vector2Int pointerTileIndexPosition;
	Vector2 pointerWorldPosition;
	bool isPressing = false;
	bool isPointerJoystick = false; // the last press came from the aiming stick
	bool isPointerTickDown = false; // in the first step of a press
	bool isPointerBusy = false;     // something, such as a door, has used up this press
	std::int32_t inventorySlotId = 0;
	std::uint16_t itemOptionId = 0; // of the item in hand
	std::int32_t itemOptionSettings = 0;

	bool IsPressingSkill(std::size_t index) const { return index < _skills.size() && _skills[index]; }

	// Call it in each frame, for the local player.
	void Listen(const Controls &controls);
	// Call it in each step. On the host, a press without the aiming stick also taps creatures and tiles.
	void TickLogic();

	void ClientWriteInputMessage(IDataContainer &message);
	// Throws for an invalid packet, and then changes nothing.
	void ReceiveClientInputMessage(IDataContainer &message);

private:
	bool Hold(bool pointer, HeldSkills skills);
	void MarkPressesSeen();
	void TapEntities();
	void TapTiles();

	PlayerCharacter &_player;
	HeldSkills _skills;
	bool _wasPressing = false;
	bool _isPressUnseen = false;
	HeldSkills _unseenSkills;
};

} // namespace tolvaren
