#pragma once

#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "entities/WorldEntity.h"
#include "player/WorldPlayer.h"
#include "render/SpriteBatch.h"

#include "tests/Play.h"

namespace tolvaren {

// Draws players and entities in every frame, without showing them. Throws if a picture lacks the cell to be drawn.
//     Play play({.buildScene = UnseenDrawing::Build});
struct UnseenDrawing : engine::Component {
	std::optional<SpriteBatch> batch;

	static void Build(Play &, engine::SceneObject &root) {
		root.Add<UnseenDrawing>().batch.emplace(1, 1024, 0, 1, root.Add<engine::Camera>(), 0);
	}
	// Sets the camera only now: a world that starts with a camera needs a second one for its light.
	void OnStart() override { World::Main().camera = Object().Get<engine::Camera>(); }
	void OnFrame() override {
		batch->Clear();
		World::MainPlayer().Draw(*batch);
		World::MainEntity().DrawEntities(*batch);
	}
};

} // namespace tolvaren
