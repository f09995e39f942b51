/*
 * Finds the class name of an error at run time by demangling its type name.
 */
#include "foundation/ExceptionHelper.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <typeinfo>

namespace tolvaren {

std::string ExceptionHelper::KindOf(const std::exception &error) {
	const char *mangled = typeid(error).name();
	// The demangler allocates with malloc, hence free; on failure it returns null and the mangled
	// name is used.
	const std::unique_ptr<char, void (*)(void *)> full(
		abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr), std::free);
	const std::string name = full ? full.get() : mangled;
	// Without a colon, npos + 1 is 0 and the whole name stays.
	return name.substr(name.rfind(':') + 1);
}

} // namespace tolvaren
