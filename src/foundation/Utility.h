#pragma once

#include "foundation/MinMax.h"
#include "foundation/TolvarenRandom.h"
#include "foundation/Types.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <algorithm>
#include <cstdint>
#include <type_traits>
#include <vector>

namespace tolvaren {

// Angles run counter-clockwise from the x axis.
struct Utility {
	static constexpr float divide3600 = 1.f / 3600;
	static constexpr float divide86400 = 1.f / 86400;
	static constexpr const char *gameSceneName = "scene_game";
	static constexpr const char *menuSceneName = "scene_menu";
	static constexpr Color fullRGBAColor{1, 1, 1, 1};
	static constexpr Color fullRGB50AColor{1, 1, 1, 0.5f};
	static constexpr Vector2 humanoidColliderSize{0.2f, 0.6f};
	static constexpr Vector2 entityHumanoidHitboxSize{0.75f, 0.75f};
	static constexpr std::uint8_t shadowAlpha = 100;
	static constexpr Color32 shadowColor{255, 255, 255, shadowAlpha};

	static float GetAngle(Vector2 position, Vector2 toPosition) { return GetAngle(toPosition - position); }
	static float GetAngle(Vector2 direction);
	static Vector2 GetDirection(float angle);

	// The upward speed with which a lobbed projectile lands at the target, or at maxDistance if that is nearer.
	static float CalculateSmoothParabola(
		Vector2 fromPosition, Vector2 targetPosition, float maxDistance, float speed, float gravity);

	static constexpr bool CheckBitsActive(std::int32_t bits, std::int32_t index) { return bits >> (index & 31) & 1; }
	static constexpr float Percentage(float value, float minValue, float maxValue) {
		return (value - minValue) / (maxValue - minValue) * 100;
	}

	// A range around a colour: each channel lower and higher by minMaxAdd, with the same alpha.
	static constexpr MinMax<Color32> CreateColor32MinMax(Color32 input, std::uint8_t minMaxAdd) {
		const auto lower = [=](int channel) { return static_cast<std::uint8_t>(std::max(channel - minMaxAdd, 0)); };
		const auto higher = [=](int channel) { return static_cast<std::uint8_t>(std::min(channel + minMaxAdd, 255)); };
		return {{lower(input.r), lower(input.g), lower(input.b), input.a},
			{higher(input.r), higher(input.g), higher(input.b), input.a}};
	}

	template<class T> static bool ContainsItem(const std::vector<T> &input, const std::type_identity_t<T> &value) {
		return std::find(input.begin(), input.end(), value) != input.end();
	}
	// Whether the vectors have an item in common.
	template<class T> static bool ContainsItem(const std::vector<T> &input, const std::vector<T> &set) {
		return std::find_first_of(input.begin(), input.end(), set.begin(), set.end()) != input.end();
	}

	// An empty collection gives a default item or key, and still draws a number.
	template<class T> static T GetRandomElement(TolvarenRandom &random, const OrderedSet<T> &collection) {
		const std::int32_t index = random.NextInt(0, collection.Count());
		return collection.IsEmpty() ? T{} : collection.ElementAt(index);
	}
	template<class Key, class Value>
	static Key GetRandomKeyElement(TolvarenRandom &random, const UnsafeDictionary<Key, Value> &collection) {
		const std::int32_t index = random.NextInt(0, collection.Count());
		return collection.IsEmpty() ? Key{} : collection.ElementAt(index).key;
	}
};

} // namespace tolvaren
