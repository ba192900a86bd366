#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "network/Milli.h"

namespace Orvanta {

namespace detail {
// Decodes as many characters as fit into `characters`, and returns their number.
uint32_t FromUtf8(std::string_view text, std::span<char32_t> characters);
std::string ToUtf8(std::span<const char32_t> characters);
}  // namespace detail

// A text of up to N Unicode characters in the replicated state. It can be the type of a replicated property,
// or of a field in a replicated struct. Game code sees a std::string in UTF-8. A longer text is cut after N
// characters.
template <size_t N>
class NetworkText {
public:
    static constexpr size_t Capacity = N;

    constexpr NetworkText() = default;
    NetworkText(std::string_view text) { _length = detail::FromUtf8(text, _characters); }
    NetworkText(const std::string& text) : NetworkText(std::string_view(text)) {}
    NetworkText(const char* text) : NetworkText(std::string_view(text)) {}

    operator std::string() const { return detail::ToUtf8({_characters, Length()}); }
    // Returns at most N, because a hostile host may have sent a larger _length.
    size_t Length() const { return std::min<size_t>(_length, N); }
    bool Empty() const { return _length == 0; }

    friend bool operator==(const NetworkText& a, const NetworkText& b) {
        return std::ranges::equal(std::span(a._characters, a.Length()), std::span(b._characters, b.Length()));
    }
    // Doesn't convert `b` to a NetworkText, because that would cut a text with more than N characters.
    friend bool operator==(const NetworkText& a, const std::convertible_to<std::string_view> auto& b) {
        return std::string(a) == std::string_view(b);
    }

private:
    uint32_t _length = 0;
    char32_t _characters[N] = {};  // zero past the length, so that equal texts have equal words
};

template <size_t N>
struct GameTypeOf<NetworkText<N>> {
    using Type = std::string;
};

}  // namespace Orvanta
