#include "network/NetworkText.h"

namespace Orvanta::detail {

namespace {

constexpr char32_t ReplacementCharacter = 0xFFFD;

constexpr bool IsValidCharacter(char32_t c) {
    return c < 0xD800 || (c > 0xDFFF && c <= 0x10FFFF);
}

// In UTF-8, a character above 0x7F has a first byte and one to three continuation bytes, which hold six bits
// each. This is the smallest character for each number of continuation bytes.
constexpr char32_t SmallestCharacter[] = {0, 0x80, 0x800, 0x10000};

int CountContinuationBytes(char32_t character) {
    int count = 0;
    while (count < 3 && character >= SmallestCharacter[count + 1]) ++count;
    return count;
}

int CountContinuationBytesAfter(uint8_t firstByte) {
    if (firstByte >= 0xF0) return 3;
    if (firstByte >= 0xE0) return 2;
    return 1;
}

// Decodes the first character of a text in UTF-8, which must not be empty, and removes it from the text.
// Returns the replacement character for an invalid one.
char32_t DecodeFirstCharacter(std::string_view& text) {
    const auto firstByte = uint8_t(text.front());
    text.remove_prefix(1);
    if (firstByte < 0x80) return firstByte;
    constexpr uint8_t minFirstByte = 0xC2, maxFirstByte = 0xF4;  // of a valid character with several bytes
    const auto continuationBytes = size_t(CountContinuationBytesAfter(firstByte));
    const bool isFirstByteValid = firstByte >= minFirstByte && firstByte <= maxFirstByte;
    if (!isFirstByteValid || text.size() < continuationBytes) return ReplacementCharacter;
    char32_t character = firstByte & (0x3F >> continuationBytes);  // without the bits that tell the length
    for (size_t i = 0; i < continuationBytes; ++i) {
        const bool isContinuation = (text[i] & 0xC0) == 0x80;
        if (!isContinuation) return ReplacementCharacter;
        character = character << 6 | (text[i] & 0x3F);
    }
    const bool hasTooManyBytes = character < SmallestCharacter[continuationBytes];
    if (hasTooManyBytes || !IsValidCharacter(character)) return ReplacementCharacter;
    text.remove_prefix(continuationBytes);
    return character;
}

}  // namespace

uint32_t FromUtf8(std::string_view text, std::span<char32_t> characters) {
    uint32_t length = 0;
    while (!text.empty() && length < characters.size()) characters[length++] = DecodeFirstCharacter(text);
    return length;
}

std::string ToUtf8(std::span<const char32_t> characters) {
    std::string text;
    text.reserve(characters.size());
    for (char32_t c : characters) {
        if (!IsValidCharacter(c)) c = ReplacementCharacter;
        const int continuationBytes = CountContinuationBytes(c);
        constexpr uint8_t firstBytePrefixes[] = {0, 0xC0, 0xE0, 0xF0};  // by the number of continuation bytes
        const char32_t highestBits = c >> (6 * continuationBytes);
        text += char(firstBytePrefixes[continuationBytes] | highestBits);
        for (int i = continuationBytes - 1; i >= 0; --i) {
            const char32_t nextSixBits = (c >> (6 * i)) & 0x3F;
            text += char(0x80 | nextSixBits);
        }
    }
    return text;
}

}  // namespace Orvanta::detail
