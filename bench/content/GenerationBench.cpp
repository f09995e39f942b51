// Generating a world, against only sampling its five noises once for every cell.
#include "bench/Bench.h"
#include "bench/app/BenchGame.h"
#include "foundation/Noise2D.h"
#include "model/world/WorldGenerationContent.h"
#include "tests/Play.h"

#include <limits>

namespace bench {

namespace {

using namespace tolvaren;

constexpr std::size_t passesBeforeVillages = 7;

void SampleNoises(int width) {
	const Noise2D noises[] = {{1, 0.00275f, 2, 2, 0.2f, -3.5f}, {2, 0.0215f}, {3, 0.006f}, {4, 0.0175f}, {5, 0.0175f}};
	float sum = 0;
	for (const Noise2D &noise : noises)
		for (int x = 0; x < width; x++)
			for (int y = 0; y < width; y++)
				sum += noise.Get(static_cast<float>(x), static_cast<float>(y));
	[[maybe_unused]] const volatile float kept = sum;
}

// Times only the villages' pass, because the time for a whole world varies by more than that pass takes.
double TimeOfVillages(Play &play) {
	double best = std::numeric_limits<double>::max();
	for (int round = 0; round < 3; round++) {
		World &world = play.Generate(1024, "abc", passesBeforeVillages);
		Reference<std::string> progress;
		WorldGeneration &pass = *WorldGenerationContent::All().at(passesBeforeVillages);
		best = std::min(best, BestOf(1, [&] { pass.OnGenerate(world, progress); }));
	}
	return best;
}

const Benchmark generation{
	"generation", [] {
		const BenchGame game;
		Play play({.width = 64});
		const double noise = BestOf(5, [] { SampleNoises(1024); });
		const double small = BestOf(5, [&] { play.Generate(1024, "abc", passesBeforeVillages); });
		const double large = BestOf(3, [&] { play.Generate(2048, "abc", passesBeforeVillages); });
		Report("a world of 1024, with its tile block", small, "its five noises", noise, 6);
		Report("its villages", TimeOfVillages(play), "the rest of it", small, 0.2);
		Report("a world of 2048", large, "one of 1024", small, 4.5);
	}};

} // namespace

} // namespace bench
