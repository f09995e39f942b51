/*
 * Reads the text of a rig into steps that put grids, add lumps or draw outlines, and checks it on
 * the way. ReadRig takes size and frame count from the head line first, because the steps need the
 * count to check their lists of values. Mistakes end the reading through Fail, with the place of
 * the line concerned.
 */
#include "Sprite.h"

#include <algorithm>

namespace forge {

OutlineStyle ReadOutline(const Place &place, const std::string &text) {
	const std::vector<std::string> parts = Split(text, ',');
	if (parts.size() != 2)
		Fail(place, "an outline is SHARE,COLOUR, not '" + text + "'");
	const OutlineStyle style{ToInt(place, parts[0]), ToColor(place, parts[1])};
	// Mix weighs the neighbour with 100 - share, so other values could push a channel out of its
	// byte.
	if (style.share < 0 || style.share > 100)
		Fail(place, "the share of an outline is 0 to 100");
	return style;
}

// Accepts one value or one per frame: with 4 frames, `1` and `1,2,3,4` pass and `1,2` fails. A
// single value is not repeated, so users of the result must handle both sizes.
std::vector<std::string> SplitFrames(const Place &place, const std::string &text, int frames) {
	std::vector<std::string> words = Split(text, ',');
	if (words.size() != 1 && static_cast<int>(words.size()) != frames)
		Fail(place,
			"'" + text + "' has " + std::to_string(words.size()) + " values for " + std::to_string(frames) + " frames");
	return words;
}

namespace {

void ReadStepOption(Rig::Step &step, const std::string &word, int frames) {
	using Step = Rig::Step;
	// Options that hold numbers per frame share one branch; the table leads from the name to the
	// field.
	constexpr std::pair<std::string_view, std::vector<int> Step::*> frameNumbers[] = {
		{"dx", &Step::dx}, {"dy", &Step::dy}, {"tone", &Step::tone}, {"turn", &Step::turn}, {"mirror", &Step::mirror}};
	const std::size_t equals = word.find('=');
	const std::string name = word.substr(0, equals);
	const std::string value = equals == std::string::npos ? "" : word.substr(equals + 1);
	const auto numbers = std::ranges::find(frameNumbers, name, [](const auto &entry) { return entry.first; });
	const Place &place = step.place;
	// Bare words are compared first. `mirror` is also in the table, where it would be read as a
	// list without a value.
	if (word == "dark")
		step.tone = {-1};
	else if (word == "snow")
		step.snow = true;
	else if (word == "mirror")
		step.mirror = {1};
	else if (numbers != std::end(frameNumbers)) {
		std::vector<int> &target = step.*numbers->second;
		// Drops the earlier content, so a repeated option replaces its values.
		target.clear();
		for (const std::string &part : SplitFrames(place, value, frames))
			target.push_back(ToInt(place, part));
	} else if (name == "wave")
		step.waveFrom = ToInt(place, value);
	else if (name == "alpha")
		step.alpha = std::clamp(ToInt(place, value), 0, 255);
	else if (name == "ramps")
		for (const std::string &part : Split(value, ',')) {
			// Counted from 1 in the text and from 0 in the step: `ramps=2,1` stores 1 and 0. A
			// repeated option appends.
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
		// Without a second word the step keeps the outline style it starts with.
		if (line.words.size() == 2)
			step.outline = ReadOutline(line.place, line.words[1]);
		return step;
	}
	if (kind != "put" && kind != "lump")
		Fail(line.place, "unknown step '" + kind + "' (put, lump, outline)");
	step.kind = kind == "put" ? Rig::Step::Put : Rig::Step::Lump;
	step.grids = SplitFrames(line.place, line.Word(1, "grid"), frames);
	step.x = ToInt(line.place, line.Word(2, "place"));
	step.y = ToInt(line.place, line.Word(3, "place"));
	// Words 1 to 3 are the grid and its place; what follows are options in free order.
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
	// One check for three numbers: the smallest must be at least 1 and the largest at most 512.
	if (std::min({rig.width, rig.height, rig.frames}) < 1 || std::max({rig.width, rig.height, rig.frames}) > 512)
		Fail(head.place, "width, height and frames of a rig are 1 to 512");
	for (const Line &line : lines)
		rig.steps.push_back(ReadStep(line, rig.frames));
	return rig;
}

} // namespace forge
