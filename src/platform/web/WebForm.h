#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Orvanta {

// Named values as they stand behind the "?" of an address, and in what forms on web pages send.
class WebForm : public std::map<std::string, std::string, std::less<>> {
public:
    using map::map;
    explicit WebForm(
        std::string_view text);  // "who=kim&where=Seoul+%28KR%29"; of two with one name the first counts

    const std::string& Get(std::string_view name) const;  // empty if it isn't there
};

std::string ToText(const WebForm& form);

}  // namespace Orvanta
