/*
 * Turns a clip into a complete WAV file in memory. The samples are coded first into one buffer,
 * because the header needs the final size, and the header and that buffer are then joined. Short
 * clips keep plain 16 bit samples. Longer ones go through one AdpcmChannel per channel, whose
 * state runs on from block to block.
 */
#include "sound/WaveFile.h"

#include <array>
#include <string_view>

namespace forge {

namespace {

// A block holds its first sample whole and 4 bits for each further one. Loops of 20 and 60
// seconds are whole numbers of blocks, so no decoder adds silence at their end.
constexpr std::size_t blockFrames = 2625;

// Writes numbers with the low byte first, as WAV files want them. Bits above the written width are
// dropped.
class ByteWriter {
public:
	std::vector<std::uint8_t> bytes;

	void Text(std::string_view text) { bytes.insert(bytes.end(), text.begin(), text.end()); }
	void U16(std::size_t value) {
		bytes.push_back(static_cast<std::uint8_t>(value));
		bytes.push_back(static_cast<std::uint8_t>(value >> 8));
	}
	void U32(std::size_t value) {
		U16(value);
		U16(value >> 16);
	}
};

// Clamps before scaling, as a louder sample would otherwise wrap around to the opposite sign.
std::int16_t ToInteger(float sample) {
	return static_cast<std::int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767));
}

// Codes each sample as a difference, in steps that grow and shrink with the sound.
class AdpcmChannel {
public:
	// Sets the guess to the exact sample and stores the current step index, so a decoder can start
	// at any block. The index is at most 88, which leaves the second byte of its U16 zero.
	void WriteHeader(ByteWriter &out, std::int16_t first) {
		_guess = first;
		out.U16(static_cast<std::uint16_t>(first));
		out.U16(static_cast<std::size_t>(_step));
	}

	// Example: at index 30 the step is 130. A sample 200 above the guess takes 130, then 65, and
	// has 5 left, so the code is 6. The guess rises by 16 + 130 + 65 = 211 and the index goes to
	// 36, a step of 230.
	std::uint8_t Code(std::int16_t sample) {
		static constexpr std::array<int, 89> steps{7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 19, 21, 23, 25, 28, 31, 34, 37,
			41, 45, 50, 55, 60, 66, 73, 80, 88, 97, 107, 118, 130, 143, 157, 173, 190, 209, 230, 253, 279, 307, 337,
			371, 408, 449, 494, 544, 598, 658, 724, 796, 876, 963, 1060, 1166, 1282, 1411, 1552, 1707, 1878, 2066, 2272,
			2499, 2749, 3024, 3327, 3660, 4026, 4428, 4871, 5358, 5894, 6484, 7132, 7845, 8630, 9493, 10442, 11487,
			12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
		static constexpr std::array<int, 8> stepChanges{-1, -1, -1, -1, 2, 4, 6, 8};

		const int step = steps[static_cast<std::size_t>(_step)];
		int left = std::abs(sample - _guess);
		int code = 0;
		int change = step >> 3;
		for (int bit = 4, part = step; bit > 0; bit >>= 1, part >>= 1)
			if (left >= part) {
				code |= bit;
				left -= part;
				change += part;
			}
		const bool down = sample < _guess;
		// Follows the decoder, which knows only the codes, and not the true sample. So rounding
		// errors are corrected by the next codes instead of adding up.
		_guess = std::clamp(_guess + (down ? -change : change), -32768, 32767);
		_step = std::clamp(_step + stepChanges[static_cast<std::size_t>(code)], 0, 88);
		return static_cast<std::uint8_t>(down ? code | 8 : code);
	}

private:
	int _guess = 0;
	int _step = 30;
};

// Further channels must be at least as long as the first, whose length is used for all.
void WriteAdpcm(ByteWriter &out, const std::vector<const Samples *> &channels) {
	const std::size_t frames = channels[0]->size();
	std::vector<AdpcmChannel> coders(channels.size());
	// Past the end come zeros, which fill up the last block.
	const auto at = [&](std::size_t channel, std::size_t frame) {
		return frame < frames ? ToInteger((*channels[channel])[frame]) : std::int16_t{0};
	};
	for (std::size_t block = 0; block < frames; block += blockFrames) {
		// After the header, 2624 samples remain per channel, which is exactly 328 groups of eight.
		for (std::size_t c = 0; c < channels.size(); c++)
			coders[c].WriteHeader(out, at(c, block));
		// Writes eight samples of one channel, then eight of the next.
		for (std::size_t frame = block + 1; frame < block + blockFrames; frame += 8)
			for (std::size_t c = 0; c < channels.size(); c++)
				for (std::size_t i = frame; i < frame + 8; i += 2) {
					// The earlier sample goes into the low half of the byte. Code changes the
					// coder's state, so these two calls must stay in this order.
					const std::uint8_t low = coders[c].Code(at(c, i));
					const std::uint8_t high = coders[c].Code(at(c, i + 1));
					out.bytes.push_back(static_cast<std::uint8_t>(low | high << 4));
				}
	}
}

} // namespace

std::vector<std::uint8_t> ToWaveFile(const Clip &clip) {
	std::vector<const Samples *> channels{&clip.left};
	if (!clip.right.empty())
		channels.push_back(&clip.right);
	const std::size_t count = channels.size();
	const std::size_t frames = clip.left.size();
	const bool packed = frames >= 3 * sampleRate;
	const std::size_t blockBytes = packed ? count * (4 + (blockFrames - 1) / 2) : count * 2;

	ByteWriter data;
	data.bytes.reserve(frames * count * 2);
	if (packed)
		WriteAdpcm(data, channels);
	else
		for (std::size_t i = 0; i < frames; i++)
			for (const Samples *channel : channels)
				data.U16(static_cast<std::uint16_t>(ToInteger((*channel)[i])));

	ByteWriter out;
	out.Text("RIFF");
	// Counts everything after this field: "WAVE", the format chunk (8 + 20 or 8 + 16 bytes), the
	// fact chunk (8 + 4) if packed, and the data chunk with its 8 byte head.
	out.U32(4 + (packed ? 28 + 12 : 24) + 8 + data.bytes.size());
	out.Text("WAVEfmt ");
	out.U32(packed ? 20 : 16);
	out.U16(packed ? 0x11 : 1);
	out.U16(count);
	out.U32(sampleRate);
	out.U32(packed ? sampleRate * blockBytes / blockFrames : sampleRate * blockBytes);
	out.U16(blockBytes);
	out.U16(packed ? 4 : 16);
	if (packed) {
		// Two more bytes of format follow: the number of frames in a block.
		out.U16(2);
		out.U16(blockFrames);
		out.Text("fact");
		out.U32(4);
		// The real length, since the last block may be padded with zeros.
		out.U32(frames);
	}
	out.Text("data");
	out.U32(data.bytes.size());
	out.bytes.insert(out.bytes.end(), data.bytes.begin(), data.bytes.end());
	return out.bytes;
}

} // namespace forge
