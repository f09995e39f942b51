#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace tolvaren {

// Stands for a solid tile where bodies come near. The tile may shape it or switch it off by itself;
// see Tile::ModifyCollider.
class TileCollider : public engine::Component {
public:
	void Deactivate() { Object().SetActive(false); }
};

// The same for those who only ask whether a tile is in the way.
class TileCheckCollider : public engine::Component {
public:
	void Deactivate() { Object().SetActive(false); }
};

} // namespace tolvaren
