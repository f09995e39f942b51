#pragma once

#include "engine/base/Handle.h"

#include <functional>
#include <vector>

namespace tolvaren {

// Components that are kept for reuse, such as floating numbers. The scene owns them; the pool skips those that were
// destroyed with the scene.
template<class T> class Pool {
public:
	explicit Pool(std::function<T &()> make) : _make(std::move(make)) {}

	// Makes that many components for later use. Their scene must exist.
	void Fill(int count) {
		for (int i = 0; i < count; i++)
			Return(_make());
	}

	T *TryTake() {
		while (!_waiting.empty()) {
			T *taken = _waiting.back().Get();
			_waiting.pop_back();
			if (taken)
				return taken;
		}
		return nullptr;
	}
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
