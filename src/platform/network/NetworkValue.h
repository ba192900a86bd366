#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <type_traits>

namespace Orvanta {

// A bool for networked structs. It reads every number except 0 as true. With a plain bool, a hostile peer
// could cause undefined behaviour by sending a byte other than 0 or 1.
class NetworkBool {
public:
    constexpr NetworkBool() = default;
    constexpr NetworkBool(bool value) : _word(value) {}
    constexpr operator bool() const { return _word != 0; }

private:
    uint32_t _word = 0;
};

namespace detail {

// Returns true if T contains a bool. To find out, converts bytes with the value 2 to a T and back. The byte
// of a bool doesn't stay 2, because a bool can only be 0 or 1.
template <class T>
constexpr bool HasBoolAmongBytes() {
    using Bytes = std::array<uint8_t, sizeof(T)>;
    Bytes bytes;
    bytes.fill(2);
    for (const uint8_t byte : std::bit_cast<Bytes>(std::bit_cast<T>(bytes)))
        if (byte != 2) return true;
    return false;
}

// True if T contains a bool. False if that can't be checked at compile time, for example because T contains a
// pointer.
template <class T>
concept ContainsBool = requires {
    typename std::enable_if_t<std::bool_constant<HasBoolAmongBytes<T>()>::value>;
};

// True if std::bit_cast can create a T from bytes at compile time. It can't if T contains a pointer.
template <class T>
concept ContainsNoPointer = requires {
    typename std::bool_constant<(std::bit_cast<T>(std::array<uint8_t, sizeof(T)>{}), true)>;
};

// Fails to compile for types whose bytes can't be sent to another peer, such as pointers.
template <class T>
constexpr void CheckNetworkValue() {
    static_assert(std::is_trivially_copyable_v<T> && ContainsNoPointer<T>,
        "only plain values are networked: numbers, enums, NetworkText, and structs of them");
    static_assert(std::is_same_v<T, bool> || !ContainsBool<T>, "use NetworkBool inside networked structs");
}

}  // namespace detail
}  // namespace Orvanta
