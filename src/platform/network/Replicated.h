#pragma once

#include <cstring>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/TypeName.h"
#include "network/InitialValueField.h"
#include "network/Milli.h"
#include "network/NetworkValue.h"

namespace Orvanta {

class NetworkBehaviour;

// Which code computes a property on the client that controls the object. This decides what the client does if
// the authority's value differs from its own.
enum class ComputedBy {
    Rules,     // code other than the movement step; the client just adopts the authority's value
    Movement,  // the movement step; the client runs it again for all ticks since the difference
};

// How the prediction compares a client's value of a property with the authority's. Exact values must be
// equal; floats and thousandths may differ a little. A struct can set the kind for all its words in a static
// constant `KindOfValue`.
enum class ValueKind { Exact, Floats, Thousandths };

// Describes a replicated property of a behaviour.
struct PropertyInfo {
    std::string_view Owner;  // the class that declares it
    const char* Name;
    uint16_t Offset;  // of its first word in the behaviour's state
    uint16_t Words;   // how many words it takes
    Orvanta::ComputedBy ComputedBy;
    ValueKind KindOfValue;
    std::function<void(NetworkBehaviour&, const uint32_t* previous, const uint32_t* current)> OnChanged;
};

namespace detail {

template <class T>
constexpr uint16_t WordCount = (sizeof(T) + 3) / 4;

// Stores a value as words of the state. Bytes that don't belong to the value are set to zero, so that equal
// values have equal words.
template <class T>
void Store(uint32_t* words, T value) {
    CheckNetworkValue<T>();
    __builtin_clear_padding(&value);
    words[WordCount<T> - 1] = 0;
    std::memcpy(words, &value, sizeof(T));
}

template <class T>
T Load(const uint32_t* words) {
    if constexpr (std::is_same_v<T, bool>) return *words != 0;
    T value;
    std::memcpy(static_cast<void*>(&value), words, sizeof(T));
    return value;
}

// The type of a value that game code reads. The value is a copy, so changing it would have no effect on the
// state. Copies of structs are const, so that code that tries to change them doesn't compile.
template <class T>
using ReadOnly = std::conditional_t<std::is_class_v<T>, const T, T>;

}  // namespace detail

// The words of a behaviour's state that hold one property.
class ReplicatedWords {
public:
    ReplicatedWords(const ReplicatedWords&) = delete;
    ReplicatedWords& operator=(const ReplicatedWords&) = delete;

protected:
    ReplicatedWords(NetworkBehaviour& owner, PropertyInfo info);

    // Read and Write throw std::logic_error unless the object is spawned.
    const uint32_t* Read() const;
    uint32_t* Write();
    // Returns a pointer to the first word of the initial value, which the property has when its object is
    // spawned.
    uint32_t* InitialWords();
    const char* Name() const;
    bool IsSpawned() const;
    // Throws a std::logic_error because game code has misused the property. Fail("is full") says
    // "OVCrown.Owner is full".
    [[noreturn]] void Fail(const std::string& problem) const;

    // A copy of a value that can be changed. The destructor stores it in the state.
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
    const uint16_t _index;   // in the _properties of the owner
    const uint16_t _offset;  // in the state of the owner, in words
};

// The base class of all replicated properties. `Layout` defines how a value is stored in the state. A
// property is declared with its owner, its name and optionally a change callback. The callback gets either
// the old and the new value or no arguments.
template <class Layout>
class ReplicatedProperty : public ReplicatedWords {
public:
    using Value = typename Layout::Value;

    template <class Self>
    ReplicatedProperty(Self* owner, const char* name, ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner, Info<Self>(name, by)) {}

    template <class Self>
    ReplicatedProperty(Self* owner, const char* name, void (Self::*onChanged)(Value previous, Value current),
        ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner,
              Info<Self>(name, by, [onChanged](NetworkBehaviour& self, auto* previous, auto* current) {
                  (static_cast<Self&>(self).*onChanged)(Layout::Load(previous), Layout::Load(current));
              })) {}

    template <class Self>
    ReplicatedProperty(
        Self* owner, const char* name, void (Self::*onChanged)(), ComputedBy by = ComputedBy::Rules)
        : ReplicatedWords(*owner, Info<Self>(name, by, [onChanged](NetworkBehaviour& self, auto*, auto*) {
              (static_cast<Self&>(self).*onChanged)();
          })) {}

    detail::ReadOnly<Value> Get() const { return Layout::Load(Read()); }

private:
    template <class Self>
    static PropertyInfo Info(
        const char* name, ComputedBy by, decltype(PropertyInfo::OnChanged) onChanged = {}) {
        return {.Owner = TypeName<Self>(),
            .Name = name,
            .Offset = 0,  // ReplicatedWords sets it
            .Words = Layout::Words,
            .ComputedBy = by,
            .KindOfValue = Layout::KindOfValue,
            .OnChanged = std::move(onChanged)};
    }
};

namespace detail {

template <class T>
constexpr bool ConsistsOfFloats = std::is_same_v<T, float> || std::is_same_v<T, Vector2> ||
                                  std::is_same_v<T, Vector3> || std::is_same_v<T, Quaternion>;

template <class T>
constexpr ValueKind ValueKindOf = [] {
    if constexpr (requires { T::KindOfValue; }) return T::KindOfValue;
    using Value = typename GameTypeOf<T>::Type;
    if (!ConsistsOfFloats<Value>) return ValueKind::Exact;
    const bool isStoredAsFloats = std::is_same_v<Value, T>;
    return isStoredAsFloats ? ValueKind::Floats : ValueKind::Thousandths;
}();

template <class T>
struct OneValue {
    static constexpr ValueKind KindOfValue = ValueKindOf<T>;
    using Value = typename GameTypeOf<T>::Type;
    using IteratorValue = ReadOnly<Value>;  // what iterating over a list yields
    static constexpr uint16_t Words = WordCount<T>;
    static Value Load(const uint32_t* words) { return Value(detail::Load<T>(words)); }
};

}  // namespace detail

// A value that is replicated to all peers:
//
//     Replicated<PlayerRef> Owner{this, "Owner", &OVCrown::OnOwnerChanged};
//
// A client can write it too, but the states that it receives from the authority replace what it wrote. The
// change callback gets the old and the new value. It runs on every peer that sees a difference, after the
// tick and never inside the write.
template <class T>
class Replicated final : public ReplicatedProperty<detail::OneValue<T>> {
public:
    using Value = typename GameTypeOf<T>::Type;
    using ReplicatedProperty<detail::OneValue<T>>::ReplicatedProperty;
    Replicated(const Replicated&) = delete;  // repeated here, so that `Timer = {};` can only mean a value

    operator Value() const { return this->Get(); }
    Replicated& operator=(const Value& value) { return detail::Store<T>(this->Write(), T(value)), *this; }
    Replicated& operator=(const Replicated& other) { return *this = other.Get(); }
    Replicated& operator+=(const Value& by) { return *this = Value(this->Get() + by); }
    Replicated& operator-=(const Value& by) { return *this = Value(this->Get() - by); }

    // If the value is a struct, a single field can be read or written:
    //
    //     const float speed = Velocity->y;
    //     NetworkData.Edit()->Position = newPosition;
    struct Reader {
        const Value value;
        const Value* operator->() const { return &value; }
    };
    Reader operator->() const { return {this->Get()}; }
    ReplicatedWords::Editor<T> Edit() { return {*this, 0}; }

    void SetInitialValue(const Value& value) { detail::Store<T>(this->InitialWords(), T(value)); }
    Value InitialValue() { return detail::OneValue<T>::Load(this->InitialWords()); }

    // Compares a text with another text. Only texts need this operator: the == of std::string is a template,
    // and for a template the compiler doesn't convert a Replicated to its value.
    friend bool operator==(
        const Replicated& a, std::string_view b) requires std::is_same_v<Value, std::string> {
        return a.Get() == b;
    }

private:
    [[no_unique_address]] detail::InitialValueField<Replicated> _initialValueField{*this, this->Name()};
};

}  // namespace Orvanta
