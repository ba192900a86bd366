#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>

namespace Orvanta {

// A 128-bit id that is unique across all devices. New uses the system's random numbers, because the
// game's own random numbers are the same whenever their seed is the same.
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
