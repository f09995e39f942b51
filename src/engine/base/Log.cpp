#include "engine/base/Log.h"

#include <cstdio>
#include <string>

namespace engine {

namespace {

// A single fwrite keeps the lines of several threads apart.
void WriteLine(const char *prefix, std::string_view text) {
	if (Log::isSilent)
		return;
	std::string line = prefix;
	line.append(text).push_back('\n');
	std::fwrite(line.data(), 1, line.size(), stderr);
}

} // namespace

void Log::Info(std::string_view text) {
	WriteLine("", text);
}

void Log::Warning(std::string_view text) {
	WriteLine("warning: ", text);
}

} // namespace engine
