// Runs every test, or those whose name contains the first argument.
//
// Each test has a process and an empty data folder of its own. What a test prints, the game's log too, shows only when
// it fails. With TOLVAREN_LOG=1 the tests run one after the other in this process and hide nothing, which is what a
// debugger needs. Choose a single test then, because some fail when others have run before them in the same process.
#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/App.h"
#include "net/Discovery.h"
#include "net/NtpManager.h"
#include "tests/FreePort.h"
#include "tests/Patience.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
// Keeps libraries loaded. Otherwise the address sanitizer reports the memory of unloaded ones as leaked, and the thread
// sanitizer ends the program if tests/races.txt names one of them.
extern "C" int dlclose(void *) {
	return 0;
}
#endif

namespace {

namespace fs = std::filesystem;

constexpr unsigned hangSeconds = 3 * patienceSeconds;

std::string nameFilter = "*";
std::vector<std::string> testNames; // of those that pass the filter, in doctest's order

struct NameCollector : doctest::ConsoleReporter {
	using ConsoleReporter::ConsoleReporter;
	void report_query(const doctest::QueryData &query) override {
		for (unsigned i = 0; i < query.num_data; i++)
			testNames.emplace_back(query.data[i]->m_name);
	}
};
REGISTER_REPORTER("names", 1, NameCollector);

void CollectNames() {
	const char *const arguments[] = {"tests", "--list-test-cases", "--reporters=names"};
	doctest::Context context(std::size(arguments), arguments);
	context.addFilter("test-case", nameFilter.c_str());
	context.run();
}

// Runs the tests `first` to `last` - 1 in this process. Returns 0 if all have passed.
int RunTests(std::size_t first, std::size_t last, const fs::path &dataFolder) {
	fs::create_directory(dataFolder);
	setenv("TOLVAREN_DATA", dataFolder.c_str(), 1);
	engine::App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = "TOLVAREN_DATA"});
	tolvaren::NtpManager::server.clear();
	tolvaren::Discovery::address = "127.0.0.1"; // hosts are heard only on this machine
	tolvaren::Discovery::port = FreePort();     // and not by other tests
	tolvaren::Discovery::ownAddresses = [] { return std::vector<std::string>(); };

	doctest::Context context;
	context.addFilter("test-case", nameFilter.c_str());
	context.setOption("first", static_cast<int>(first + 1));
	context.setOption("last", static_cast<int>(last));
	context.setOption("no-intro", true);
	const int result = context.run();
	engine::App::End();
	return result;
}

pid_t StartTest(std::size_t test, const fs::path &place) {
	std::fflush(nullptr);
	const pid_t process = fork();
	if (process != 0)
		return process;
	if (!std::freopen((place.string() + ".log").c_str(), "a", stdout) || dup2(STDOUT_FILENO, STDERR_FILENO) < 0)
		_exit(2);
	setpgid(0, 0); // so that the processes it starts can be ended with it
	prctl(PR_SET_PDEATHSIG, SIGKILL);
	alarm(hangSeconds);
	std::exit(RunTests(test, test + 1, place));
}

// Returns the number of tests that have failed.
std::size_t RunSideBySide(const fs::path &folder) {
	const std::size_t cores = std::max(std::thread::hardware_concurrency(), 1u);
	std::map<pid_t, std::size_t> running;
	std::set<std::size_t> repeated;
	const auto start = [&](std::size_t test) {
		const pid_t process = StartTest(test, folder / std::to_string(test));
		if (process < 0)
			throw std::runtime_error("Cannot start a process for the test: " + testNames[test]);
		running[process] = test;
	};
	std::size_t next = 0, failed = 0;
	while (next < testNames.size() || !running.empty()) {
		for (; next < testNames.size() && running.size() < cores; next++)
			start(next);
		int status = 0;
		const auto ended = running.extract(wait(&status));
		if (!ended)
			continue;
		kill(-ended.key(), SIGKILL);
		const fs::path place = folder / std::to_string(ended.mapped()), logFile = place.string() + ".log";
		std::error_code ignored;
		fs::remove_all(place, ignored);
		if (status == 0)
			continue;
		std::ifstream file(logFile);
		const std::string log(std::istreambuf_iterator<char>(file), {});
		// LeakSanitizer itself sometimes crashes after a test.
		if (log.find("LeakSanitizer has encountered a fatal error") != std::string::npos &&
			repeated.insert(ended.mapped()).second) {
			fs::remove(logFile);
			start(ended.mapped());
			continue;
		}
		failed++;
		std::cout << "\nFAILED " << testNames[ended.mapped()];
		if (WIFSIGNALED(status))
			std::cout << " (" << (WTERMSIG(status) == SIGALRM ? "it hangs" : strsignal(WTERMSIG(status))) << ")";
		std::cout << "\n" << log << std::flush;
	}
	return failed;
}

} // namespace

int main(int count, char **arguments) {
	if (count > 1)
		nameFilter = "*" + std::string(arguments[1]) + "*";
	std::ranges::replace(nameFilter, ',', '?'); // a comma would part two filters
	CollectNames();
	if (testNames.empty()) {
		std::fprintf(stderr, "No test has \"%s\" in its name\n", count > 1 ? arguments[1] : "");
		return 1;
	}
	std::string folder = (fs::temp_directory_path() / "tolvaren-test-XXXXXX").string();
	if (!mkdtemp(folder.data())) {
		std::fprintf(stderr, "No folder for the tests' data: %s\n", folder.c_str());
		return 1;
	}
	if (std::getenv("TOLVAREN_LOG")) {
		const int result = RunTests(0, testNames.size(), folder);
		fs::remove_all(folder);
		return result;
	}
	const std::size_t failed = RunSideBySide(folder);
	fs::remove_all(folder);
	std::printf("%zu passed, %zu failed\n", testNames.size() - failed, failed);
	return failed != 0;
}
