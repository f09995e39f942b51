#pragma once

#include "foundation/containers/Pool.h"
#include "render/FloatingTextMeshRenderer.h"

#include <string_view>

namespace tolvaren {

struct DamageProperties;
struct HealProperties;

// The numbers and notices that pop up in a world; each device makes its own. A text with a key replaces the one still
// showing under that key, so that items picked up in a row read as one growing number. When all texts are in use, the
// oldest is replaced.
class FloatingNumbers {
public:
	FloatingNumbers();

	void FillPool();
	void Update(float seconds);

	void Play(const FloatingText &text);
	void PlayDamage(Vector3 position, const std::string &key, const DamageProperties &damage, bool isOwn);
	void PlayHeal(Vector3 position, const std::string &key, const HealProperties &heal);
	// The number that is shown under the key, or 0.
	int GetCountHelper(std::string_view key) const;

private:
	FloatingTextMeshRenderer *TryFind(std::string_view key) const;
	FloatingTextMeshRenderer &Take();
	FloatingText Sum(Vector3 position, const std::string &key, std::int32_t amount, RGBColor color) const;

	Pool<FloatingTextMeshRenderer> _hidden;
	std::vector<engine::Handle<FloatingTextMeshRenderer>> _showing; // in order of appearance
};

} // namespace tolvaren
