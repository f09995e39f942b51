#pragma once

#include "engine/base/Handle.h"

#include <functional>
#include <vector>

namespace tolvaren {

// Components of the scene that are kept for reuse: colliders, floating numbers, sources of sound.
// The scene owns them; the pool skips those that were destroyed with the scene.
template<class T> class Pool {
public:
	explicit Pool(std::function<T &()> make) : _make(std::move(make)) {}

	// Makes that many components for later use. Their scene must exist.
	void Fill(int count) {
		for (int i = 0; i < count; i++)
			Return(_make());
	}

	// A component that waits for reuse, or none.
	T *TryTake() {
		while (!_waiting.empty()) {
			T *taken = _waiting.back().Get();
			_waiting.pop_back();
			if (taken)
				return taken;
		}
		return nullptr;
	}
	// A component that waits for reuse, or a new one.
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
