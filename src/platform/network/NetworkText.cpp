#include "network/NetworkText.h"

namespace Orvanta::detail {

namespace {

constexpr char32_t Unreadable = 0xFFFD;

constexpr bool IsCharacter(char32_t c) {
    return c < 0xD800 || (c > 0xDFFF && c <= 0x10FFFF);
}

// Removes the first character from a text, which must not be empty, and returns it.
char32_t TakeCharacter(std::string_view& text) {
    const auto first = uint8_t(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || text.size() < size_t(more)) return Unreadable;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if ((text[i] & 0xC0) != 0x80) return Unreadable;
        character = character << 6 | (text[i] & 0x3F);
    }
    constexpr char32_t Least[] = {0, 0x80, 0x800, 0x10000};
    if (character < Least[more] || !IsCharacter(character)) return Unreadable;
    text.remove_prefix(more);
    return character;
}

}  // namespace

uint32_t FromUtf8(std::string_view text, std::span<char32_t> characters) {
    uint32_t length = 0;
    while (!text.empty() && length < characters.size()) characters[length++] = TakeCharacter(text);
    return length;
}

std::string ToUtf8(std::span<const char32_t> characters) {
    std::string text;
    text.reserve(characters.size());
    for (char32_t c : characters) {
        if (!IsCharacter(c)) c = Unreadable;
        const int more = c < 0x80 ? 0 : c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        constexpr uint8_t Lead[] = {0, 0xC0, 0xE0, 0xF0};
        text += char(Lead[more] | c >> 6 * more);
        for (int i = more - 1; i >= 0; --i) text += char(0x80 | (c >> 6 * i & 0x3F));
    }
    return text;
}

}  // namespace Orvanta::detail
