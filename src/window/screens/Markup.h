#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Texts of the game may be marked with <b>, <i>, <color=red>, <color=#ff8800>, <size=40>, <link="https://..."> and the ends
// of these. Links lead to the web, and nowhere else.
// Everything else stands for itself, so that no name can bring in more.
bool HasMarks(std::string_view text);
std::string MarksToHtml(std::string_view text);

}  // namespace Orvanta
