// Runs every test, or those whose name contains the first argument. The last line counts them.
// The game's log shows when a test fails, and all of it with TOLVAREN_LOG=1.
#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "net/NtpManager.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <unistd.h>

#ifdef __SANITIZE_ADDRESS__
// Libraries stay loaded: the leak check takes what an unloaded one kept for lost, and could not name it.
extern "C" int dlclose(void *) {
	return 0;
}
#endif

namespace {

unsigned ranTests = 0;
unsigned failedTests = 0;

// A file, so that it also holds the lines of a game that a test has started as a process.
std::FILE *testLog = nullptr;

void ShowLog() {
	std::printf("---- The log of this test\n");
	std::rewind(testLog);
	char bytes[4096];
	while (const std::size_t count = std::fread(bytes, 1, sizeof bytes, testLog))
		std::fwrite(bytes, 1, count, stdout);
}

// Shows the log of a test that fails, and remembers the totals, which doctest only prints in a form of its own.
struct Totals : doctest::IReporter {
	explicit Totals(const doctest::ContextOptions &) {}
	void report_query(const doctest::QueryData &) override {}
	void test_run_start() override {}
	void test_run_end(const doctest::TestRunStats &stats) override {
		ranTests = stats.numTestCasesPassingFilters;
		failedTests = stats.numTestCasesFailed;
	}
	void test_case_start(const doctest::TestCaseData &) override {
		if (testLog && ftruncate(fileno(testLog), 0) != 0)
			std::perror("The log cannot be emptied");
	}
	void test_case_reenter(const doctest::TestCaseData &) override {}
	void test_case_end(const doctest::CurrentTestCaseStats &stats) override {
		if (testLog && !stats.testCaseSuccess)
			ShowLog();
	}
	void test_case_exception(const doctest::TestCaseException &) override {}
	void subcase_start(const doctest::SubcaseSignature &) override {}
	void subcase_end() override {}
	void log_assert(const doctest::AssertData &) override {}
	void log_message(const doctest::MessageData &) override {}
	void test_case_skipped(const doctest::TestCaseData &) override {}
};
REGISTER_LISTENER("totals", 1, Totals);

} // namespace

int main(int argc, char **argv) {
	// A data folder of its own for every run, so that several can run at once.
	std::string folder = (std::filesystem::temp_directory_path() / "tolvaren-test-XXXXXX").string();
	if (!mkdtemp(folder.data())) {
		std::fprintf(stderr, "No folder for the tests' data: %s\n", folder.c_str());
		return 1;
	}
	setenv("TOLVAREN_DATA", folder.c_str(), 1);

	if (!std::getenv("TOLVAREN_LOG") && (testLog = std::fopen((folder + "/test.log").c_str(), "a+"))) {
		std::setvbuf(testLog, nullptr, _IONBF, 0);
		engine::Log::SetOutput(testLog);
	}

	engine::App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = "TOLVAREN_DATA"});

	tolvaren::NtpManager::server.clear(); // tests ask nobody for the time

	doctest::Context context(argc, argv);
	if (argc > 1 && argv[1][0] != '-')
		context.addFilter("test-case", ("*" + std::string(argv[1]) + "*").c_str());
	const int result = context.run();
	engine::App::End();
	std::filesystem::remove_all(folder);
	std::printf("%u passed, %u failed\n", ranTests - failedTests, failedTests);
	return result;
}
