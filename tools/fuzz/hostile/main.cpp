// Spoils the messages and the file of a world, and plays on with them. tools/fuzz/run builds and starts it.
//     hostile ATTACK [SECONDS [SEED]]
// Round.h lists the attacks. Each round has a seed and a process of its own. A guest's world, or one that was loaded
// from a spoilt file, may end with an error; a host's may not, and nothing may crash or hang. The exit code is 0 when
// no round has failed. TOLVAREN_LOG=1 logs why bytes were refused.
#include "engine/App.h"
#include "engine/base/Log.h"
#include "foundation/Format.h"
#include "net/NtpManager.h"
#include "tests/app/RunGame.h"
#include "tools/fuzz/hostile/Round.h"

#include <chrono>
#include <filesystem>
#include <iostream>
#include <map>
#include <sys/mman.h>

using namespace tolvaren;
using namespace std::chrono_literals;
using Time = std::chrono::steady_clock;

int main(int count, char **arguments) {
	const std::map<std::string, void (*)(std::int32_t)> attacks = {{"host", AttackHost}, {"guest", AttackGuest},
		{"file", AttackFile}, {"repair", AttackRepair}, {"handshake", AttackHandshake}, {"discovery", AttackDiscovery}};
	int seconds = 60, seed = 1;
	std::string folder = std::filesystem::temp_directory_path() / "tolvaren-hostile-XXXXXX";
	if (count < 2 || !attacks.contains(arguments[1]) || (count > 2 && !TryParse(arguments[2], seconds)) ||
		(count > 3 && !TryParse(arguments[3], seed)) || !mkdtemp(folder.data())) {
		std::cerr << "hostile host|guest|file|repair|handshake|discovery [SECONDS [SEED]]\n";
		return 2;
	}
	setenv("TOLVAREN_DATA", folder.c_str(), 1);
	engine::App::Configure({.name = "Tolvaren", .version = "1.0", .dataVariable = "TOLVAREN_DATA"});
	NtpManager::server.clear(); // nothing leaves this machine
	engine::Log::isSilent = !std::getenv("TOLVAREN_LOG");
	void *shared = mmap(nullptr, sizeof(Round::Tally), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
	const Round::Tally *tally = Round::tally = new (shared) Round::Tally();

	int rounds = 0, failures = 0;
	for (const Time::time_point end = Time::now() + 1s * seconds; Time::now() < end; rounds++, seed++)
		if (RunGame([&] { attacks.at(arguments[1])(seed); }) != 0) {
			std::cerr << Format("The round of seed {0} has failed\n", seed);
			failures++;
		}
	std::filesystem::remove_all(folder);
	std::cout << Format("{0}: {1} of {2} rounds failed; {3} spoilt, {4} refusals, {5} worlds ended later\n",
		arguments[1], failures, rounds, tally->spoilt, tally->refused, tally->endedLater);
	return failures != 0;
}
