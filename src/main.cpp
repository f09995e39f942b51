#include "engine/Log.h"

int main() {
	engine::Log::Info("Tolvaren");
}
