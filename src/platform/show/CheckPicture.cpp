#include "show/CheckPicture.h"

#include <algorithm>
#include <cstdint>
#include <stdexcept>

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

// Returns whether a segment of a JPEG describes a frame. The other markers in this range are for tables.
bool IsFrameMarker(uint8_t marker) {
    return marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
}

// Returns 0 if the JPEG has no segment that describes a frame.
size_t LongerSideOfJpeg(std::string_view content) {
    // A segment begins with 0xFF, a marker and its length, which doesn't include the first two bytes. In a
    // frame, the height and the width follow.
    constexpr size_t firstSegment = 2;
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

// Throws if an SVG refers to other files. References within the SVG begin with "#".
void CheckReferences(std::string_view svg) {
    // Entities could hide a reference from the search for "href" below.
    if (svg.find("<!ENTITY") != svg.npos)
        throw std::runtime_error("an SVG can't have entities; replace them by their values");
    constexpr std::string_view quotes = "\"'";
    for (size_t href = svg.find("href"); href != svg.npos; href = svg.find("href", href + 1)) {
        const size_t openingQuote = svg.find_first_of(quotes, href);
        const std::string_view target = openingQuote == svg.npos ? "" : svg.substr(openingQuote + 1);
        if (!target.starts_with('#'))
            throw std::runtime_error(Format("the SVG refers to another file, '{0}'; draw its content instead",
                target.substr(0, target.find_first_of(quotes))));
    }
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
