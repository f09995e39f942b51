#pragma once

namespace tolvaren {

// The families of creatures and players, which decide who fights whom.
struct FamilyId {
	static constexpr const char *player = "player";
	static constexpr const char *beast = "beast";
	static constexpr const char *animals = "animals";
	static constexpr const char *protector = "protector";
};

} // namespace tolvaren
