// Stands in for what other files of the engine still have to bring; the real functions win.
#include "engine/InputField.h"

namespace engine {

[[gnu::weak]] InputField *InputField::Focused() {
	return nullptr;
}

} // namespace engine
