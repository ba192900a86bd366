#pragma once

#include <cstdint>
#include <utility>

namespace Orvanta::detail {

// A smart pointer to an object that counts the references to itself, in its member RefCount. Not thread-safe:
// for the main thread only.
template <class T>
class IntrusivePtr {
public:
    IntrusivePtr() = default;
    explicit IntrusivePtr(T* target) : _target(target) {
        if (_target) ++_target->RefCount;
    }
    IntrusivePtr(const IntrusivePtr& other) : IntrusivePtr(other._target) {}
    IntrusivePtr(IntrusivePtr&& other) noexcept : _target(std::exchange(other._target, nullptr)) {}
    IntrusivePtr& operator=(IntrusivePtr other) noexcept {
        std::swap(_target, other._target);
        return *this;
    }
    ~IntrusivePtr() {
        if (_target && --_target->RefCount == 0) delete _target;
    }

    T* operator->() const { return _target; }
    T& operator*() const { return *_target; }
    explicit operator bool() const { return _target; }

private:
    T* _target = nullptr;
};

}  // namespace Orvanta::detail
