/*
 * Checks the pass that runs path searches on several threads, and the two functions that find a
 * walker's place on a finished path. The searchers count their searches, so a test can tell
 * whether each stage ran, how often and in which order.
 */
#include "entities/IThreadPathfindEntity.h"
#include "entities/PathfindPass.h"
#include "foundation/Errors.h"

#include <doctest/doctest.h>

#include <functional>
#include <thread>

using namespace tolvaren;

namespace {

// The count is copied in PostPathfind, so searchesUsed would lag behind if that stage ran before
// the search was done.
struct Searcher final : IThreadPathfindEntity {
	bool wantsPath = true;
	std::function<void()> search = [] {};
	int searches = 0, searchesUsed = 0;

	void PrePathfind() override { needThreadPathfind = wantsPath; }
	void OnThreadPathfind() override {
		search();
		searches++;
	}
	void PostPathfind() override { searchesUsed = searches; }
};

} // namespace

TEST_CASE("PathfindPass: each who asks searches once, and then uses the result") {
	for (const int count : {0, 5, 7, 16, 200}) {
		// Sized in full before the first Add, so that no searcher moves in memory after the pass
		// has been given a reference to it.
		std::vector<Searcher> searchers(count);
		PathfindPass pass;
		for (int i = 0; i < count; i++) {
			searchers[i].wantsPath = i != 3;
			pass.Add(searchers[i]);
		}
		pass.Run();
		// The second run adds nobody again: the searchers stay in the pass, and each that asks has
		// searched twice.
		pass.Run();
		for (const Searcher &searcher : searchers)
			CHECK(searcher.searchesUsed == (searcher.wantsPath ? 2 : 0));
	}
}

TEST_CASE("PathfindPass: a failure on any thread comes out only when all have stopped") {
	for (const bool failsOnMain : {true, false}) {
		const std::thread::id main = std::this_thread::get_id();
		std::atomic<int> searching = 0;
		std::atomic<bool> hasFailed = false;
		std::vector<Searcher> searchers(40);
		PathfindPass pass;
		for (Searcher &searcher : searchers) {
			// A search fails while another is still running.
			searcher.search = [&] {
				// The failing side waits until the other side is inside a search, and the other
				// side stays there until the failure. This needs the main thread and at least one
				// more to take part, or the wait would not end. Testing hasFailed too lets later
				// failing searches go on when nobody else is searching any more.
				if ((std::this_thread::get_id() == main) == failsOnMain) {
					while (searching == 0 && !hasFailed)
						std::this_thread::yield();
					hasFailed = true;
					throw Error("lost");
				}
				searching++;
				while (!hasFailed)
					std::this_thread::yield();
				searching--;
			};
			pass.Add(searcher);
		}
		CHECK_THROWS_WITH(pass.Run(), "lost");
		// If the error came out while a search was still running, this count could be above 0.
		CHECK(searching == 0);
	}
}

TEST_CASE("PathfindPass: a walker heads for the cell after its own") {
	// The path is stored from the goal to the start, so the next cell has the lower index. At
	// (10.2, 10) the walker is on index 3 and heads for index 2. On the goal it stays there, and
	// without a path it stays where it is.
	const Vector2Int path[] = {{13, 11}, {12, 10}, {11, 10}, {10, 10}};
	CHECK(PathfindPass::NextWaypoint(path, {10.2f, 10}) == Vector2(11, 10));
	CHECK(PathfindPass::NextWaypoint(path, {13, 11}) == Vector2(13, 11));
	CHECK(PathfindPass::NextWaypoint({}, {4, 5}) == Vector2(4, 5));
	// A walker off the path, about as near to cell 2 as to cell 3, counts as on 3, which is farther from the goal.
	CHECK(PathfindPass::CurrentCell(path, {10.55f, 8}) == 3);
	// Here cell 2 is 2 away and cell 3 about 2.24. Above they were about 2.05 and 2.07, close
	// enough to count as equal.
	CHECK(PathfindPass::CurrentCell(path, {11, 8}) == 2);
}
