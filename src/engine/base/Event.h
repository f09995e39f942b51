#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

namespace detail {
struct EventEntry {
	std::uint32_t id; // 0 once removed
};
} // namespace detail

// Keeps a function in an event until the subscription is destroyed. The event may be destroyed first.
class [[nodiscard]] Subscription {
public:
	Subscription() = default;
	explicit Subscription(std::weak_ptr<detail::EventEntry> entry) : _entry(std::move(entry)) {}
	Subscription(Subscription &&) = default;
	Subscription &operator=(Subscription other) noexcept {
		_entry.swap(other._entry);
		return *this;
	}
	~Subscription() {
		if (const std::shared_ptr<detail::EventEntry> entry = _entry.lock())
			entry->id = 0;
	}

private:
	std::weak_ptr<detail::EventEntry> _entry;
};

// Functions that Raise calls in the order in which they were added. Those added during a Raise wait for the next one;
// removed ones are not called any more. If some throw, the others are still called; then Raise throws the first
// exception.
template<class... Args> class Event {
public:
	using Function = std::function<void(Args...)>;
	using Id = std::uint32_t;

	Id Add(Function function) {
		Remove(0); // entries of ended subscriptions have the id 0
		_entries.push_back(std::make_shared<Entry>(Entry{{++_lastId}, std::move(function)}));
		return _lastId;
	}

	// For a listener that may be destroyed before the event. The listener keeps the subscription.
	Subscription Listen(Function function) {
		Add(std::move(function));
		return Subscription(_entries.back());
	}

	void Remove(Id id) {
		std::erase_if(_entries, [id](const std::shared_ptr<Entry> &entry) {
			if (entry->id != id)
				return false;
			entry->id = 0;
			return true;
		});
	}

	void Clear() {
		for (const std::shared_ptr<Entry> &entry : _entries)
			entry->id = 0;
		_entries.clear();
	}

	void Raise(Args... args) const {
		// A copy, because the functions may change the list.
		const std::vector<std::shared_ptr<Entry>> entries = _entries;
		std::exception_ptr error;
		for (const std::shared_ptr<Entry> &entry : entries)
			try {
				if (entry->id)
					entry->function(args...);
			} catch (...) {
				if (!error)
					error = std::current_exception();
			}
		if (error)
			std::rethrow_exception(error);
	}

	bool IsEmpty() const {
		for (const std::shared_ptr<Entry> &entry : _entries)
			if (entry->id)
				return false;
		return true;
	}

private:
	struct Entry : detail::EventEntry {
		Function function;
	};

	std::vector<std::shared_ptr<Entry>> _entries;
	Id _lastId = 0;
};

} // namespace engine
