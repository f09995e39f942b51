/*
 * Loads shader sources by name and keeps one Shader for each name, so that all who ask for it
 * share it and its programs. Includes are pasted in by recursion before the source is stored.
 */
#include "engine/draw/Shader.h"

#include "engine/Resources.h"
#include "engine/system/Files.h"

#include <map>
#include <optional>
#include <sstream>

namespace engine {

namespace {

std::optional<std::string> ReadShader(const std::string &name) {
	const std::string file = Resources::Folder() + name + ".glsl";
	std::vector<std::uint8_t> bytes;
	try {
		bytes = Files::Read(file);
	} catch (const std::exception &error) {
		Resources::ReportMissing(name, error.what());
		return std::nullopt;
	}
	std::istringstream lines(std::string(bytes.begin(), bytes.end()));
	std::string source, line;
	for (int number = 1; std::getline(lines, line); number++) {
		const std::string include = "#include \"";
		if (line.starts_with(include)) {
			// Without a closing quote, the rest of the line counts as the name.
			const std::string other = line.substr(include.size(), line.find('"', include.size()) - include.size());
			const std::optional<std::string> text = other == name ? std::nullopt : ReadShader(other);
			// One failed include fails the whole shader, so no partial source is kept.
			if (!text)
				return std::nullopt;
			// So that compile errors count lines from the start of each file.
			source += "#line 1\n" + *text + "#line " + std::to_string(number + 1) + "\n";
		} else {
			source += line + "\n";
		}
	}
	return source;
}

} // namespace

Shader *Shader::Find(const std::string &name) {
	static std::map<std::string, std::unique_ptr<Shader>> shaders;
	const auto known = shaders.find(name);
	if (known != shaders.end())
		return known->second.get();
	std::unique_ptr<Shader> shader;
	if (std::optional<std::string> source = ReadShader(name))
		shader.reset(new Shader(name, std::move(*source)));
	// A failure is stored too, as null: later calls neither read the file nor report it again. The
	// map keeps ownership, so callers must not delete the result.
	return (shaders[name] = std::move(shader)).get();
}

} // namespace engine
