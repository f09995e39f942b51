#pragma once

#include "world/IWorldView.h"

#include <functional>

// A HUD that calls a function of the test while the world closes.
struct ClosingView final : tolvaren::IWorldView {
	explicit ClosingView(std::function<void()> onClose) : onClose(std::move(onClose)) {}

	std::function<void()> onClose;

	void OnWorldSceneInitialize() override {}
	void DrawMarks(tolvaren::SpriteBatch &) override {}
	void Update() override {}
	void Close() override { onClose(); }
};
