/*
 * Brings the WAV files in the target folder into line with the list. A stamp comparison first
 * decides whether there is anything to do. If there is, each listed line is paired with the code
 * that makes that sound, and only when the two sides match one to one are the clips rendered, on
 * several cores at once. The stamp is written last, so a run that throws earlier leaves the old
 * one in place.
 */
#include "sound/Sounds.h"

#include "Output.h"
#include "Text.h"
#include "sound/Clips.h"
#include "sound/WaveFile.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>

namespace forge {

namespace {

// A text that changes when one of the files does.
std::string Fingerprint(const std::vector<std::filesystem::path> &files) {
	// Only size and modification time count, the contents are not read. A file that does not exist
	// makes this throw.
	std::ostringstream text;
	for (const std::filesystem::path &file : files)
		text << std::filesystem::file_size(file) << ' '
			 << std::filesystem::last_write_time(file).time_since_epoch().count() << '\n';
	return text.str();
}

// A file that cannot be opened gives an empty string, so a first run without a stamp simply finds
// no match.
std::string ReadText(const std::filesystem::path &file) {
	std::ifstream in(file, std::ios::binary);
	return {std::istreambuf_iterator<char>(in), {}};
}

} // namespace

void WriteSounds(const std::filesystem::path &source, const std::filesystem::path &target) {
	const std::filesystem::path list = source / "sounds.tsv";
	const std::filesystem::path stamp = target / "Audio" / "sounds.stamp";
	const std::vector<Line> listed = ReadTable(list); // The first word is the path.
	const auto fileOf = [&](const Line &sound) { return target / (sound.words[0] + ".wav"); };

	std::string fingerprint;
	// Where this path does not exist, the fingerprint stays empty and the early return is skipped,
	// so every run renders all clips.
	const std::filesystem::path program = "/proc/self/exe";
	if (std::filesystem::exists(program)) {
		fingerprint = Fingerprint({std::filesystem::canonical(program), list});
		if (ReadText(stamp) == fingerprint &&
			std::ranges::all_of(listed, [&](const Line &sound) { return std::filesystem::exists(fileOf(sound)); }))
			return;
	}

	std::map<std::string, const ClipMaker *> makers;
	for (const ClipMaker &maker : ClipMakers())
		if (!makers.emplace("Audio/Sounds/" + maker.name, &maker).second)
			throw std::runtime_error("two families make the sound " + maker.name);
	std::vector<std::pair<const ClipMaker *, std::filesystem::path>> work;
	for (const Line &sound : listed) {
		const auto found = makers.find(sound.words[0]);
		if (found == makers.end())
			Fail(sound.place, "nothing makes the sound " + sound.words[0]);
		work.emplace_back(found->second, fileOf(sound));
		// Claimed makers leave the map. A sound listed twice therefore fails at its second line,
		// and whatever remains after the loop was never listed.
		makers.erase(found);
	}
	if (!makers.empty())
		throw std::runtime_error(list.string() + ": the sound " + makers.begin()->first + " is made but not listed");

	// Long clips first, so that no core is left alone with one at the end.
	std::ranges::stable_sort(work, std::ranges::greater{}, [](const auto &one) { return one.first->seconds; });
	OnAllCores(static_cast<int>(work.size()), [&](int i) {
		const auto &[maker, file] = work[static_cast<std::size_t>(i)];
		WriteIfChanged(file, ToWaveFile(maker->make()));
	});
	WriteIfChanged(stamp, {fingerprint.begin(), fingerprint.end()});
}

} // namespace forge
