/*
 * Decides in each frame whether the player may go on. The first call loads earlier answers from
 * the device; after that, the click functions change the shared fields, and the next call sees
 * this and either saves the answers or picks the page to show.
 */
#include "model/device/Consent.h"

#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "io/TagCompound.h"
#include "model/device/ConsentScreen.h"
#include "model/device/DeviceFile.h"

namespace tolvaren {

namespace {

constexpr const char *agreementFile = "agreement.dat";

bool hasReadAgreement = false;

} // namespace

bool Consent::ComplyWithRegulation(ConsentScreen &screen) {
	if (!hasReadAgreement) {
		// Set before the read, so a missing file is not looked for again in each frame.
		hasReadAgreement = true;
		if (const std::shared_ptr<TagCompound> tag = DeviceFile::Read(agreementFile)) {
			tag->TryGetDeserialize("agree_game_privacy", _complyWithGamePrivacy);
			tag->TryGetDeserialize("agree_vensa_privacy", _complyWithVensaPrivacy);
			tag->TryGetDeserialize("age", _userAge);
			TolvarenDebug::Log(Format("Read Game : {0}, Read Vensa : {1}, Age : {2}", _complyWithGamePrivacy,
				_complyWithVensaPrivacy, _userAge));
		}
	}
	// An age of 0 means that none has been given, so the partner's page is shown even if both
	// policies are agreed to.
	if (_complyWithGamePrivacy && _complyWithVensaPrivacy && _userAge != 0) {
		TagCompound tag;
		tag.SetSerialize("agree_game_privacy", true);
		tag.SetSerialize("agree_vensa_privacy", true);
		tag.SetSerialize("age", _userAge);
		DeviceFile::Write(agreementFile, tag);
		return true;
	}
	if (!_complyWithGamePrivacy)
		screen.ShowGamePolicy();
	else
		screen.ShowVensaPolicy(ToText(screen.GetAge()), screen.GetAge() >= 1);
	return false;
}

void Consent::AgreeVensaPolicyClick(const ConsentScreen &screen) {
	// An age such as 0.9 would be cut to 0 below and count as not given. From 1 on, the fraction
	// is dropped: 17.8 becomes 17.
	if (screen.GetAge() < 1)
		return;
	_userAge = static_cast<std::int32_t>(screen.GetAge());
	_complyWithVensaPrivacy = true;
}

} // namespace tolvaren
