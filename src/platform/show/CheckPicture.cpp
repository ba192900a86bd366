#include "show/CheckPicture.h"

#include <algorithm>
#include <cstdint>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

namespace {

size_t ReadBigEndian(std::string_view content, size_t at, size_t bytes) {
    size_t number = 0;
    for (const char byte : content.substr(std::min(at, content.size()), bytes))
        number = number << 8 | uint8_t(byte);
    return number;
}

// Returns the larger of the width and height of a JPEG, which are in the first segment that describes a
// frame. Returns 0 if there is no such segment.
size_t LongerSideOfJpeg(std::string_view content) {
    for (size_t at = 2; at + 9 < content.size(); at += 2 + ReadBigEndian(content, at + 2, 2)) {
        const uint8_t marker = uint8_t(content[at + 1]);
        const bool isFrame =
            marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
        if (!isFrame) continue;
        const size_t height = ReadBigEndian(content, at + 5, 2), width = ReadBigEndian(content, at + 7, 2);
        return std::max(width, height);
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

}  // namespace

void CheckPicture(std::string_view content) {
    if (content.starts_with("\x89PNG")) {
        const size_t width = ReadBigEndian(content, 16, 4), height = ReadBigEndian(content, 20, 4);
        return CheckSize(std::max(width, height));
    }
    if (content.starts_with("\xFF\xD8\xFF")) return CheckSize(LongerSideOfJpeg(content));
    if (!IsUtf8(content) || content.find('\0') != content.npos || content.find("<svg") == content.npos)
        throw std::runtime_error("the file is no PNG, JPEG or SVG in UTF-8");
    // Entities could hide a link from the search for "href" below.
    if (content.find("<!ENTITY") != content.npos)
        throw std::runtime_error("an SVG can't have entities; replace them by their values");
    for (size_t at = 0; (at = content.find("href", at)) != content.npos; ++at) {
        const size_t value = content.find_first_of("\"'", at);
        const std::string_view target = value == content.npos ? "" : content.substr(value + 1);
        if (!target.starts_with('#'))
            throw std::runtime_error(Format("the SVG refers to another file, '{0}'; draw its content instead",
                target.substr(0, target.find_first_of("\"'"))));
    }
}

}  // namespace Orvanta
