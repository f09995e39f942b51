/*
 * Builds a shared list of named clips: the constructors only store closures, and sketching, recipe
 * and Finish run when `make` is called, seeded from the clip's name.
 */
#include "sound/Clips.h"

namespace forge {

// Static inside the function, so the list exists before the first global Effect or Loop adds to
// it, whatever the order of initialization.
std::vector<ClipMaker> &ClipMakers() {
	static std::vector<ClipMaker> makers;
	return makers;
}

std::uint32_t SeedOf(const std::string &name) {
	std::uint32_t hash = 2166136261u;
	for (const char letter : name)
		hash = (hash ^ static_cast<std::uint8_t>(letter)) * 16777619u;
	return hash;
}

Effect::Effect(const std::string &name, const EffectShape &shape, const std::function<void(Sketch &)> &recipe) {
	for (std::size_t i = 0; i < shape.pitches.size(); i++) {
		const std::string full = name + "_" + std::to_string(i);
		// Captures copies, because the constructor's arguments may be gone when this runs.
		const auto make = [=, pitch = shape.pitches[i], seconds = shape.seconds, loudnessDb = shape.loudnessDb] {
			Sketch sketch(seconds, SeedOf(full), pitch, static_cast<int>(i));
			recipe(sketch);
			sketch.Finish(loudnessDb);
			return Clip{std::move(sketch.samples), {}};
		};
		ClipMakers().push_back({full, shape.seconds, make});
	}
}

Loop::Loop(const std::string &name, float seconds, float loudnessDb, const std::function<void(LoopSketch &)> &recipe) {
	const auto make = [=] {
		LoopSketch sketch(seconds, SeedOf(name));
		recipe(sketch);
		sketch.Finish(loudnessDb);
		return Clip{std::move(sketch.left), std::move(sketch.right)};
	};
	ClipMakers().push_back({name, seconds, make});
}

} // namespace forge
