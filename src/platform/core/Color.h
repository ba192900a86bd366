#pragma once

#include <optional>
#include <string_view>

namespace Orvanta {

// Red, green, blue and opacity, from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    friend constexpr bool operator==(const Color&, const Color&) = default;
};

constexpr Color Lerp(Color from, Color to, float t) {
    return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t,
        from.a + (to.a - from.a) * t};
}

// Reads "#ff8800", or "#ff880080" with opacity. Null if the text is neither.
std::optional<Color> ColorFromText(std::string_view text);

}  // namespace Orvanta
