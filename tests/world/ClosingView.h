#pragma once

#include "world/IWorldView.h"

#include <functional>

// In place of the HUD, for a test that has something to do in the middle of a world's closing.
struct ClosingView final : tolvaren::IWorldView {
	explicit ClosingView(std::function<void()> onClose) : onClose(std::move(onClose)) {}

	std::function<void()> onClose;

	void OnWorldSceneInitialize() override {}
	void DrawMarks(tolvaren::SpriteBatch &) override {}
	void Update() override {}
	void Close() override { onClose(); }
};
