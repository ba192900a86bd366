#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <string_view>
#include <type_traits>

#include "core/TypeName.h"

namespace Orvanta {

// What a Ref can point to. Its life ends when the game ends it, which may be long before its memory goes:
// tasks that are still inside it keep the memory, and refs read as none from the end of its life on.
class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    bool Alive() const;

    // Keep the memory for as long as somebody may still step on it.
    void Pin() { ++_pins; }
    void Unpin();
    bool Pinned() const { return _pins; }

protected:
    Referable();
    virtual ~Referable();

    void EndLife();
    // Ends the life, and frees the memory as soon as no pin holds it.
    void Retire();

private:
    template <class T>
    friend class Ref;

    uint32_t _slot;
    uint32_t _life;
    uint32_t _pins = 0;
    bool _retired = false;
};

namespace Lives {
extern constinit const uint32_t* counts;  // how often each slot has been lived in
inline uint32_t At(uint32_t slot) {
    return counts[slot];
}
[[noreturn]] void FailAsNone(std::string_view type);
}  // namespace Lives

inline bool Referable::Alive() const {
    return Lives::At(_slot) == _life;
}

// A handle to something that may be destroyed at any time; it then tests as none, and using it is an error.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target) {
        if (!target) return;
        const Referable& life = LifeOf(*target);
        _slot = life._slot;
        _life = life._life;
    }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other)
        : _target(other._target),
          _slot(other._slot),
          _life(other._life) {}

    T* Get() const { return _target && Lives::At(_slot) == _life ? _target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) [[likely]]
            return *target;
        Lives::FailAsNone(TypeName<T>());
    }
    explicit operator bool() const { return Get(); }

    // Two refs are equal when both are none or both lead to the same living target.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    template <class U>
    friend class Ref;

    static const Referable& LifeOf(T& target) {
        if constexpr (std::derived_from<T, Referable>)
            return target;
        else
            return dynamic_cast<const Referable&>(target);  // an interface that components implement
    }

    T* _target = nullptr;
    uint32_t _slot = 0;
    uint32_t _life = 0;
};

}  // namespace Orvanta
