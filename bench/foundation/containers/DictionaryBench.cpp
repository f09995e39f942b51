/*
 * Compares UnsafeDictionary with std::unordered_map at look-ups and at walking all items.
 * CompareDictionary fills both with the same half of a shuffled set of cells, then asks both for
 * every cell in a second order. It runs for 216 stored cells and for 135,000, so that a small and
 * a large table are both measured.
 */
#include "bench/Bench.h"
#include "foundation/Vector3Int.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <algorithm>
#include <cstdio>
#include <random>
#include <unordered_map>
#include <vector>

using namespace tolvaren;

namespace {

volatile std::int64_t dictionarySink;

void CompareDictionary(int side) {
	std::vector<Vector3Int> cells;
	for (int x = 0; x < side; x++)
		for (int y = 0; y < side; y++)
			for (int layer = 0; layer < 3; layer++)
				cells.push_back({500 + x, 500 + y, layer});
	std::shuffle(cells.begin(), cells.end(), std::mt19937(1));

	UnsafeDictionary<Vector3Int, int> own;
	std::unordered_map<Vector3Int, int, KeyHash> other;
	for (std::size_t i = 0; i < cells.size(); i += 2) { // half of the look-ups are misses
		own.Add(cells[i], static_cast<int>(i));
		other.emplace(cells[i], static_cast<int>(i));
	}
	std::shuffle(cells.begin(), cells.end(), std::mt19937(2));

	// Keeps the work about equal for both sizes: 432 cells get 6944 rounds, 270,000 cells get 11.
	// Walking meets only the stored half, hence 1.5 M items.
	const int rounds = static_cast<int>(3'000'000 / cells.size());
	const auto measure = [&](auto &&once) {
		return bench::BestOf(7, [&] {
			std::int64_t sum = 0;
			for (int i = 0; i < rounds; i++)
				sum += once();
			// The volatile write keeps the compiler from dropping the loops as unused work.
			dictionarySink = sum;
		});
	};
	char what[64];
	std::snprintf(what, sizeof what, "UnsafeDictionary, %zu cells: 3 M look-ups", cells.size() / 2);
	bench::Report(what, measure([&] {
		std::int64_t sum = 0;
		for (const Vector3Int &cell : cells)
			if (const int *value = own.Find(cell))
				sum += *value;
		return sum;
	}),
		"std::unordered_map", measure([&] {
			std::int64_t sum = 0;
			for (const Vector3Int &cell : cells)
				if (const auto found = other.find(cell); found != other.end())
					sum += found->second;
			return sum;
		}),
		1);
	bench::Report("  walking 1.5 M items", measure([&] {
		std::int64_t sum = 0;
		for (const auto &[cell, value] : own)
			sum += cell.x + value;
		return sum;
	}),
		"std::unordered_map", measure([&] {
			std::int64_t sum = 0;
			for (const auto &[cell, value] : other)
				sum += cell.x + value;
			return sum;
		}),
		1);
}

const bench::Benchmark dictionaryBench{"dictionary", [] {
										   CompareDictionary(12);
										   CompareDictionary(300);
									   }};

} // namespace
