/*
 * Numbers the physics layers and derives bit masks from them, so that a set of layers fits into
 * one integer. Each mask is computed from its layer's constant, so a changed number carries over
 * to the mask by itself.
 */
#pragma once

#include <cstdint>

namespace tolvaren {

// The layers of the physics.
struct Layer {
	// A number is a bit position: two layers must not share one, and numbers up to 30 keep the
	// mask positive.
	static constexpr std::int32_t playerLayer = 8;
	static constexpr std::int32_t entityLayer = 9;
	static constexpr std::int32_t tileLayer = 10;
	static constexpr std::int32_t tileHitboxLayer = 11;
	static constexpr std::int32_t itemLayer = 12;
	static constexpr std::int32_t entityHitboxLayer = 13;
	static constexpr std::int32_t playerHitboxLayer = 14;
	static constexpr std::int32_t tileCheckLayer = 15;
	static constexpr std::int32_t worldBorderLayer = 16;
	static constexpr std::int32_t playerAlwaysActiveLayer = 18;
	static constexpr std::int32_t experienceLayer = 20;
	static constexpr std::int32_t entityAlwaysActiveLayer = 21;
	static constexpr std::int32_t entityInteractionHitboxLayer = 22;

	// Layer 8 gives 1 << 8 = 256. Masks are joined with |, and a set contains a layer when its &
	// with that layer's mask is not zero.
	static constexpr std::int32_t playerLayerMask = 1 << playerLayer;
	static constexpr std::int32_t entityLayerMask = 1 << entityLayer;
	static constexpr std::int32_t tileLayerMask = 1 << tileLayer;
	static constexpr std::int32_t tileHitboxLayerMask = 1 << tileHitboxLayer;
	static constexpr std::int32_t itemLayerMask = 1 << itemLayer;
	static constexpr std::int32_t entityHitboxLayerMask = 1 << entityHitboxLayer;
	static constexpr std::int32_t playerHitboxLayerMask = 1 << playerHitboxLayer;
	static constexpr std::int32_t tileCheckLayerMask = 1 << tileCheckLayer;
	static constexpr std::int32_t playerAlwaysActiveLayerMask = 1 << playerAlwaysActiveLayer;
	static constexpr std::int32_t experienceLayerMask = 1 << experienceLayer;
	static constexpr std::int32_t entityAlwaysActiveLayerMask = 1 << entityAlwaysActiveLayer;
	static constexpr std::int32_t entityInteractionHitboxLayerMask = 1 << entityInteractionHitboxLayer;
	// Bits 13 and 14 together, 8192 + 16384 = 24576.
	static constexpr std::int32_t humanoidHitboxLayerMask = entityHitboxLayerMask | playerHitboxLayerMask;
};

} // namespace tolvaren
