#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>

namespace Orvanta {

// An id of 128 bits that never comes up twice, on any machine. For that it is not drawn from the game's own
// random numbers, which a seed repeats.
struct Guid {
    uint64_t High = 0, Low = 0;

    static Guid New();
    constexpr bool Empty() const { return High == 0 && Low == 0; }
    friend constexpr auto operator<=>(Guid, Guid) = default;
};

std::string ToText(Guid guid);  // 8c3f0a52-11d7-4e0b-9c55-0242ac120002

}  // namespace Orvanta

template <>
struct std::hash<Orvanta::Guid> {
    size_t operator()(Orvanta::Guid guid) const noexcept { return guid.High ^ guid.Low; }
};
