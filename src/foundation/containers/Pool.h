#pragma once

#include "engine/base/Handle.h"

#include <functional>
#include <vector>

namespace tolvaren {

// Components of the scene that wait to be used again: colliders, floating numbers, sources of sound.
// The scene owns them, so those that have ended with it are forgotten.
template<class T> class Pool {
public:
	explicit Pool(std::function<T &()> make) : _make(std::move(make)) {}

	// Makes that many more, once their scene is there.
	void Fill(int count) {
		for (int i = 0; i < count; i++)
			Return(_make());
	}

	// One that waits, or none.
	T *TryTake() {
		while (!_waiting.empty()) {
			T *taken = _waiting.back().Get();
			_waiting.pop_back();
			if (taken)
				return taken;
		}
		return nullptr;
	}
	// A new one when none waits.
	T &Take() {
		T *taken = TryTake();
		return taken ? *taken : _make();
	}
	void Return(T &component) { _waiting.emplace_back(component); }

private:
	std::function<T &()> _make;
	std::vector<engine::Handle<T>> _waiting;
};

} // namespace tolvaren
