/*
 * Parses hexadecimal color texts into channels from 0 to 1, and gives null for malformed ones.
 */
#include "core/Color.h"

#include <charconv>

namespace Orvanta {

std::optional<Color> ColorFromText(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
    const std::string_view digits = text.substr(1);
    const size_t channelCount = digits.size() / 2;
    float channels[4] = {0, 0, 0, 1};  // opaque, unless the text has a fourth channel
    for (size_t i = 0; i < channelCount; ++i) {
        const char* const start = digits.data() + 2 * i;
        const char* const end = start + 2;
        unsigned value = 0;
        // A bad second digit, as in "fg", stops the parser before end, so the text is rejected.
        if (std::from_chars(start, end, value, 16).ptr != end) return {};
        // Maps "80" to 128 / 255, about 0.5.
        channels[i] = float(value) / 255;
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

}  // namespace Orvanta
