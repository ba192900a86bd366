#include "network/NetworkText.h"

namespace Orvanta::detail {

namespace {

constexpr char32_t ReplacementCharacter = 0xFFFD;

constexpr bool IsValidCharacter(char32_t c) {
    return c < 0xD800 || (c > 0xDFFF && c <= 0x10FFFF);
}

// Removes the first character from a text, which must not be empty, and returns it.
char32_t RemoveFirstCharacter(std::string_view& text) {
    const auto first = uint8_t(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;
    const int continuationBytes = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || text.size() < size_t(continuationBytes)) return ReplacementCharacter;
    char32_t character = first & (0x3F >> continuationBytes);
    for (int i = 0; i < continuationBytes; ++i) {
        if ((text[i] & 0xC0) != 0x80) return ReplacementCharacter;
        character = character << 6 | (text[i] & 0x3F);
    }
    constexpr char32_t SmallestCharacter[] = {
        0, 0x80, 0x800, 0x10000};  // by the number of continuation bytes
    if (character < SmallestCharacter[continuationBytes] || !IsValidCharacter(character))
        return ReplacementCharacter;
    text.remove_prefix(continuationBytes);
    return character;
}

}  // namespace

uint32_t FromUtf8(std::string_view text, std::span<char32_t> characters) {
    uint32_t length = 0;
    while (!text.empty() && length < characters.size()) characters[length++] = RemoveFirstCharacter(text);
    return length;
}

std::string ToUtf8(std::span<const char32_t> characters) {
    std::string text;
    text.reserve(characters.size());
    for (char32_t c : characters) {
        if (!IsValidCharacter(c)) c = ReplacementCharacter;
        const int continuationBytes = c < 0x80 ? 0 : c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        constexpr uint8_t FirstByteMarks[] = {0, 0xC0, 0xE0, 0xF0};
        text += char(FirstByteMarks[continuationBytes] | c >> 6 * continuationBytes);
        for (int i = continuationBytes - 1; i >= 0; --i) text += char(0x80 | (c >> 6 * i & 0x3F));
    }
    return text;
}

}  // namespace Orvanta::detail
