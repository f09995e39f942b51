#pragma once

#include "content/tiles/TableTile.h"
#include "model/tiles/FloorTile.h"
#include "render/PictureAssets.h"

namespace tolvaren {

// A floor that its table row describes completely. Steps on it sound like a tool's hits, except on rock.
class DefaultFloor : public TableTile<FloorTile> {
public:
	using Values = TileValues;

	explicit DefaultFloor(const Values &values) : TableTile(values) {}

	void OnLoadPhaseOne() override { Load(PictureAssets::tileShader); }

protected:
	void Load(engine::Shader *shader);
};

} // namespace tolvaren
