#pragma once

#include <memory>
#include <stdexcept>

namespace engine {

// Base of what a Handle can refer to.
class Tracked : public std::enable_shared_from_this<Tracked> {
public:
	Tracked() = default;
	Tracked(const Tracked &) = delete;
	Tracked &operator=(const Tracked &) = delete;
	virtual ~Tracked() = default;

	// True once it is destroyed, although its destructor runs a little later.
	bool IsDestroyed() const { return _destroyed; }

protected:
	bool _destroyed = false;
};

// A reference to an object or component, null as soon as that is destroyed. While a handle lives, the target's address
// is not used again, and may serve as a key.
template<class T> class Handle {
public:
	Handle() = default;
	Handle(std::nullptr_t) {}
	Handle(T *target) : _target(target) {
		if (target)
			_life = static_cast<Tracked *>(target)->weak_from_this();
	}
	Handle(T &target) : Handle(&target) {}

	T *Get() const { return _target && !_life.expired() && !_target->IsDestroyed() ? _target : nullptr; }
	explicit operator bool() const { return Get() != nullptr; }
	T *operator->() const {
		if (T *target = Get())
			return target;
		throw std::runtime_error("the object was destroyed");
	}
	T &operator*() const { return *operator->(); }
	bool operator==(const Handle &other) const { return Get() == other.Get(); }
	bool operator==(const T *other) const { return Get() == other; }

private:
	T *_target = nullptr;
	std::weak_ptr<Tracked> _life;
};

} // namespace engine
