#pragma once

#include "engine/system/Files.h"

#include <string>

// What games that run side by side leave for each other: files in a folder that was chosen before they were launched.
struct Notes {
	std::string folder;

	std::string PathOf(const std::string &note) const { return folder + "/" + note; }

	// Whole or not at all, and in place of what the note said before.
	void Tell(const std::string &note, const std::string &text = {}) const {
		engine::Files::Replace(PathOf(note), {text.begin(), text.end()});
	}
	bool Has(const std::string &note) const { return engine::Files::Exists(PathOf(note)); }
	std::string Read(const std::string &note) const {
		const std::vector<std::uint8_t> text = engine::Files::Read(PathOf(note));
		return {text.begin(), text.end()};
	}
};
