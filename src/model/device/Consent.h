#pragma once

#include <cstdint>

namespace tolvaren {

class ConsentScreen;

// What the player has agreed to at the first start.
class Consent {
public:
	// Called once a frame, before content is loaded. True when the player has agreed to both policies and given an age;
	// until then it tells the screen which page to show.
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
