#pragma once

#include <cstring>
#include <functional>
#include <string_view>
#include <type_traits>

#include "core/TypeName.h"
#include "network/Milli.h"
#include "network/StartField.h"

namespace Orvanta {

class NetworkBehaviour;

// Who computes a property on the peer that controls the runner: the movement step, which is run again when
// the authority disagrees, or everything else, where the authority's value simply holds.
enum class ComputedBy { Rules, Movement };

// What a behaviour knows of each of its properties.
struct PropertyInfo {
    std::string_view Owner;  // the class that declares it
    const char* Name;
    uint16_t Offset, Words;  // in the behaviour's state
    ComputedBy By;
    bool Continuous;  // a number or vector that may differ a little between peers
    std::function<void(NetworkBehaviour&, const uint32_t* before, const uint32_t* now)> Changed;
};

// The part of a behaviour's state that one property occupies.
class ReplicatedWords {
public:
    ReplicatedWords(const ReplicatedWords&) = delete;
    ReplicatedWords& operator=(const ReplicatedWords&) = delete;

protected:
    ReplicatedWords(NetworkBehaviour& owner, PropertyInfo info);

    // Both throw before the object is spawned.
    const uint32_t* Read() const;
    uint32_t* Write();
    // What the property holds when its object is spawned.
    uint32_t* Start();
    const char* Name() const;

private:
    NetworkBehaviour& _owner;
    const uint16_t _index;
};

namespace detail {

template <class T>
constexpr uint16_t WordsOf = (sizeof(T) + 3) / 4;

// bool and other short types fill their word; padding never counts as a difference.
template <class T>
void Store(uint32_t* words, T value) {
    static_assert(std::is_trivially_copyable_v<T>, "the state is copied word by word");
    __builtin_clear_padding(&value);
    words[WordsOf<T> - 1] = 0;
    std::memcpy(words, &value, sizeof(T));
}

template <class T>
T Load(const uint32_t* words) {
    T value;
    std::memcpy(static_cast<void*>(&value), words, sizeof(T));
    return value;
}

template <class T>
constexpr bool IsContinuous = std::is_same_v<T, float> || std::is_same_v<T, Vector2> ||
                              std::is_same_v<T, Vector3> || !std::is_same_v<T, typename GameTypeOf<T>::Type>;

}  // namespace detail

// One value that every peer sees:
//
//     Replicated<PlayerRef> Owner{this, "Owner", &OVCrown::OnOwnerChanged};
//
// Off the authority a write is a guess that the next state replaces. The change callback gets the old and
// the new value, on every peer that sees a difference, after the tick and never inside the write.
template <class T>
class Replicated final : public ReplicatedWords {
public:
    using Value = typename GameTypeOf<T>::Type;

    template <class Self>
    Replicated(Self* owner, const char* name, ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner, Info<Self>(name, by)) {}

    template <class Self>
    Replicated(Self* owner, const char* name, void (Self::*changed)(Value before, Value now),
        ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner, Info<Self>(name, by, [changed](NetworkBehaviour& self, auto* before, auto* now) {
              (static_cast<Self&>(self).*changed)(Value(detail::Load<T>(before)), Value(detail::Load<T>(now)));
          })) {}

    template <class Self>
    Replicated(Self* owner, const char* name, void (Self::*changed)(), ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner,
              Info<Self>(name, by, [changed](NetworkBehaviour& self, auto*, auto*) {
                  (static_cast<Self&>(self).*changed)();
              })) {}

    Value Get() const { return Value(detail::Load<T>(Read())); }
    operator Value() const { return Get(); }
    Replicated& operator=(const Value& value) { return detail::Store<T>(Write(), T(value)), *this; }
    Replicated& operator=(const Replicated& other) { return *this = other.Get(); }
    Replicated& operator+=(const Value& by) { return *this = Value(Get() + by); }
    Replicated& operator-=(const Value& by) { return *this = Value(Get() - by); }

    // Reads one field: Velocity->y. To change one: NetworkData.Edit()->Position = here;
    struct Reader {
        const Value value;
        const Value* operator->() const { return &value; }
    };
    Reader operator->() const { return {Get()}; }

    class Editor {
    public:
        explicit Editor(Replicated& property) : _property(property), _value(property.Get()) {}
        ~Editor() { _property = _value; }
        Value* operator->() { return &_value; }
        Value& operator*() { return _value; }

    private:
        Replicated& _property;
        Value _value;
    };
    Editor Edit() { return Editor(*this); }

    void StartWith(const Value& value) { detail::Store<T>(Start(), T(value)); }
    Value StartsWith() { return Value(detail::Load<T>(Start())); }

private:
    template <class Self>
    static PropertyInfo Info(const char* name, ComputedBy by, decltype(PropertyInfo::Changed) changed = {}) {
        return {TypeName<Self>(), name, 0, detail::WordsOf<T>, by, detail::IsContinuous<T>, std::move(changed)};
    }

    [[no_unique_address]] detail::StartField<Replicated> _startField{*this, this->Name()};
};

}  // namespace Orvanta
