#pragma once

#include <array>
#include <cstdint>
#include <cstring>
#include <functional>
#include <type_traits>

namespace Orvanta {

// One player's input for one tick: a struct that the game defines, stored as 32-bit words.
class NetworkInput {
public:
    static constexpr size_t MaxWords = 16;
    using Words = std::array<uint32_t, MaxWords>;

    template <class T>
    void Set(const T& input) {
        static_assert(std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(Words));
        T copy = input;
        __builtin_clear_padding(&copy);
        std::memcpy(Data.data(), &copy, sizeof(T));
        IsSet = true;
    }
    template <class T>
    T Get() const {
        static_assert(std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(Words));
        T input;
        std::memcpy(static_cast<void*>(&input), Data.data(), sizeof(T));
        return input;
    }

    Words Data{};
    bool IsSet = false;
};

// Describes the game's input struct to a session.
struct InputFormat {
    size_t Words = 0;
    // Validates an input that a client has sent. May correct its values; returns false if it must be ignored.
    std::function<bool(NetworkInput&)> Validate = [](NetworkInput&) { return true; };

    // Returns the format of the input struct T.
    template <class T>
    static InputFormat Of(bool (*validate)(T&)) {
        constexpr size_t words = (sizeof(T) + 3) / 4;  // rounded up
        return {.Words = words, .Validate = [validate](NetworkInput& input) {
                    T value = input.Get<T>();
                    if (!validate(value)) return false;
                    input.Set(value);  // validate() may have corrected the value
                    return true;
                }};
    }
};

}  // namespace Orvanta
