#include "world/World.h"

namespace tolvaren {

World::World(int width, int height) : tilemap(width, height) {
	_main = this;
}

World::~World() {
	if (_main == this)
		_main = nullptr;
}

World &World::Main() {
	if (!_main)
		throw Error("No world is being played!");
	return *_main;
}

std::uint16_t World::GetTileID(int x, int y, int layer) const {
	if (x < 0 || x >= tilemap.width || y < 0 || y >= tilemap.height)
		return 0;
	return tilemap.tilemapLayer.at(static_cast<std::size_t>(layer)).tileID.At(x, y);
}

} // namespace tolvaren
