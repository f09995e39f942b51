#pragma once

#include <string>

namespace tolvaren {

// Asks a new player for consent: a page with the game's policy, then one with the policy of the advertising partner and
// a slider for the player's age.
class ConsentScreen {
public:
	virtual ~ConsentScreen() = default;

	virtual void ShowGamePolicy() = 0;
	// Shows the partner's page. Unless `canAgree` is set, its button is disabled and half transparent.
	virtual void ShowVensaPolicy(const std::string &age, bool canAgree) = 0;
	virtual float GetAge() const = 0; // from the slider
};

} // namespace tolvaren
