#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace tolvaren {

// The families of creatures and players, which decide who fights whom.
struct FamilyId {
	static constexpr const char *player = "player";
	static constexpr const char *beast = "beast";
	static constexpr const char *animals = "animals";
	static constexpr const char *protector = "protector";

	// One bit for each family that passes the test. Hitboxes carry the families of their owners in this form.
	template<class Test> static std::uint32_t BitsWhere(Test test) {
		std::uint32_t bits = 0;
		for (const std::string_view family : {player, beast, animals, protector})
			bits = bits << 1 | (test(family) ? 1 : 0);
		return bits;
	}
};

} // namespace tolvaren
