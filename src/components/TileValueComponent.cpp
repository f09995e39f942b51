/*
 * Keeps the byte of each cell in one map and passes changes on to the guests. A change locks the
 * map just for the access, then goes on without the lock to the texture, the tile's hook and the
 * announcement. Guests decode that announcement and replay it through the same public methods,
 * where Show returns early. Loading fills the map from the save and then sets the textures from
 * it, so the tiles have to be in the world by then.
 */
#include "components/TileValueComponent.h"

#include "components/ComponentTiles.h"
#include "io/TagWorldSave.h"
#include "model/Content.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// Each message has the cell; Create and Update also the value.
enum class TileValueMessage : std::uint8_t { Create, Update, Remove };

const Content<DoorWorldComponent> doorComponent{"DoorWorldComponent", 2, "door"};
const Content<TileTextureTypeBufferWorldComponent> textureTypeComponent{
	"TileTextureTypeBufferWorldComponent", 3, "tile_texture_type_buffer"};

} // namespace

std::optional<std::uint8_t> TileValueComponent::TryGetValue(TilePosition cell) const {
	const std::lock_guard guard(_lock);
	return _values.TryGet(cell);
}

void TileValueComponent::CreateValue(TilePosition cell, std::uint8_t value) {
	{
		const std::lock_guard guard(_lock);
		_values.AddNew(cell, value);
	}
	GetSync().Announce(TileValueMessage::Create, cell, value);
}

// The lock ends before the calls that follow. A std::mutex cannot be locked twice by one thread,
// so a tile hook that asked TryGetValue for its value would otherwise hang.
void TileValueComponent::UpdateValue(TilePosition cell, std::uint8_t value) {
	{
		const std::lock_guard guard(_lock);
		_values.Set(cell, value);
	}
	Show(cell, value);
	OnValueUpdate(cell, value);
	GetSync().Announce(TileValueMessage::Update, cell, value);
}

void TileValueComponent::RemoveValue(TilePosition cell) {
	{
		const std::lock_guard guard(_lock);
		_values.Check(cell);
		_values.Remove(cell);
	}
	GetSync().Announce(TileValueMessage::Remove, cell);
}

void TileValueComponent::Show(TilePosition cell, std::uint8_t value) const {
	// A guest gets the new texture in another message.
	if (IsGuest())
		return;
	if (!HasItsTile(cell))
		FailTile(cell);
	_world->ServerUpdateTile(cell.x, cell.y, cell.layer, value);
}

void TileValueComponent::OnNewInstanceAtWorld(World &world) {
	CellComponent::OnNewInstanceAtWorld(world);
	_values.Attach(world);
}

void TileValueComponent::OnSaving(TagWorldSave &save) {
	save.PlaceHolder(_savingKey, _values.Convert());
}

void TileValueComponent::OnReading(TagWorldSave &save) {
	_values.AddAll(save.GetDeserializeCompound<decltype(_values)::Saved>(_savingKey));
	_values.ForEach([this](TilePosition cell, std::uint8_t value) { Show(cell, value); });
}

// Works on the save and leaves _values alone. Entries whose cell no longer has a fitting tile are
// dropped, because Show would send them to FailTile when the world is read.
void TileValueComponent::OnFixing(TagWorldSave &save) {
	const auto saved = save.GetDeserializeCompound<decltype(_values)::Saved>(_savingKey);
	save.PlaceHolder(_savingKey, KeepCells(saved, [this](TilePosition cell) { return HasItsTile(cell); }));
}

void TileValueComponent::ServerWriteNewComponentInstanceMessage(IDataContainer &message) {
	_values.WriteEntries(message);
}

void TileValueComponent::ReceiveServerNewComponentInstanceMessage(IDataContainer &message) {
	_values.ReadEntries(message);
}

void TileValueComponent::ReceiveServerComponentSyncMessage(IDataContainer &message) {
	// Reading the kind first leaves the message at the cell, where Replay takes over. A kind
	// outside the enum matches no case and changes nothing.
	switch (message.Read<TileValueMessage>()) {
	case TileValueMessage::Create:
		return Replay(message, *this, &TileValueComponent::CreateValue);
	case TileValueMessage::Update:
		return Replay(message, *this, &TileValueComponent::UpdateValue);
	case TileValueMessage::Remove:
		return Replay(message, *this, &TileValueComponent::RemoveValue);
	}
}

bool DoorWorldComponent::HasItsTile(TilePosition cell) const {
	return FindTile<IDoorTile>(cell);
}

void DoorWorldComponent::OnValueUpdate(TilePosition cell, std::uint8_t value) const {
	// A missing door is skipped here, while Show fails on one: this also runs on guests.
	if (const auto *door = FindTile<IDoorTile>(cell))
		door->OnDoorValueUpdate(cell.x, cell.y, value);
}

bool TileTextureTypeBufferWorldComponent::HasItsTile(TilePosition cell) const {
	return FindTile<ITextureTypeBufferTile>(cell);
}

} // namespace tolvaren
