#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <utility>

namespace tolvaren {

// One value that several owners share, as a shared_ptr<Reference<T>>.
template<class T> struct Reference {
	T value{};

	Reference() = default;
	explicit Reference(T value) : value(std::move(value)) {}
};

// A shared text that any thread may read and write, such as the progress of loading a world.
template<> struct Reference<std::string> {
	Reference() = default;
	explicit Reference(std::string text) : _text(std::move(text)) {}

	std::string Get() const {
		const std::lock_guard lock(_lock);
		return _text;
	}
	void Set(std::string text) {
		const std::lock_guard lock(_lock);
		_text.swap(text);
	}

private:
	mutable std::mutex _lock;
	std::string _text;
};

template<class T> using SharedReference = std::shared_ptr<Reference<T>>;

} // namespace tolvaren
