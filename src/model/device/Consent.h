#pragma once

#include <cstdint>

namespace tolvaren {

class ConsentScreen;

// What the player has agreed to before the first start, kept in "agreement.dat".
class Consent {
public:
	// Asked once a frame before anything is loaded: true when the player has agreed to both policies
	// and told an age. Until then it says what the screen has to show.
	static bool ComplyWithRegulation(ConsentScreen &screen);
	static void AgreeGamePolicyClick() { _complyWithGamePrivacy = true; }
	static void AgreeVensaPolicyClick(const ConsentScreen &screen);

	static std::int32_t UserAge() { return _userAge; }

private:
	static inline std::int32_t _userAge = 0;
	static inline bool _complyWithGamePrivacy = false;
	static inline bool _complyWithVensaPrivacy = false;
};

} // namespace tolvaren
