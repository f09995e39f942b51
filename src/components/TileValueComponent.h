#pragma once

#include "components/CellComponent.h"
#include "components/CellMap.h"

#include <mutex>
#include <optional>

namespace tolvaren {

// Keeps a byte for each tile of some kinds, such as doors, and shows it as the tile's texture. Guests receive all
// values when they join, also those of chunks that they never load.
class TileValueComponent : public CellComponent {
public:
	// Any thread may call this: path searches do.
	std::optional<std::uint8_t> TryGetValue(TilePosition cell) const;

	// Call these on the host. CreateValue throws if the cell has a value, and does not set the cell's texture.
	void CreateValue(TilePosition cell, std::uint8_t value);
	void UpdateValue(TilePosition cell, std::uint8_t value);
	void RemoveValue(TilePosition cell);

	void OnNewInstanceAtWorld(World &world) override;
	void OnSaving(TagWorldSave &save) override;
	void OnReading(TagWorldSave &save) override;
	void OnFixing(TagWorldSave &save) override;
	void ServerWriteNewComponentInstanceMessage(IDataContainer &message) override;
	void ReceiveServerNewComponentInstanceMessage(IDataContainer &message) override;
	void ReceiveServerComponentSyncMessage(IDataContainer &message) override;

protected:
	explicit TileValueComponent(const char *savingKey) : _savingKey(savingKey) {}

	virtual bool HasItsTile(TilePosition cell) const = 0;
	// Called on every device; a guest may not have the tile yet.
	virtual void OnValueUpdate(TilePosition, std::uint8_t /*value*/) const {}

private:
	void Show(TilePosition cell, std::uint8_t value) const;

	const char *const _savingKey;
	mutable std::mutex _lock; // held by changes in play and by TryGetValue
	CellMap<std::uint8_t> _values;
};

// Whether each door is open, and which way its wall runs.
class DoorWorldComponent : public TileValueComponent {
public:
	DoorWorldComponent() : TileValueComponent("world_door_value") {}

private:
	bool HasItsTile(TilePosition cell) const override;
	void OnValueUpdate(TilePosition cell, std::uint8_t value) const override;
};

// Which way each chair and snowman faces.
class TileTextureTypeBufferWorldComponent : public TileValueComponent {
public:
	TileTextureTypeBufferWorldComponent() : TileValueComponent("world_tile_texture_type_buffer_value") {}

private:
	bool HasItsTile(TilePosition cell) const override;
};

} // namespace tolvaren
