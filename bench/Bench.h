#pragma once

#include <chrono>
#include <cstdio>
#include <optional>

namespace bench {

// A benchmark. Defining it registers it:
//     const bench::Benchmark drawing{"drawing", [] { ... }};
struct Benchmark {
	Benchmark(const char *name, void (*run)());

	const char *name;
	void (*run)();
	Benchmark *next;
};

// Milliseconds of the fastest call.
template<class Call> double BestOf(int calls, Call &&call) {
	double best = 1e300;
	for (int i = 0; i < calls; i++) {
		const auto start = std::chrono::steady_clock::now();
		call();
		const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
		best = took.count() < best ? took.count() : best;
	}
	return best;
}

// Prints both figures and their ratio. The goal is the highest ratio that we accept.
void Report(const char *what, double ms, const char *against, double otherMs, std::optional<double> goal = {},
	const char *unit = "ms");

} // namespace bench
