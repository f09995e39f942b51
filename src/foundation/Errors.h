#pragma once

#include <stdexcept>

namespace tolvaren {

// Its text says what went wrong, usually in English.
struct Error : std::runtime_error {
	using std::runtime_error::runtime_error;
};

struct OutOfRangeError : Error {
	using Error::Error;
};

struct KeyNotFoundError : Error {
	using Error::Error;
};

struct DuplicateKeyError : Error {
	using Error::Error;
};

struct BadCastError : Error {
	using Error::Error;
};

struct NotSupportedError : Error {
	using Error::Error;
};

struct EndOfInputError : Error {
	using Error::Error;
};

} // namespace tolvaren
