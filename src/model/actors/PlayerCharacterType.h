#pragma once

#include "model/AssetContent.h"

namespace tolvaren {

class BatchTextureAtlas;
class World;

// One of the characters that a player can be. Each world has its own instance of every type.
class PlayerCharacterType : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.PlayerCharacterTypes";

	const BatchTextureAtlas *texture = nullptr;

	virtual std::unique_ptr<PlayerCharacterType> CreateNewInstance(World &world) const;

	// The price in runes; 0 for one that everybody has.
	virtual std::int32_t AddToStore() const { return 0; }
};

} // namespace tolvaren
