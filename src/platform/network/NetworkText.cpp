/*
 * Converts replicated texts between UTF-8 and arrays of code points, and puts a replacement
 * character in place of invalid input instead of failing.
 */
#include "network/NetworkText.h"

#include "core/Text.h"

namespace Orvanta::detail {

namespace {

constexpr char32_t ReplacementCharacter = 0xFFFD;

// Excludes the surrogates 0xD800 to 0xDFFF and values above 0x10FFFF, which UTF-8 can't represent.
constexpr bool IsValidCharacter(char32_t c) {
    return c < 0xD800 || (c > 0xDFFF && c <= 0x10FFFF);
}

// The smallest characters with 0, 1, 2 and 3 continuation bytes in UTF-8. These bytes follow the first byte
// of a character, and hold six bits each.
constexpr char32_t SmallestCharacter[] = {0, 0x80, 0x800, 0x10000};

int CountContinuationBytes(char32_t character) {
    int count = 0;
    while (count < 3 && character >= SmallestCharacter[count + 1]) ++count;
    return count;
}

}  // namespace

uint32_t FromUtf8(std::string_view text, std::span<char32_t> characters) {
    uint32_t count = 0;
    while (!text.empty() && count < characters.size()) {
        const DecodedCharacter decoded = DecodeFirstCharacter(text);
        const bool isValid = decoded.Length > 0;
        characters[count++] = isValid ? decoded.CodePoint : ReplacementCharacter;
        // Skipping one byte after a failed decode guarantees progress, and decoding resumes at the
        // next byte.
        text.remove_prefix(isValid ? decoded.Length : 1);
    }
    return count;
}

std::string ToUtf8(std::span<const char32_t> characters) {
    std::string text;
    text.reserve(characters.size());
    for (char32_t c : characters) {
        // A received state can hold any 32-bit value, and one above 0x10FFFF could spill into the
        // prefix bits below.
        if (!IsValidCharacter(c)) c = ReplacementCharacter;
        const int continuationBytes = CountContinuationBytes(c);
        constexpr uint8_t firstBytePrefixes[] = {0, 0xC0, 0xE0, 0xF0};  // by the number of continuation bytes
        // For 0x20AC with two continuation bytes, this is 0x20AC >> 12 = 2, so the first byte is
        // 0xE0 | 2 = 0xE2. The loop then appends 0x82 and 0xAC.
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
