#include "core/Color.h"

#include <charconv>

namespace Orvanta {

std::optional<Color> ColorFromText(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
    float channels[4] = {0, 0, 0, 1};
    for (size_t at = 1, i = 0; at < text.size(); at += 2, ++i) {
        unsigned value = 0;
        const char* const end = text.data() + at + 2;
        if (std::from_chars(text.data() + at, end, value, 16).ptr != end) return {};
        channels[i] = float(value) / 255;
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

}  // namespace Orvanta
