#pragma once

#include <memory>
#include <string>

namespace engine {

// Letters of one typeface, drawn into textures when they are first needed.
class Font {
public:
	explicit Font(const std::string &file); // throws when it cannot be read
	~Font();

private:
	friend class TextLayout;
	struct State;
	std::unique_ptr<State> _state;
};

} // namespace engine
