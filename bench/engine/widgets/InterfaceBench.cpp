// The cost of one changed widget, against changing all widgets.
#include "bench/Bench.h"
#include "engine/App.h"
#include "engine/Frame.h"
#include "engine/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiRect.h"

#include <algorithm>
#include <string>
#include <vector>

namespace bench {

namespace {

constexpr int columnCount = 100;
constexpr int widgetsInColumn = 20;

// Builds 100 columns of 20 widgets. A widget's rect and text have the same index in both lists,
// which Change relies on. The app has to be running before one is constructed.
struct ManyWidgets {
	std::vector<engine::UiRect *> rects;
	std::vector<engine::Text *> texts;

	ManyWidgets() {
		engine::SceneObject &canvas = engine::Scenes::AddObject("canvas");
		canvas.Add<engine::Canvas>();
		for (int column = 0; column < columnCount; column++) {
			engine::SceneObject &list = canvas.AddChild("list");
			list.Add<engine::UiRect>().SetSize({18, 1000});
			// The columns stand side by side: column 0 at -900, column 99 at 882, each 18 from the
			// next, which is also their width.
			list.Require<engine::UiRect>().SetAnchoredPosition({static_cast<float>(column - columnCount / 2) * 18, 0});
			list.Add<engine::GridLayout>().columns = 1;
			for (int i = 0; i < widgetsInColumn; i++) {
				engine::SceneObject &widget = list.AddChild("widget");
				rects.push_back(&widget.Add<engine::UiRect>());
				texts.push_back(&widget.Add<engine::Text>());
				texts.back()->font = engine::Resources::LoadFont("Fonts/f_interface");
				texts.back()->text = "12";
			}
		}
	}

	// Changes the first widgets only; count must not exceed the number of rects.
	void Change(std::size_t count, int step) {
		for (std::size_t i = 0; i < count; i++) {
			rects[i]->SetHeight(20); // the layout sets it back
			// Stays between 10 and 99, so the text keeps two digits yet differs from the step
			// before.
			texts[i]->text = std::to_string(10 + step % 90);
		}
	}
};

void MeasureInterface() {
	engine::Scenes::Register("interface", [](engine::SceneObject &) {});
	engine::App::Start(engine::AppMode::Headless, "interface");
	ManyWidgets widgets;
	// Settles the new widgets, so that the first timed run does not pay for their first layout.
	engine::App::StepFrame(0.02f);

	int step = 0;
	double layout[2], picture[2];
	const std::size_t counts[]{1, widgets.rects.size()};
	for (int i = 0; i < 2; i++) {
		layout[i] = picture[i] = 1e300;
		// Each timing needs a fresh change before it, which must not be timed itself. So BestOf
		// runs once, and the best of the 50 runs is kept here.
		for (int run = 0; run < 50; run++) {
			widgets.Change(counts[i], ++step);
			layout[i] = std::min(layout[i], BestOf(1, engine::frame::LayoutUi));
			picture[i] = std::min(picture[i], BestOf(1, engine::BuildUiPicture));
		}
	}
	Report("layout after 1 of 2000 widgets changed", layout[0], "after all changed", layout[1]);
	Report("picture after 1 of 2000 texts changed", picture[0], "after all changed", picture[1]);
	engine::App::End();
}

const Benchmark interfaceBench{"interface", MeasureInterface};

} // namespace

} // namespace bench
