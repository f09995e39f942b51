#pragma once

#include <cstdint>
#include <memory>

namespace tolvaren {

class IDataContainer;
class TagCompound;

enum class DamageType : std::uint8_t {
	NormalDamage,
	TrueDamage, // no armour helps
};

struct DamageProperties {
	std::int32_t damage = 0;
	bool isCritical = false;
	DamageType damageType = DamageType::NormalDamage;
	std::int32_t armorPenetration = 0;                 // points of armour that the hit ignores
	float armorPenetrationPercentage = 0;              // the same as a share: 0.25 is a quarter
	bool shouldNotify = true;                          // false: no sound, no number, and the target does not flash
	bool ignoreImunityFrames = false;                  // also hurts right after another hit
	std::shared_ptr<TagCompound> otherProperties = {}; // flags of a special hit, such as "can_hit_water"; often none
	bool syncOtherProperties = false;                  // whether messages carry them

	void WriteMessage(IDataContainer &container) const;
	static DamageProperties ReadMessageCreate(IDataContainer &container);
};

} // namespace tolvaren
