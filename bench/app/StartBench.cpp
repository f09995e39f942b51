// The game's start, up to the menu's first frame, against only reading and decoding its files.
#include "bench/Bench.h"
#include "bench/app/BenchGame.h"
#include "engine/Resources.h"
#include "engine/draw/Font.h"
#include "engine/system/Files.h"
#include "io/Json.h"
#include "io/TranslationJSON.h"
#include "tests/app/RunGame.h"

#include <stb/stb_image.h>

#include <algorithm>
#include <fstream>

namespace bench {

namespace {

using engine::Files;

void DecodeFiles(const std::vector<std::string> &pictures) {
	const std::string folder = engine::Resources::Folder();
	for (const std::string &picture : pictures) {
		const std::vector<std::uint8_t> bytes = Files::Read(folder + picture + ".png");
		int width, height, channels;
		stbi_image_free(
			stbi_load_from_memory(bytes.data(), static_cast<int>(bytes.size()), &width, &height, &channels, 4));
	}
	const engine::Font font(folder + "Fonts/f_interface.otf");
	const std::vector<std::uint8_t> texts = Files::Read(folder + "Translations/default_english.json");
	tolvaren::Json::Read<tolvaren::TranslationJSON>({texts.begin(), texts.end()});
}

// Milliseconds of the fastest of ten calls, each in a new process, as a real start is.
template<class Call> double BestOfProcesses(const std::string &data, Call &&call) {
	double best = 1e300;
	for (int i = 0; i < 10; i++) {
		RunGame([&] { std::ofstream(data + "/ms") << BestOf(1, call); });
		double ms = best;
		std::ifstream(data + "/ms") >> ms;
		best = std::min(best, ms);
	}
	return best;
}

const Benchmark start{"start", [] {
						  const BenchGame game;
						  const std::string &data = game.data;
						  // Answers the first start's questions, and lists the pictures that a start loads.
						  RunGame([&] {
							  StartGame();
							  Agree(18);
							  StepTo("scene_menu");
							  std::ofstream list(data + "/pictures");
							  for (const std::string &picture : engine::Resources::PicturePaths())
								  list << picture << "\n";
						  });
						  std::vector<std::string> pictures;
						  std::ifstream list(data + "/pictures");
						  for (std::string picture; std::getline(list, picture);)
							  pictures.push_back(picture);

						  const double whole = BestOfProcesses(data, [] {
							  StartGame();
							  StepTo("scene_menu");
						  });
						  const double files = BestOfProcesses(data, [&] { DecodeFiles(pictures); });
						  Report("from App::Start to the menu", whole, "reading and decoding its files", files, 2);
					  }};

} // namespace

} // namespace bench
