#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Orvanta {

// Identifies a parameter, state or clip by the hash of its name. The hash 0 identifies nothing.
struct AnimatorKey {
    int Hash = 0;

    constexpr AnimatorKey() = default;
    constexpr AnimatorKey(int hash) : Hash(hash) {}
    constexpr AnimatorKey(const char* name) : AnimatorKey(std::string_view(name)) {}
    AnimatorKey(const std::string& name) : AnimatorKey(std::string_view(name)) {}
    constexpr AnimatorKey(std::string_view name) {
        if (name.empty()) return;
        uint32_t hash = 2166136261u;  // FNV-1a
        for (const char letter : name) hash = (hash ^ uint8_t(letter)) * 16777619u;
        Hash = hash ? int(hash) : 1;
    }

    friend constexpr bool operator==(AnimatorKey, AnimatorKey) = default;
};

}  // namespace Orvanta
