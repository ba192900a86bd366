#include "show/CheckPicture.h"

#include <algorithm>
#include <cstdint>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

namespace {

size_t BigEndian(std::string_view content, size_t at, size_t bytes) {
    size_t number = 0;
    for (const char byte : content.substr(std::min(at, content.size()), bytes))
        number = number << 8 | uint8_t(byte);
    return number;
}

// Reads the width and height from the first segment of a JPEG that describes a frame.
size_t LongerSideOfJpeg(std::string_view content) {
    for (size_t at = 2; at + 9 < content.size(); at += 2 + BigEndian(content, at + 2, 2)) {
        const uint8_t part = uint8_t(content[at + 1]);
        const bool isFrame = part >= 0xC0 && part <= 0xCF && part != 0xC4 && part != 0xC8 && part != 0xCC;
        if (isFrame) return std::max(BigEndian(content, at + 5, 2), BigEndian(content, at + 7, 2));
    }
    return 0;
}

// Throws if a picture is too large: it is loaded in full size, even if it is shown small.
void CheckSize(size_t longerSide) {
    constexpr size_t most = 4096;
    if (longerSide > most)
        throw std::runtime_error(
            Format("it is {0} points long; make it no longer than {1}", longerSide, most));
}

}  // namespace

void CheckPicture(std::string_view content) {
    if (content.starts_with("\x89PNG"))
        return CheckSize(std::max(BigEndian(content, 16, 4), BigEndian(content, 20, 4)));
    if (content.starts_with("\xFF\xD8\xFF")) return CheckSize(LongerSideOfJpeg(content));
    if (!IsUtf8(content) || content.find('\0') != content.npos || content.find("<svg") == content.npos)
        throw std::runtime_error("this is no PNG, JPEG or SVG in UTF-8");
    // Entities could hide a link from the search for "href" below.
    if (content.find("<!ENTITY") != content.npos)
        throw std::runtime_error(
            "a drawing writes everything out; replace its entities by what they stand for");
    for (size_t at = 0; (at = content.find("href", at)) != content.npos; ++at) {
        const size_t value = content.find_first_of("\"'", at);
        const std::string_view target = value == content.npos ? "" : content.substr(value + 1);
        if (!target.starts_with('#'))
            throw std::runtime_error(Format("it needs another picture, '{0}'; draw that in here",
                target.substr(0, target.find_first_of("\"'"))));
    }
}

}  // namespace Orvanta
