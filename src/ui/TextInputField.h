#pragma once

#include "engine/widgets/InputField.h"

namespace tolvaren {

// A line for the player to type into. Change its text with SetText.
class TextInputField : public engine::InputField {};

} // namespace tolvaren
