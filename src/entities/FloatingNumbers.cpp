/*
 * Moves a fixed stock of text renderers between a hidden pool and the list of those showing. Play
 * looks for a renderer by key and calls Take if there is none. PlayDamage and PlayHeal go through
 * Sum, which adds the new amount to the one on display, so repeated hits read as a running total.
 * Update advances the texts and gives the finished ones back.
 */
#include "entities/FloatingNumbers.h"

#include "foundation/SceneTemplate.h"
#include "foundation/TolvarenRandom.h"
#include "model/actors/DamageProperties.h"
#include "model/actors/HealProperties.h"

#include <algorithm>
#include <limits>

namespace tolvaren {

namespace {

constexpr int mostFloatingTexts = 30;

FloatingTextMeshRenderer &SpawnFloatingText() {
	auto &text = SceneTemplate::Instantiate<FloatingTextMeshRenderer>("UI/Prefabs/go_floating_text");
	text.Object().SetActive(false);
	return text;
}

} // namespace

FloatingNumbers::FloatingNumbers() : _hidden(SpawnFloatingText) {}

void FloatingNumbers::FillPool() {
	_hidden.Fill(mostFloatingTexts);
}

void FloatingNumbers::Update(float seconds) {
	std::erase_if(_showing, [&](const engine::Handle<FloatingTextMeshRenderer> &text) {
		text->TextUpdate(seconds);
		if (!text->IsDead())
			return false;
		text->Object().SetActive(false);
		_hidden.Return(*text);
		return true;
	});
	// A new notice pushes the older ones up, so that all can be read.
	float lowest = std::numeric_limits<float>::lowest();
	// Goes from the newest to the oldest, so each text can be placed above the one that came after
	// it. Texts without a key neither move nor push others.
	for (auto text = _showing.rbegin(); text != _showing.rend(); ++text)
		if (!(*text)->Played().key.empty())
			lowest = (*text)->StayAbove(lowest);
}

FloatingTextMeshRenderer *FloatingNumbers::TryFind(std::string_view key) const {
	// An empty key must not match, or all texts without a key would share one renderer.
	if (key.empty())
		return nullptr;
	const auto found = std::ranges::find_if(_showing, [=](const auto &text) { return text->Played().key == key; });
	return found == _showing.end() ? nullptr : found->Get();
}

FloatingTextMeshRenderer &FloatingNumbers::Take() {
	// At the limit, the rotation moves the oldest entry to the back, where it counts as the
	// newest, and the others keep their order.
	if (std::ssize(_showing) < mostFloatingTexts)
		_showing.emplace_back(_hidden.Take());
	else
		std::rotate(_showing.begin(), _showing.begin() + 1, _showing.end());
	return *_showing.back();
}

void FloatingNumbers::Play(const FloatingText &text) {
	// A renderer found by its key keeps its place in the list, so a growing number does not count
	// as newer.
	FloatingTextMeshRenderer *same = TryFind(text.key);
	(same ? *same : Take()).Play(text);
}

int FloatingNumbers::GetCountHelper(std::string_view key) const {
	const FloatingTextMeshRenderer *text = TryFind(key);
	return text ? text->Played().countHelper : 0;
}

void FloatingNumbers::PlayDamage(Vector3 position, const std::string &key, const DamageProperties &damage, bool isOwn) {
	RGBColor color = damage.damageType == DamageType::TrueDamage ? RGBColor{1, 0.5f, 0.5f} : RGBColor::red;
	// More green sets critical hits apart: for true damage it rises from 0.5 to 1.
	if (damage.isCritical)
		color.g += 0.5f;
	FloatingText text = Sum(position, key, damage.damage, color);
	// Damage to the local player stands out.
	if (isOwn) {
		text.startPosition.y += 0.45f;
		text.lineHeight *= 1.25f;
		text.pallor = 1;
		text.outline = {color.r * 0.75f, color.g * 0.4f, color.b * 0.4f};
	}
	Play(text);
}

void FloatingNumbers::PlayHeal(Vector3 position, const std::string &key, const HealProperties &heal) {
	Play(Sum(position, key, heal.heal, {0.15f, 0.85f, 0.05f}));
}

FloatingText FloatingNumbers::Sum(Vector3 position, const std::string &key, std::int32_t amount, RGBColor color) const {
	using Limits = std::numeric_limits<int>;
	// Adds in 64 bits, so that a long series stops at the limit instead of overflowing: 2147483647
	// plus 5 stays 2147483647.
	const auto sum = static_cast<int>(
		std::clamp<std::int64_t>(std::int64_t{amount} + GetCountHelper(key), Limits::min(), Limits::max()));
	position.x += TolvarenRandom::instanceRandom.NextFloat(-0.25f, 0.25f);
	position.y += 0.25f;
	return FloatingText::Amount(position, sum, color, key);
}

} // namespace tolvaren
