#pragma once

#include "engine/system/Files.h"

#include <string>

// Messages between games that run side by side: files in a folder that is chosen before their launch.
struct Notes {
	std::string folder;

	std::string PathOf(const std::string &note) const { return folder + "/" + note; }

	// Writes the note in one piece, so that nobody reads half of it.
	void Tell(const std::string &note, const std::string &text = {}) const {
		engine::Files::Replace(PathOf(note), {text.begin(), text.end()});
	}
	bool Has(const std::string &note) const { return engine::Files::Exists(PathOf(note)); }
	std::string Read(const std::string &note) const {
		const std::vector<std::uint8_t> text = engine::Files::Read(PathOf(note));
		return {text.begin(), text.end()};
	}
};
