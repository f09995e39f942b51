// Runs every benchmark, or those whose name contains the first argument.
#include "bench/Bench.h"

#include "engine/base/Log.h"

#include <cstdlib>
#include <cstring>
#include <sys/wait.h>
#include <unistd.h>

namespace bench {

namespace {
Benchmark *first = nullptr;
}

Benchmark::Benchmark(const char *name, void (*run)()) : name(name), run(run), next(first) {
	first = this;
}

void Report(
	const char *what, double ms, const char *against, double otherMs, std::optional<double> goal, const char *unit) {
	const double ratio = ms / otherMs;
	std::printf("  %-44s %9.3f %s   %-32s %9.3f %s   ratio %.2f", what, ms, unit, against, otherMs, unit, ratio);
	if (goal)
		std::printf("   goal %g%s", *goal, ratio > *goal ? " missed" : "");
	std::printf("\n");
}

} // namespace bench

int main(int argc, char **argv) {
	engine::Log::isSilent = true;
	bool hasFailed = false, isFound = false;
	for (const bench::Benchmark *benchmark = bench::first; benchmark; benchmark = benchmark->next) {
		if (argc > 1 && !std::strstr(benchmark->name, argv[1]))
			continue;
		isFound = true;
		std::printf("%s\n", benchmark->name);
		// In a new process, so that no benchmark meets the threads or the memory of another.
		std::fflush(nullptr);
		if (fork() == 0) {
			benchmark->run();
			std::exit(0);
		}
		int status = -1;
		wait(&status);
		hasFailed |= status != 0;
	}
	if (!isFound) {
		std::printf("There is no benchmark with that name. There are:\n");
		for (const bench::Benchmark *benchmark = bench::first; benchmark; benchmark = benchmark->next)
			std::printf("  %s\n", benchmark->name);
	}
	return hasFailed || !isFound;
}
