#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Orvanta {

// Named values, encoded as in the query of a URL and in submitted web forms.
class WebForm : public std::map<std::string, std::string, std::less<>> {
public:
    using map::map;
    // Reads "who=kim&where=Seoul+%28KR%29". If a name occurs twice, its first value counts.
    explicit WebForm(std::string_view text);

    const std::string& Get(std::string_view name) const;  // empty if there is no value with this name
};

std::string ToText(const WebForm& form);

}  // namespace Orvanta
