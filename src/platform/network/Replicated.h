#pragma once

#include <cstring>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/TypeName.h"
#include "network/Milli.h"
#include "network/NetworkValue.h"
#include "network/StartField.h"

namespace Orvanta {

class NetworkBehaviour;

// Who computes a property on the peer that controls the runner: the movement step, which is run again when
// the authority disagrees, or everything else, where the authority's value simply holds.
enum class ComputedBy { Rules, Movement };

// Numbers and vectors that movement computes may differ a little between peers. How they lie in their words, which a
// struct of them says by a constant of its own, `Numbers`:
enum class NumbersAs { Exact, Floats, Thousandths };

// What a behaviour knows of each of its properties.
struct PropertyInfo {
    std::string_view Owner;  // the class that declares it
    const char* Name;
    uint16_t Offset, Words;  // in the behaviour's state
    ComputedBy By;
    NumbersAs Numbers;
    std::function<void(NetworkBehaviour&, const uint32_t* before, const uint32_t* now)> Changed;
};

namespace detail {

template <class T>
constexpr uint16_t WordsOf = (sizeof(T) + 3) / 4;

// bool and other short types fill their word; padding never counts as a difference.
template <class T>
void Store(uint32_t* words, T value) {
    CheckNetworkValue<T>();
    __builtin_clear_padding(&value);
    words[WordsOf<T> - 1] = 0;
    std::memcpy(words, &value, sizeof(T));
}

template <class T>
T Load(const uint32_t* words) {
    if constexpr (std::is_same_v<T, bool>) return *words != 0;
    T value;
    std::memcpy(static_cast<void*>(&value), words, sizeof(T));
    return value;
}

// Game code gets values, never the state itself. They are const, so that changing one in place, which
// would change nothing, doesn't compile.
template <class T>
using ReadOnly = std::conditional_t<std::is_class_v<T>, const T, T>;

}  // namespace detail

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
    bool IsSpawned() const;
    // "OVCrown.Owner is full": a misuse by game code.
    [[noreturn]] void Fail(const std::string& what) const;

    // A value that is stored when the expression or scope that changes it ends.
    template <class T>
    class Editor {
    public:
        using Value = typename GameTypeOf<T>::Type;

        Editor(ReplicatedWords& property, size_t offset)
            : _property(property),
              _offset(offset),
              _value(detail::Load<T>(property.Write() + offset)) {}
        Editor(const Editor&) = delete;
        Editor& operator=(const Editor&) = delete;
        ~Editor() {
            if (_property.IsSpawned()) detail::Store<T>(_property.Write() + _offset, T(_value));
        }
        Value* operator->() { return &_value; }
        Value& operator*() & { return _value; }

    private:
        ReplicatedWords& _property;
        const size_t _offset;
        Value _value;
    };

private:
    [[noreturn]] void FailUnspawned() const;

    NetworkBehaviour& _owner;
    const uint16_t _index, _offset;  // among its properties, and in its state
};

// How every property is declared, whatever it holds: its owner and name, then what to call when it changed,
// with the old and the new value or with nothing. The layout says how a value lies in the state.
template <class Layout>
class ReplicatedProperty : public ReplicatedWords {
public:
    using Value = typename Layout::Value;

    template <class Self>
    ReplicatedProperty(Self* owner, const char* name, ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner, Info<Self>(name, by)) {}

    template <class Self>
    ReplicatedProperty(Self* owner, const char* name, void (Self::*changed)(Value before, Value now),
        ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(
              *owner, Info<Self>(name, by, [changed](NetworkBehaviour& self, auto* before, auto* now) {
                  (static_cast<Self&>(self).*changed)(Layout::Load(before), Layout::Load(now));
              })) {}

    template <class Self>
    ReplicatedProperty(
        Self* owner, const char* name, void (Self::*changed)(), ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner, Info<Self>(name, by, [changed](NetworkBehaviour& self, auto*, auto*) {
              (static_cast<Self&>(self).*changed)();
          })) {}

    detail::ReadOnly<Value> Get() const { return Layout::Load(Read()); }

private:
    template <class Self>
    static PropertyInfo Info(const char* name, ComputedBy by, decltype(PropertyInfo::Changed) changed = {}) {
        return {TypeName<Self>(), name, 0, Layout::Words, by, Layout::Numbers, std::move(changed)};
    }
};

namespace detail {

template <class T>
constexpr NumbersAs NumbersOf = [] {
    if constexpr (requires { T::Numbers; }) return T::Numbers;
    using Value = typename GameTypeOf<T>::Type;
    if (!std::is_same_v<Value, float> && !std::is_same_v<Value, Vector2> && !std::is_same_v<Value, Vector3> &&
        !std::is_same_v<Value, Quaternion>)
        return NumbersAs::Exact;
    return std::is_same_v<Value, T> ? NumbersAs::Floats : NumbersAs::Thousandths;
}();

template <class T>
struct OneValue {
    static constexpr NumbersAs Numbers = NumbersOf<T>;
    using Value = typename GameTypeOf<T>::Type;
    using InLoop = ReadOnly<Value>;  // what walking a list of them gives
    static constexpr uint16_t Words = WordsOf<T>;
    static Value Load(const uint32_t* words) { return Value(detail::Load<T>(words)); }
};

}  // namespace detail

// One value that every peer sees:
//
//     Replicated<PlayerRef> Owner{this, "Owner", &OVCrown::OnOwnerChanged};
//
// Off the authority a write is a guess that the next state replaces. The change callback gets the old and
// the new value, on every peer that sees a difference, after the tick and never inside the write.
template <class T>
class Replicated final : public ReplicatedProperty<detail::OneValue<T>> {
public:
    using Value = typename GameTypeOf<T>::Type;
    using ReplicatedProperty<detail::OneValue<T>>::ReplicatedProperty;
    Replicated(const Replicated&) = delete;  // said here too, `Timer = {};` can only mean a value

    operator Value() const { return this->Get(); }
    Replicated& operator=(const Value& value) { return detail::Store<T>(this->Write(), T(value)), *this; }
    Replicated& operator=(const Replicated& other) { return *this = other.Get(); }
    Replicated& operator+=(const Value& by) { return *this = Value(this->Get() + by); }
    Replicated& operator-=(const Value& by) { return *this = Value(this->Get() - by); }

    // Reads one field: Velocity->y. To change one: NetworkData.Edit()->Position = here;
    struct Reader {
        const Value value;
        const Value* operator->() const { return &value; }
    };
    Reader operator->() const { return {this->Get()}; }
    ReplicatedWords::Editor<T> Edit() { return {*this, 0}; }

    void StartWith(const Value& value) { detail::Store<T>(this->Start(), T(value)); }
    Value StartsWith() { return detail::OneValue<T>::Load(this->Start()); }

    // Other types compare as the values that they convert to.
    friend bool operator==(
        const Replicated& a, std::string_view b) requires std::is_same_v<Value, std::string> {
        return a.Get() == b;
    }

private:
    [[no_unique_address]] detail::StartField<Replicated> _startField{*this, this->Name()};
};

}  // namespace Orvanta
