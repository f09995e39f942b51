/*
 * Keeps one queue for the whole process, which any thread fills and the main thread empties,
 * running each action inside App::Guard.
 */
#include "foundation/threads/MainThread.h"

#include "engine/App.h"
#include "foundation/threads/HandOverQueue.h"

namespace tolvaren {

namespace {

HandOverQueue<std::function<void()>> mainThreadActions;

} // namespace

void MainThread::Post(std::function<void()> action) {
	mainThreadActions.Add(std::move(action));
}

void MainThread::RunPosted() {
	mainThreadActions.TakeAll([](const std::function<void()> &action) { engine::App::Guard(action); });
}

} // namespace tolvaren
