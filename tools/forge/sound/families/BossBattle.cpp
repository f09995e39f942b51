// The music of the boss fights: 40 bars in D minor, which take exactly a minute. The motif D, A, G sharp, A comes back
// again and again.
#include "sound/Clips.h"

#include <algorithm>
#include <array>
#include <sstream>
#include <stdexcept>

namespace forge {

namespace {

// In seconds: 0.375. A bar takes 1.5 seconds and the 40 bars take 60, which must agree with the
// length given to the Loop at the end.
constexpr float beat = 60.0f / 160;
constexpr int barBeats = 4;

// An instrument whose line is left empty is silent in that section. The designated initializers
// below must name the fields in the order in which they are declared here.
struct Section {
	int bars;
	// A note name, with "m" at the end for minor. Bass, strings and pad take their notes from
	// here, and too few chords throw as soon as one of them reaches the bar without one.
	std::string chords{}; // One per bar.
	// Melodies: each note and its length in beats; "-" is a rest.
	std::string brass{};
	std::string violins{};
	std::string bell{};
	// Sixteen steps per bar, from . (nothing) to 9 (loudest); a line shorter than the section repeats.
	std::string bass{};
	// The digits set only the loudness. Which note of the chord is played follows from the step.
	std::string strings{};
	std::string kick{};
	std::string snare{};
	std::string toms{};
	std::string hat{};
	// Loudness of the held chords, 0 for none.
	float pad = 0;
	// Moves the strings up by this many octaves.
	int stringsOctave = 0;
	// One cymbal stroke on the first beat of the section.
	bool crash = false;
};

// Eight bars, so the lengths must add up to 32 beats, or PlayMelody throws. The double spaces
// between bars are only for the reader. This string and the next must stay above the table that
// copies them, as globals in one file are initialized from top to bottom.
const std::string theme =
	"D4 1.5 A4 1.5 G#4 .5 A4 .5  F4 2 E4 1 D4 1  D4 1.5 Bb4 1.5 A4 .5 Bb4 .5  A4 2 G4 .5 F4 .5 E4 1  "
	"D4 1.5 A4 1.5 G#4 .5 A4 .5  Bb4 2 A4 1 G4 1  G4 1.5 Eb5 1.5 D5 .5 Bb4 .5  C#5 2.5 A4 .5 C#5 .5 E5 .5";
// The theme in the same rhythm, an octave higher up to the first note of the seventh bar. From
// there it goes its own way, because the octave would climb to E6.
const std::string themeAbove =
	"D5 1.5 A5 1.5 G#5 .5 A5 .5  F5 2 E5 1 D5 1  D5 1.5 Bb5 1.5 A5 .5 Bb5 .5  A5 2 G5 .5 F5 .5 E5 1  "
	"D5 1.5 A5 1.5 G#5 .5 A5 .5  Bb5 2 A5 1 G5 1  G5 1.5 Bb5 1.5 A5 .5 G5 .5  A5 2.5 E5 .5 G5 .5 A5 .5";

// The sections play in this order without gaps, and their bars must add up to 40 to fill the loop.
const std::array<Section, 7> battle{{
	// The drums call; low brass spells out the motif.
	{.bars = 4,
		.chords = "Dm Dm Eb A",
		.brass = "D3 2.5 A3 1.5  G#3 1 A3 3  G3 2.5 Bb3 1.5  A3 3 C#4 1",
		.bass = "9.769.769.769.76",
		.strings = "7...5...7...5.5.",
		.kick = "9.......9.......",
		.toms = "9..7..7.9..7.777",
		.hat = "....4.......4...",
		.crash = true},
	{.bars = 8,
		.chords = "Dm Dm Bb A Dm Gm Eb A",
		.brass = theme,
		.bass = "9.769.769.769.76",
		.strings = "7446446474464464",
		.kick = "9.....7.9..7....",
		.snare = "....8.......8...",
		.hat = "5.3.5.3.5.3.5.3.",
		.crash = true},
	// The same melody, with violins above and busier drums.
	{.bars = 8,
		.chords = "Dm Dm Bb A Dm Gm Eb A",
		.brass = theme,
		.violins = themeAbove,
		.bass = "9.769.769.769.76",
		.strings = "8557557585575575",
		.kick = "9..7..7.9..7..7.",
		.snare = "....9..3....9.3.",
		.hat = "5353535353535353",
		.pad = 0.6f,
		.crash = true},
	// A quiet part: a bell over held chords, and a few drum strokes.
	{.bars = 4,
		.chords = "Dm Bb Gm A",
		.bell = "D5 2 A5 2  G#5 1 A5 1 F5 2  D5 2 Bb5 2  A5 4",
		.bass = "9...............",
		.toms = "9.........5.6...",
		.pad = 1,
		.crash = true},
	// Brass and violins climb, and the drums grow denser.
	{.bars = 4,
		.chords = "A Bb Gm A",
		.brass = "E3 2 F3 2  F3 2 D4 2  G3 2 Bb3 2  A3 1 C#4 1 E4 1 G4 1",
		.violins = "E4 2 G4 2  F4 2 Bb4 2  G4 2 D5 2  E5 1 G5 1 Bb5 1 C#6 1",
		.bass = "9...9...9...9...9.9.9.9.9.9.9.9.9.9.9.9.9.9.9.9.9999999999999999",
		.strings = "5...5...5...5...5.5.5.5.5.5.5.5.64646464646464647575757575757575",
		.kick = "9...9...9...9...",
		.snare = "................2.2.2.2.3.3.3.3.33334444444455555555666677778899",
		.toms = "................................................9..7..9.9.9.9999",
		.pad = 0.7f},
	// A new melody, which begins with the motif.
	{.bars = 8,
		.chords = "Dm Bb F C Gm Dm Eb A",
		.brass = "D4 1.5 A4 1.5 G#4 .5 A4 .5  Bb4 2 F4 2  A4 2 F4 2  G4 3 E4 1  "
				 "G4 2 Bb4 2  D4 1.5 A4 1.5 G#4 .5 A4 .5  Bb4 2 G4 2  A4 2 C#5 2",
		.violins = "D5 3 E5 .5 F5 .5  F5 2 D5 2  C5 1.5 F5 1.5 A5 1  G5 3 E5 1  "
				   "D5 1.5 G5 1.5 Bb5 1  A5 2 F5 1 D5 1  Eb5 1.5 G5 1.5 Bb5 1  A5 1.5 G5 .5 E5 1 C#5 1",
		.bass = "9.779.779.779.77",
		.strings = "8557557585575575",
		.kick = "9.779.779.779.77",
		.snare = "....9.......9..4",
		.hat = "6.4.6.4.6.4.6.4.",
		.pad = 1,
		.stringsOctave = 1,
		.crash = true},
	// Brass and violins play the same line, and the drums lead back to the beginning.
	{.bars = 4,
		.chords = "Dm Dm Eb A",
		.brass = "D4 .5 D4 .5 F4 .5 D4 .5 G#4 .5 G4 .5 F4 1  D4 .5 D4 .5 F4 .5 D4 .5 Bb4 .5 A4 1.5  "
				 "Eb4 .5 Eb4 .5 G4 .5 Eb4 .5 Bb4 .5 A4 .5 G4 1  A3 .5 A3 .5 C#4 .5 E4 .5 A4 2",
		.violins = "D5 .5 D5 .5 F5 .5 D5 .5 G#5 .5 G5 .5 F5 1  D5 .5 D5 .5 F5 .5 D5 .5 Bb5 .5 A5 1.5  "
				   "Eb5 .5 Eb5 .5 G5 .5 Eb5 .5 Bb5 .5 A5 .5 G5 1  A4 .5 A4 .5 C#5 .5 E5 .5 A5 2",
		.bass = "9.9.9.9.9.9.9...",
		.kick = "9.9.9.9.9.9.9...9.9.9.9.9.9.....9.9.9.9.9.9.9...9.9.9.9.9.......",
		.snare = "....8.......8.......8.......8.......8.......8.......8...5.6.7799",
		.toms = "................................................9.......99779977",
		.hat = "5...5...5...5...",
		.pad = 0.5f,
		.crash = true},
}};

// How an instrument makes its notes from saw waves and a filter.
struct Voice {
	// At most 3, since PlayNote keeps three phases.
	int saws = 2;
	// The distance between neighboring saws as a part of the pitch. Three saws at 0.004 play at
	// 0.996, 1 and 1.004 times the note.
	float detune = 0.004f;
	float bright = 3;    // The filter's frequency at the start, as a multiple of the note's; at most 9000 Hz.
	float dark = 2;      // The same once the note is held.
	float darken = 0.2f; // The time constant of that change.
	// Seconds of the linear rise at the start.
	float attack = 0.01f;
	// Time constant of the decay while the note is held. A large value keeps the note almost
	// steady.
	float fade = 10;
	// Seconds by which the sound outlasts the note.
	float release = 0.05f;
	// Largest change of pitch, as a part of it. It is reached only after 0.4 seconds, so short
	// notes stay nearly straight.
	float vibrato = 0;
	// How hard the note is pushed into tanh. At 0 that step is left out.
	float drive = 0;
};

// Starts bright and darkens within a fraction of a second, which gives each note a plucked edge.
constexpr Voice bassVoice{.saws = 2,
	.detune = 0.003f,
	.bright = 14,
	.dark = 4,
	.darken = 0.06f,
	.attack = 0.002f,
	.fade = 0.25f,
	.release = 0.02f,
	.drive = 2};
constexpr Voice stringVoice{.saws = 3,
	.detune = 0.006f,
	.bright = 12,
	.dark = 4,
	.darken = 0.05f,
	.attack = 0.006f,
	.fade = 0.09f,
	.release = 0.04f};
// Here dark is above bright, so the filter opens after the start of the note, the way a brass tone
// unfolds.
constexpr Voice brassVoice{.saws = 3,
	.detune = 0.004f,
	.bright = 2,
	.dark = 8,
	.darken = 0.07f,
	.attack = 0.03f,
	.fade = 2.5f,
	.release = 0.09f,
	.vibrato = 0.004f,
	.drive = 1};
constexpr Voice violinVoice{.saws = 3,
	.detune = 0.006f,
	.bright = 4,
	.dark = 8,
	.darken = 0.1f,
	.attack = 0.05f,
	.fade = 4,
	.release = 0.12f,
	.vibrato = 0.006f};
// Bright and dark are equal, so the filter stands still and darken has no effect.
constexpr Voice padVoice{.saws = 3,
	.detune = 0.009f,
	.bright = 2.5f,
	.dark = 2.5f,
	.attack = 0.35f,
	.fade = 20,
	.release = 0.5f,
	.vibrato = 0.004f};

// Keys count semitones, with 69 at 440 Hz. Twelve keys less halve that: 57 is 220 Hz.
float ToHz(int key) {
	return 440 * std::pow(2.0f, static_cast<float>(key - 69) / 12);
}

// A saw wave whose jump is rounded off, to avoid aliasing in high notes.
float Saw(float phase, float step) {
	// The phase runs from 0 to 1 and step is its advance per sample. Only within one step of the
	// jump is the line bent. At phase 0 the correction turns -1 into 0, and at phase = step it has
	// shrunk to nothing.
	float value = 2 * phase - 1;
	if (phase < step) {
		const float u = phase / step;
		value -= u + u - u * u - 1;
	} else if (phase > 1 - step) {
		// The mirror image before the jump: u runs from -1 to 0 and pulls the value from 1 down to
		// 0, where the other side takes over.
		const float u = (phase - 1) / step;
		value -= u * u + u + u + 1;
	}
	return value;
}

// Renders one note with its release, so the result is longer than the given seconds. Phases are
// drawn anew for each note, so that repeated notes are not identical.
Samples PlayNote(const Voice &voice, int key, float seconds, Dice &dice) {
	// Filter, vibrato and loudness target are worked out only every 32 samples, as doing so for
	// each sample would be costly.
	constexpr std::size_t controlStep = 32;
	const float hz = ToHz(key);
	Samples samples(static_cast<std::size_t>((seconds + voice.release) * sampleRate));
	std::array<float, 3> phases;
	for (float &phase : phases)
		phase = dice.Between(0, 1);
	// This frequency lacks the limit of 9000 Hz, but the loop tunes the filter at i = 0, before
	// the first sample passes.
	Filter filter(Band::Low, hz * voice.bright, 0.8f);
	float bend = 1;
	float level = 0;
	float step = 0;
	for (std::size_t i = 0; i < samples.size(); i++) {
		if (i % controlStep == 0) {
			const float time = static_cast<float>(i) / sampleRate;
			filter.Tune(
				std::min(9000.0f, hz * (voice.dark + (voice.bright - voice.dark) * std::exp(-time / voice.darken))));
			bend = 1 + voice.vibrato * std::min(1.0f, time / 0.4f) * Sine(5.3f * time);
			const float held = std::min(1.0f, time / voice.attack) * std::exp(-time / voice.fade);
			// Stays at 1 until the held time is over, then falls to 0 during the release. It is
			// squared below for a softer end.
			const float left = std::clamp((seconds + voice.release - time) / voice.release, 0.0f, 1.0f);
			// The level moves in a straight line to the new target and reaches it 32 samples
			// later. A sudden change would be heard as a click.
			step = (held * left * left - level) / controlStep;
		}
		level += step;
		float sum = 0;
		for (int saw = 0; saw < voice.saws; saw++) {
			const float apart =
				1 + voice.detune * (static_cast<float>(saw) - 0.5f * static_cast<float>(voice.saws - 1));
			const float turnStep = hz * bend * apart / sampleRate;
			float &phase = phases[static_cast<std::size_t>(saw)];
			// The advance is far below 1 for the notes used, so subtracting once is enough to wrap
			// the phase.
			phase += turnStep;
			if (phase >= 1)
				phase -= 1;
			sum += Saw(phase, turnStep);
		}
		const float out = filter(sum * 0.5f);
		samples[i] = (voice.drive > 0 ? std::tanh(out * (1 + voice.drive)) : out) * level;
	}
	return samples;
}

// "F", "C#" or "Bb", as semitones above C.
int ToSemitones(const std::string &name) {
	// The place of a letter is its distance from C: D is at 2, F at 5, B at 11. The dots stand for
	// the black keys and are refused as names.
	static const std::string white = "C.D.EF.G.A.B";
	const std::size_t place = white.find(name.at(0));
	if (place == std::string::npos || name[0] == '.')
		throw std::invalid_argument("no such note: " + name);
	// Looks for the signs anywhere in the name, so octave digits and the "m" of chords do no harm.
	// The flat is a small b and cannot be confused with the note B: "Bb" gives 11 - 1 = 10.
	return static_cast<int>(place) + (name.find('#') != std::string::npos) - (name.find('b') != std::string::npos);
}

// The three notes of a chord, in the octave that begins at `from`.
std::array<int, 3> ToChord(const std::string &name, int from) {
	const int root = ToSemitones(name);
	// Root, third and fifth. The third is 3 semitones up for minor and 4 for major.
	std::array<int, 3> keys{root, root + (name.back() == 'm' ? 3 : 4), root + 7};
	// Moves each note into the twelve keys from `from` on. With from = 50, "A" has 9, 13 and 16,
	// which become 57, 61 and 52. So the lowest key is not always the root. Adding 24 keeps the
	// left side of % from going negative.
	for (int &key : keys)
		key = from + (key - from % 12 + 24) % 12;
	std::ranges::sort(keys);
	return keys;
}

// The pitch drops from 210 to 50 Hz for the body, and a very short noise gives the click of the
// beater.
void Kick(Sketch &s) {
	s.Add(Tone{.hz = 50, .loudness = 1, .fade = 0.1f, .fromHz = 210, .glide = 0.025f});
	s.Add(Burst{.hz = 3000, .fade = 0.006f, .loudness = 0.7f});
}

// A short tone for the skin, and two bands of noise for the rattling wires.
void Snare(Sketch &s) {
	s.Add(Tone{.hz = 185, .loudness = 0.7f, .fade = 0.05f, .fromHz = 280});
	s.Add(Burst{.band = Band::Middle, .hz = 2300, .q = 0.6f, .fade = 0.065f, .loudness = 0.9f});
	s.Add(Burst{.band = Band::High, .hz = 4500, .fade = 0.05f, .loudness = 0.4f});
}

void Tom(Sketch &s) {
	s.Add(Tone{.hz = 72, .loudness = 1, .fade = 0.2f, .fromHz = 130, .glide = 0.04f});
	s.Add(Tone{.hz = 158, .loudness = 0.4f, .fade = 0.1f, .fromHz = 240, .glide = 0.03f});
	s.Add(Burst{.hz = 900, .fade = 0.03f, .loudness = 1});
}

void Hat(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 6500, .fade = 0.014f, .loudness = 0.8f});
}

// Two noises with long fades. Without the short rise they would begin with a hard click.
void Cymbal(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 3800, .fade = 0.45f, .loudness = 0.5f, .rise = 0.002f});
	s.Add(Burst{.band = Band::Middle, .hz = 5200, .q = 1.5f, .fade = 0.6f, .loudness = 0.3f, .rise = 0.002f});
}

struct Drum {
	std::array<Samples, 3> takes; // The same stroke at slightly different pitches.
	float pan;

	// Runs the recipe once per take, at pitches 1, 1.015 and 1.03. A recipe must therefore draw
	// its sound only into the sketch it is given.
	Drum(float seconds, float pan, const std::function<void(Sketch &)> &recipe) : pan(pan) {
		for (std::size_t i = 0; i < takes.size(); i++) {
			Sketch sketch(seconds, static_cast<std::uint32_t>(i), 1 + 0.015f * static_cast<float>(i));
			recipe(sketch);
			takes[i] = sketch.samples;
		}
	}
};

// Calls play with the step, counted from the start of the section, and a loudness from 1/9 for '1'
// to 1 for '9'.
template<typename Play> void PlaySteps(const std::string &steps, int bars, Play play) {
	if (steps.empty())
		return;
	// Refuses a line that would be cut off at the end. In 4 bars, 16 or 64 steps fit, but 48 do
	// not.
	if (static_cast<std::size_t>(bars * 16) % steps.size() != 0)
		throw std::invalid_argument("these steps do not fill " + std::to_string(bars) + " bars: " + steps);
	for (int step = 0; step < bars * 16; step++) {
		const char strength = steps[static_cast<std::size_t>(step) % steps.size()];
		if (strength != '.')
			play(step, static_cast<float>(strength - '0') / 9);
	}
}

// Each instrument has one of three reverbs.
class Orchestra {
public:
	// The three parts are as long as the loop, so times mean the same in all of them.
	explicit Orchestra(LoopSketch &loop)
		: _loop(loop), _band(loop.seconds, 1), _hall(loop.seconds, 2), _drums(loop.seconds, 3) {}

	// Adds one section to the three parts. Nothing reaches the loop itself before Finish.
	void Play(const Section &section, int firstBar) {
		const float start = static_cast<float>(firstBar * barBeats) * beat;
		std::vector<std::string> chords;
		std::istringstream words(section.chords);
		for (std::string chord; words >> chord;)
			chords.push_back(chord);
		const auto chordAt = [&](int step) { return chords.at(static_cast<std::size_t>(step / 16)); };
		// Four steps make a beat, so a step lasts about 0.094 seconds.
		const auto timeOf = [&](int step) { return start + static_cast<float>(step) * beat / 4; };

		PlaySteps(section.bass, section.bars, [&](int step, float loudness) {
			// The root in the twelve keys from 33 on, an octave higher in the last two steps of
			// each bar. For D that is 33 + (2 - 9 + 12) % 12 = 38, and then 50.
			const int key = 33 + (ToSemitones(chordAt(step)) - 33 % 12 + 12) % 12 + (step % 16 >= 14 ? 12 : 0);
			// A step is 0.25 beats long. Stopping at 0.22 keeps repeated notes apart.
			Add(_band, bassVoice, key, timeOf(step), beat * 0.22f, 0.34f * loudness, 0);
		});
		PlaySteps(section.strings, section.bars, [&](int step, float loudness) {
			// Places 0 to 2 are the notes of the chord from low to high, and 3 is the lowest an
			// octave up. The pattern has 8 steps, so it starts afresh twice per bar.
			constexpr std::array<std::size_t, 8> order{0, 2, 1, 2, 3, 2, 1, 2};
			const std::array<int, 3> chord = ToChord(chordAt(step), 50 + 12 * section.stringsOctave);
			const std::size_t place = order[static_cast<std::size_t>(step) % order.size()];
			Add(_band, stringVoice, place == 3 ? chord[0] + 12 : chord[place], timeOf(step), beat * 0.2f,
				0.3f * loudness, -0.45f);
		});
		// The three notes of a chord are spread to the left, the middle and the right.
		for (int bar = 0; section.pad > 0 && bar < section.bars; bar++) {
			float pan = -0.7f;
			for (const int key : ToChord(chordAt(bar * 16), 55)) {
				Add(_hall, padVoice, key, timeOf(bar * 16), beat * barBeats, 0.13f * section.pad, pan);
				pan += 0.7f;
			}
		}
		// Each note sounds twice, the second time an octave lower, more quietly and further to the
		// right.
		PlayMelody(section.brass, section.bars, start, [&](int key, float at, float seconds) {
			Add(_band, brassVoice, key, at, seconds, 0.36f, 0.25f);
			Add(_band, brassVoice, key - 12, at, seconds, 0.2f, 0.4f);
		});
		PlayMelody(section.violins, section.bars, start,
			[&](int key, float at, float seconds) { Add(_hall, violinVoice, key, at, seconds, 0.3f, -0.3f); });
		// The length of a note is ignored, since a bell rings until it fades. The sketch has the
		// pitch of the note, so the frequencies given to Ring are multiples of it.
		PlayMelody(section.bell, section.bars, start, [&](int key, float at, float) {
			Sketch bell(2.5f, static_cast<std::uint32_t>(key), ToHz(key));
			bell.Ring(1,
				{{1, 1, 0.9f, 0, 0.002f}, {2.01f, 0.4f, 0.6f, 0, 0.002f}, {2.76f, 0.3f, 0.35f}, {5.4f, 0.15f, 0.12f}});
			_hall.Add(bell.samples, at, 0.3f, 0.2f);
		});

		const auto strike = [&](const Drum &drum, const std::string &steps, float volume) {
			PlaySteps(steps, section.bars, [&](int step, float loudness) {
				// A random take for each stroke, so that fast rolls do not sound mechanical.
				const Samples &take = drum.takes[static_cast<std::size_t>(_loop.dice.Between(0, 2.99f))];
				// Squaring widens the range of the digits: a '5' gets 0.31 of the loudness, not
				// 0.56.
				_drums.Add(take, timeOf(step), volume * loudness * loudness, drum.pan);
			});
		};
		strike(_kick, section.kick, 0.58f);
		strike(_snare, section.snare, 0.55f);
		strike(_tom, section.toms, 0.48f);
		strike(_hat, section.hat, 0.45f);
		if (section.crash)
			_drums.Add(_cymbal.takes[0], start, 0.4f, _cymbal.pan);
	}

	// Must run once, after the last section. The echoes then cover whole parts, so that a tail can
	// ring on into the next section, and tanh sees the full mix.
	void Finish() {
		_band.Echo({.size = 1.1f, .damping = 0.4f, .feedback = 0.75f}, 0.18f);
		_hall.Echo({.size = 1.25f, .damping = 0.35f, .feedback = 0.84f}, 0.4f);
		_drums.Echo({.size = 0.9f, .damping = 0.4f, .feedback = 0.7f}, 0.14f);
		for (const LoopSketch *part : {&_band, &_hall, &_drums})
			_loop.Add(*part, 1);
		// Clips softly, so that the loudest moments do not stand out.
		for (Samples *channel : {&_loop.left, &_loop.right})
			for (float &sample : *channel)
				sample = std::tanh(1.4f * sample);
	}

private:
	void Add(LoopSketch &part, const Voice &voice, int key, float at, float seconds, float loudness, float pan) {
		// Human players are a few milliseconds late, and never equally loud twice.
		part.Add(PlayNote(voice, key, seconds, _loop.dice), at + _loop.dice.Between(0, 0.005f),
			loudness * _loop.dice.Between(0.9f, 1.1f), pan);
	}

	// Reads pairs of a name and a length. Reading stops at the first pair that does not parse, and
	// the sum of beats then usually falls short and throws.
	template<typename PlayOne> static void PlayMelody(const std::string &melody, int bars, float start, PlayOne play) {
		std::istringstream words(melody);
		std::string note;
		float done = 0;
		// The octave is the last character, a single digit: "G#4" is 12 * 5 + 8 = key 68. A note
		// sounds for 92% of its length, so that the next one is heard as a new stroke.
		for (float beats = 0; words >> note >> beats; done += beats)
			if (note != "-")
				play(12 * (note.back() - '0' + 1) + ToSemitones(note), start + done * beat, beats * beat * 0.92f);
		// An exact comparison of floats works here, because lengths in half beats add up without
		// rounding.
		if (!melody.empty() && done != static_cast<float>(bars * barBeats))
			throw std::invalid_argument(
				"aud_boss_battle: " + std::to_string(done) + " beats in " + std::to_string(bars) + " bars");
	}

	// Refers to the caller's loop, which must outlive this object.
	LoopSketch &_loop;
	LoopSketch _band;
	LoopSketch _hall;
	LoopSketch _drums;

	// The drums are rendered once, when the orchestra is made, and reused by all sections.
	const Drum _kick{0.35f, 0, Kick};
	const Drum _snare{0.3f, 0.05f, Snare};
	const Drum _tom{0.8f, -0.2f, Tom};
	const Drum _hat{0.08f, 0.35f, Hat};
	const Drum _cymbal{2.2f, 0.3f, Cymbal};
};

void BossBattle(LoopSketch &loop) {
	Orchestra orchestra(loop);
	int bar = 0;
	// The running bar count places each section directly behind the one before.
	for (const Section &section : battle) {
		orchestra.Play(section, bar);
		bar += section.bars;
	}
	orchestra.Finish();
}

const Loop bossBattle{"aud_boss_battle", 60, -16.5f, BossBattle};

} // namespace

} // namespace forge
