#pragma once

#include <cstdint>
#include <utility>

namespace Orvanta::detail {

// Keeps a T that counts its holders, until the last one lets go. For the main thread alone.
template <class T>
class Held {
public:
    Held() = default;
    explicit Held(T* target) : _target(target) {
        if (_target) ++_target->Holders;
    }
    Held(const Held& other) : Held(other._target) {}
    Held(Held&& other) noexcept : _target(std::exchange(other._target, nullptr)) {}
    Held& operator=(Held other) noexcept {
        std::swap(_target, other._target);
        return *this;
    }
    ~Held() {
        if (_target && --_target->Holders == 0) delete _target;
    }

    T* operator->() const { return _target; }
    T& operator*() const { return *_target; }
    explicit operator bool() const { return _target; }

private:
    T* _target = nullptr;
};

}  // namespace Orvanta::detail
