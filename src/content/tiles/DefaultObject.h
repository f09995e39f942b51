#pragma once

#include "content/tiles/TableTile.h"
#include "model/tiles/ObjectTile.h"
#include "model/tiles/TilePosition.h"
#include "model/tiles/WorldTilemap.h"

namespace tolvaren {

class IItemUser;

// How an object stands in its cell.
struct ObjectLook {
	int size = 1;            // width and height of its picture
	float shadow = 1;        // width of its shadow
	int variants = 1;        // number of pictures, from which a new object picks one at random
	bool isCentered = false; // false: stands a little off the centre of its cell, at random
	Vector2 hitbox{1, 1};
};

// An object that its table row describes completely. Also the base of objects that do more.
class DefaultObject : public TableTile<ObjectTile> {
public:
	struct Values {
		TileValues tile;
		ObjectLook look = {};
	};

	explicit DefaultObject(const Values &values) : TableTile(values.tile), _look(values.look) {}

	void OnLoadPhaseOne() override;
	std::uint8_t GetBitmapOutput(
		std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) const override;
	ObjectTileOffset GetTileObjectOffset(int x, int y) const override;

protected:
	static constexpr int layer = WorldTilemap::OBJECT_INDEX;

	static TilePosition CellAt(int x, int y) { return {x, y, layer}; }
	// Who placed or tapped the object, or none.
	static IItemUser *FindUser(const CallerWorld &caller);
	static float ReachOf(IItemUser &user);
	void PlaySound(int x, int y, std::string_view group) const;
	// The frame of a looping animation after `passed` frames.
	static std::uint8_t FrameAt(double passed, int frames);

private:
	const ObjectLook _look;
};

} // namespace tolvaren
