#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <string_view>
#include <type_traits>

#include "core/TypeName.h"

namespace Orvanta {

// The base of all objects that a Ref can point to. When the game destroys an object, its life ends, and refs
// to it read as null. Its memory may be freed later: tasks that run member functions of the object pin it
// until they end.
class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    bool Alive() const;

    // While an object has pins, its memory isn't freed, even if the game has destroyed the object.
    void Pin() { ++_pins; }
    void Unpin();
    bool Pinned() const { return _pins; }

protected:
    Referable();
    virtual ~Referable();

    void EndLife();
    // Ends the object's life, so that refs to it read as null. Deletes the object at once or, if it has pins,
    // when the last pin is removed.
    void DeleteWhenUnpinned();

private:
    template <class T>
    friend class Ref;

    uint32_t _slot;
    uint32_t _generation;  // of the slot, see Slots
    uint32_t _pins = 0;
    bool _isDeletedWhenUnpinned = false;
};

// Each living object has a slot. The slot's generation changes when the object is destroyed, so refs to the
// object can tell that it is gone.
namespace Slots {
// The current generation of each slot. The slots are stored in Ref.cpp; this pointer lets inline functions
// read them.
extern constinit const uint32_t* generationData;
inline uint32_t GenerationOf(uint32_t slot) {
    return generationData[slot];
}
[[noreturn]] void ThrowNull(std::string_view type);
}  // namespace Slots

inline bool Referable::Alive() const {
    return Slots::GenerationOf(_slot) == _generation;
}

// A pointer to an object that may be destroyed at any time. From then on it reads as null, and dereferencing
// it throws.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target) {
        if (!target) return;
        const Referable& referable = ReferableOf(*target);
        _slot = referable._slot;
        _generation = referable._generation;
    }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other)
        : _target(other._target),
          _slot(other._slot),
          _generation(other._generation) {}

    T* Get() const { return _target && Slots::GenerationOf(_slot) == _generation ? _target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) [[likely]]
            return *target;
        Slots::ThrowNull(TypeName<T>());
    }
    explicit operator bool() const { return Get(); }

    // Refs are equal if both are null or both point to the same living object.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    template <class U>
    friend class Ref;

    static const Referable& ReferableOf(T& target) {
        if constexpr (std::derived_from<T, Referable>)
            return target;
        else
            return dynamic_cast<const Referable&>(target);  // T is an interface that components implement
    }

    T* _target = nullptr;
    uint32_t _slot = 0;
    uint32_t _generation = 0;
};

}  // namespace Orvanta
