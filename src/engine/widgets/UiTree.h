#pragma once

#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiPainter.h"

#include <cstdint>
#include <vector>

namespace engine {

class SceneObject;

// Walks through the visible interface, from back to front.
class UiTree {
public:
	static void Draw(UiPicture &picture);
	// The objects at that pixel that take hits, topmost first.
	static void HitTest(Vector2 pixel, std::vector<SceneObject *> &found);
	// False if the object or one above it has a CanvasGroup that is not interactable.
	static bool IsInteractable(const SceneObject &object);

private:
	struct Groups {
		float alpha = 1;
		bool blocksHits = true;
	};
	template<class Visit> static void WalkAll(Visit &&visit);
	template<class Visit>
	static void Walk(const SceneObject &object, const UiNode &node, Groups groups, const UiClip &clip, Visit &visit);

	static inline std::uint32_t _walk = 0;
};

} // namespace engine
