#include "show/CheckPicture.h"

#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

void CheckPicture(std::string_view content) {
    if (content.starts_with("\x89PNG") || content.starts_with("\xFF\xD8\xFF")) return;
    if (!IsUtf8(content) || content.find('\0') != content.npos)
        throw std::runtime_error("this is no PNG, JPEG or SVG in UTF-8");
    // They could write a link without its name.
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
