#include "core/Guid.h"

#include <cstdio>
#include <random>

namespace Orvanta {

Guid Guid::New() {
    std::random_device device;
    const auto random64 = [&] { return uint64_t(device()) << 32 | device(); };
    // Sets the bits that mark a standard random UUID: version 4, variant 1.
    return {(random64() & ~0xF000ull) | 0x4000, random64() >> 2 | 1ull << 63};
}

std::string ToText(Guid guid) {
    char text[37];
    std::snprintf(text, sizeof text, "%08x-%04x-%04x-%04x-%012llx", unsigned(guid.High >> 32),
        unsigned(guid.High >> 16 & 0xFFFF), unsigned(guid.High & 0xFFFF), unsigned(guid.Low >> 48),
        (unsigned long long)(guid.Low & 0xFFFF'FFFF'FFFF));
    return text;
}

}  // namespace Orvanta
