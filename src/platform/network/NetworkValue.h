#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <type_traits>

namespace Orvanta {

// A bool inside a networked struct. It fills its word, and whatever a stranger wrote there reads as true
// or false; a plain bool with any other bits in it would be neither.
class NetworkBool {
public:
    constexpr NetworkBool() = default;
    constexpr NetworkBool(bool value) : _word(value) {}
    constexpr operator bool() const { return _word != 0; }

private:
    uint32_t _word = 0;
};

namespace detail {

// A byte of 2 passes unchanged through every type but bool.
template <class T>
constexpr bool ReadsTwoAsOne() {
    std::array<uint8_t, sizeof(T)> bytes;
    bytes.fill(2);
    for (const uint8_t byte : std::bit_cast<std::array<uint8_t, sizeof(T)>>(std::bit_cast<T>(bytes)))
        if (byte != 2) return true;
    return false;
}

template <class T>
concept HoldsPlainBool = requires {
    typename std::enable_if_t<std::bool_constant<ReadsTwoAsOne<T>()>::value>;
};

// Pointers can't be made of bytes at compile time.
template <class T>
concept HoldsNoPointer = requires {
    typename std::bool_constant<(std::bit_cast<T>(std::array<uint8_t, sizeof(T)>{}), true)>;
};

// What is copied to other peers bit by bit has to mean the same there.
template <class T>
constexpr void CheckNetworkValue() {
    static_assert(std::is_trivially_copyable_v<T> && HoldsNoPointer<T>,
        "only plain values are networked: numbers, enums, NetworkText, and structs of them");
    static_assert(std::is_same_v<T, bool> || !HoldsPlainBool<T>, "use NetworkBool inside networked structs");
}

}  // namespace detail
}  // namespace Orvanta
