#include "show/CheckPicture.h"

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <vector>

#include "core/Text.h"

namespace Orvanta {

namespace {

size_t ReadBigEndian(std::string_view content, size_t position, size_t byteCount) {
    size_t number = 0;
    for (const char byte : content.substr(std::min(position, content.size()), byteCount))
        number = number << 8 | uint8_t(byte);
    return number;
}

size_t LongerSideOfPng(std::string_view content) {
    constexpr size_t widthPosition = 16, heightPosition = 20;
    return std::max(ReadBigEndian(content, widthPosition, 4), ReadBigEndian(content, heightPosition, 4));
}

// Returns whether a segment of a JPEG describes a frame. Of the markers in this range, 0xC4 and 0xCC are for
// tables, and 0xC8 is reserved.
bool IsFrameMarker(uint8_t marker) {
    return marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
}

// Returns 0 if the JPEG has no segment that describes a frame.
size_t LongerSideOfJpeg(std::string_view content) {
    // A segment begins with 0xFF, a marker and its length (2 bytes), which doesn't include 0xFF and the
    // marker. In a frame, the bits per sample (1 byte), the height and the width follow.
    constexpr size_t firstSegment = 2;  // the file begins with a start marker of 2 bytes
    constexpr size_t markerOffset = 1, lengthOffset = 2, heightOffset = 5, widthOffset = 7, endOfWidth = 9;
    size_t segment = firstSegment;
    while (segment + endOfWidth < content.size()) {
        const uint8_t marker = uint8_t(content[segment + markerOffset]);
        if (IsFrameMarker(marker)) {
            const size_t height = ReadBigEndian(content, segment + heightOffset, 2);
            const size_t width = ReadBigEndian(content, segment + widthOffset, 2);
            return std::max(height, width);
        }
        segment += lengthOffset + ReadBigEndian(content, segment + lengthOffset, 2);
    }
    return 0;
}

// Throws if a picture is too large: it is loaded in full size, even if it is shown small.
void CheckSize(size_t longerSide) {
    constexpr size_t maxSide = 4096;
    if (longerSide > maxSide)
        throw std::runtime_error(
            Format("a side of the picture has {0} pixels; the maximum is {1}", longerSide, maxSide));
}

// Returns the quoted texts that follow a word in an SVG, such as the values of the attribute "href".
std::vector<std::string_view> ValuesAfter(std::string_view word, std::string_view svg) {
    constexpr std::string_view quotes = "\"'";
    std::vector<std::string_view> values;
    for (size_t found = svg.find(word); found != svg.npos; found = svg.find(word, found + 1)) {
        const size_t openingQuote = svg.find_first_of(quotes, found);
        const std::string_view value = openingQuote == svg.npos ? "" : svg.substr(openingQuote + 1);
        values.push_back(value.substr(0, value.find_first_of(quotes)));
    }
    return values;
}

// Throws if an SVG refers to other files. References within the SVG are allowed; they begin with "#".
void CheckReferences(std::string_view svg) {
    // Another encoding or entities could hide a reference from the search for "href" below.
    const size_t endOfDeclaration = svg.find("?>");
    const std::string_view declaration = endOfDeclaration == svg.npos ? "" : svg.substr(0, endOfDeclaration);
    for (const std::string_view encoding : ValuesAfter("encoding", declaration))
        if (Lower(encoding) != "utf-8")
            throw std::runtime_error(Format("the SVG has the encoding '{0}' instead of UTF-8", encoding));
    if (svg.find("<!ENTITY") != svg.npos)
        throw std::runtime_error("an SVG can't have entities; replace them by their values");
    for (const std::string_view target : ValuesAfter("href", svg))
        if (!target.starts_with('#'))
            throw std::runtime_error(
                Format("the SVG refers to another file, '{0}'; draw its content instead", target));
}

}  // namespace

void CheckPicture(std::string_view content) {
    if (content.starts_with("\x89PNG")) return CheckSize(LongerSideOfPng(content));
    if (content.starts_with("\xFF\xD8\xFF")) return CheckSize(LongerSideOfJpeg(content));
    const bool isText = IsUtf8(content) && content.find('\0') == content.npos;
    if (!isText || content.find("<svg") == content.npos)
        throw std::runtime_error("the file is no PNG, JPEG or SVG in UTF-8");
    CheckReferences(content);
}

}  // namespace Orvanta
