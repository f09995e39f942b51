#pragma once

#include <doctest/doctest.h>

// Shows a text that a test captures or compares, where doctest itself would show its address. Each file of the tests
// begins with this header (see CMakeLists.txt), because the whole program must agree on it.
template<> struct doctest::StringMaker<const char *> {
	static String convert(const char *text) { return text ? text : "nullptr"; }
};
