#include "Sprite.h"

#include <algorithm>

namespace forge {

std::optional<OutlineStyle> ReadOutline(const Place &place, const std::string &text) {
	if (text == "none")
		return std::nullopt;
	const std::vector<std::string> parts = Split(text, ',');
	if (parts.size() != 2)
		Fail(place, "an outline is 'none' or SHARE,COLOUR, not '" + text + "'");
	const OutlineStyle style{ToInt(place, parts[0]), ToColor(place, parts[1])};
	if (style.share < 0 || style.share > 100)
		Fail(place, "the share of an outline is 0 to 100");
	return style;
}

namespace {

// Numbers for the frames: one for all or one each.
std::vector<int> ReadFrameNumbers(const Place &place, const std::string &text, int frames) {
	std::vector<int> numbers;
	for (const std::string &part : Split(text, ','))
		numbers.push_back(ToInt(place, part));
	if (numbers.size() != 1 && static_cast<int>(numbers.size()) != frames)
		Fail(place,
			"'" + text + "' has " + std::to_string(numbers.size()) + " values for " + std::to_string(frames) +
				" frames");
	return numbers;
}

void ReadStepOption(Rig::Step &step, const std::string &word, int frames) {
	const std::size_t equals = word.find('=');
	const std::string name = word.substr(0, equals);
	const std::string value = equals == std::string::npos ? "" : word.substr(equals + 1);
	const Place &place = step.place;
	if (word == "dark")
		step.tone = {-1};
	else if (word == "snow")
		step.snow = true;
	else if (word == "mirror")
		step.mirror = {1};
	else if (name == "mirror")
		step.mirror = ReadFrameNumbers(place, value, frames);
	else if (name == "dx")
		step.dx = ReadFrameNumbers(place, value, frames);
	else if (name == "dy")
		step.dy = ReadFrameNumbers(place, value, frames);
	else if (name == "tone")
		step.tone = ReadFrameNumbers(place, value, frames);
	else if (name == "turn")
		step.turn = ReadFrameNumbers(place, value, frames);
	else if (name == "wave")
		step.waveFrom = ToInt(place, value);
	else if (name == "alpha")
		step.alpha = std::clamp(ToInt(place, value), 0, 255);
	else if (name == "ramps")
		for (const std::string &part : Split(value, ',')) {
			step.ramps.push_back(ToInt(place, part) - 1);
			if (step.ramps.back() < 0)
				Fail(place, "ramps are counted from 1");
		}
	else
		Fail(place, "unknown option '" + word + "'");
}

Rig::Step ReadStep(const Line &line, int frames) {
	Rig::Step step;
	step.place = line.place;
	const std::string &kind = line.words[0];
	if (kind == "outline") {
		step.kind = Rig::Step::Outline;
		if (line.words.size() > 2)
			Fail(line.place, "unknown option '" + line.words[2] + "'");
		if (line.words.size() == 2)
			step.outline = ReadOutline(line.place, line.words[1]).value_or(OutlineStyle{0, {}});
		return step;
	}
	if (kind != "put" && kind != "lump")
		Fail(line.place, "unknown step '" + kind + "' (put, lump, outline)");
	step.kind = kind == "put" ? Rig::Step::Put : Rig::Step::Lump;
	step.grids = Split(line.Word(1, "grid"), ',');
	if (step.grids.size() != 1 && static_cast<int>(step.grids.size()) != frames)
		Fail(line.place, std::to_string(step.grids.size()) + " grids for " + std::to_string(frames) + " frames");
	step.x = ToInt(line.place, line.Word(2, "place"));
	step.y = ToInt(line.place, line.Word(3, "place"));
	for (std::size_t i = 4; i < line.words.size(); i++)
		ReadStepOption(step, line.words[i], frames);
	return step;
}

} // namespace

Rig ReadRig(const Line &head, std::span<const Line> lines) {
	Rig rig;
	rig.width = ToInt(head.place, head.Word(2, "width"));
	rig.height = ToInt(head.place, head.Word(3, "height"));
	rig.frames = ToInt(head.place, head.Word(4, "number of frames"));
	if (std::min({rig.width, rig.height, rig.frames}) < 1 || std::max({rig.width, rig.height, rig.frames}) > 512)
		Fail(head.place, "width, height and frames of a rig are 1 to 512");
	for (const Line &line : lines)
		rig.steps.push_back(ReadStep(line, rig.frames));
	return rig;
}

} // namespace forge
