// Runs every benchmark, or those whose name contains the first argument.
#include "bench/Bench.h"

#include <cstring>

namespace bench {

namespace {
Benchmark *first = nullptr;
}

Benchmark::Benchmark(const char *name, void (*run)()) : name(name), run(run), next(first) {
	first = this;
}

void Report(const char *what, double ms, const char *against, double otherMs) {
	std::printf("  %-44s %9.3f ms   %-32s %9.3f ms   ratio %.2f\n", what, ms, against, otherMs, ms / otherMs);
}

} // namespace bench

int main(int argc, char **argv) {
	for (const bench::Benchmark *benchmark = bench::first; benchmark; benchmark = benchmark->next) {
		if (argc > 1 && !std::strstr(benchmark->name, argv[1]))
			continue;
		std::printf("%s\n", benchmark->name);
		benchmark->run();
	}
}
