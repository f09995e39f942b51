/*
 * Sends a hit through a message and rebuilds it on the other side. Both functions must handle the
 * same fields in the same order, since the values carry no names.
 */
#include "model/actors/DamageProperties.h"

#include "io/IDataContainer.h"
#include "io/TagCompound.h"

namespace tolvaren {

void DamageProperties::WriteMessage(IDataContainer &container) const {
	container.WriteInt(damage);
	container.WriteBool(isCritical);
	container.WriteByte(static_cast<std::uint8_t>(damageType));
	container.WriteInt(armorPenetration);
	container.WriteFloat(armorPenetrationPercentage);
	container.WriteBool(shouldNotify);
	container.WriteBool(ignoreImunityFrames);
	// syncOtherProperties is not sent itself. When it is false, null goes out even if the hit has
	// properties.
	TagSerializerIO::WriteOptionalTag(container, syncOtherProperties ? otherProperties.get() : nullptr);
}

DamageProperties DamageProperties::ReadMessageCreate(IDataContainer &container) {
	DamageProperties hit;
	hit.damage = container.ReadInt();
	hit.isCritical = container.ReadBool();
	hit.damageType = static_cast<DamageType>(container.ReadByte());
	hit.armorPenetration = container.ReadInt();
	hit.armorPenetrationPercentage = container.ReadFloat();
	hit.shouldNotify = container.ReadBool();
	hit.ignoreImunityFrames = container.ReadBool();
	hit.otherProperties = TagSerializerIO::ReadOptionalTag(container);
	// Derived from what arrived, so a hit that is passed on in another message carries its
	// properties again.
	hit.syncOtherProperties = hit.otherProperties != nullptr;
	return hit;
}

} // namespace tolvaren
