#include "engine/base/Log.h"

#include <optional>
#include <string>

namespace engine {

namespace {

std::optional<std::FILE *> logOutput;

// One call writes one whole line, so that lines of several threads do not mix.
void WriteLine(const char *prefix, std::string_view text) {
	std::FILE *file = logOutput.value_or(stderr);
	if (!file)
		return;
	std::string line = prefix;
	line.append(text).push_back('\n');
	std::fwrite(line.data(), 1, line.size(), file);
}

} // namespace

void Log::SetOutput(std::FILE *file) {
	logOutput = file;
}

void Log::Info(std::string_view text) {
	WriteLine("", text);
}

void Log::Warning(std::string_view text) {
	WriteLine("warning: ", text);
}

} // namespace engine
