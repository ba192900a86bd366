#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// The game's texts can contain the tags <b>, <i>, <color=red>, <color=#ff8800>, <size=40> and
// <link="https://...">, and their closing tags. Links can only open http and https addresses. Anything else
// that looks like a tag is shown as it is, so that texts can't bring in other HTML.
bool HasTags(std::string_view text);
std::string TagsToHtml(std::string_view text);

}  // namespace Orvanta
