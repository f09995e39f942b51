#pragma once

#include <cstdint>
#include <string_view>

namespace tolvaren {

struct CallerWorld;

enum class AgroType : std::uint8_t { Friendly, Neutral, Hostile };

// Whoever is on a side (see FamilyId): creatures and players. Nobody changes sides after spawning.
class IFamilyListener {
public:
	virtual ~IFamilyListener() = default;

	virtual bool ContainsFamily(std::string_view family) const = 0;
	virtual bool CurrentAgroAt(const CallerWorld &, AgroType) const { return false; }
};

} // namespace tolvaren
