#include "engine/App.h"
#include "engine/Demo.h"
#include "engine/Scenes.h"

int main() {
	engine::App::Configure({.name = "Tolvaren", .version = "0.1.0", .dataVariable = "TOLVAREN_DATA"});
	engine::Scenes::Register("demo", engine::BuildDemo);
	return engine::App::Run();
}
