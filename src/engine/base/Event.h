#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

// Functions that are called, in the order in which they were added, whenever the event is raised.
// A called function may add and remove others: what was removed is not called any more, and what
// was added is called from the next time on. An exception does not keep the others from being called;
// the first one leaves Raise when all have been.
template<class... Args> class Event {
public:
	using Function = std::function<void(Args...)>;
	using Id = std::uint32_t;

	Id Add(Function function) {
		_entries.push_back(std::make_shared<Entry>(Entry{++_lastId, std::move(function)}));
		return _lastId;
	}

	// An unknown id is ignored.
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
		// A copy holds the entries alive and in place while the functions change the list.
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

	bool IsEmpty() const { return _entries.empty(); }

private:
	struct Entry {
		Id id; // 0 once removed
		Function function;
	};

	std::vector<std::shared_ptr<Entry>> _entries;
	Id _lastId = 0;
};

} // namespace engine
