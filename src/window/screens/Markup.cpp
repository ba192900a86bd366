#include "screens/Markup.h"

namespace Orvanta {

namespace {

struct Mark {
    size_t length = 0;  // 0 if there is none
    std::string html;
};

// Returns the value of a tag such as "color=red" that begins with `start`. Empty if the tag begins with
// something else, or if its value can't be the name or number of a colour, or a size.
std::string_view ValueOf(std::string_view mark, std::string_view start) {
    if (!mark.starts_with(start)) return {};
    mark.remove_prefix(start.size());
    const bool isPlain =
        std::all_of(mark.begin(), mark.end(), [](unsigned char c) { return std::isalnum(c) || c == '#'; });
    return isPlain ? mark : std::string_view();
}

// Returns the address in a link tag. Empty if it isn't http or https, since others could start programs, or
// if it contains characters that could end the HTML attribute.
std::string_view AddressOf(std::string_view mark) {
    if (!mark.starts_with("link=")) return {};
    mark.remove_prefix(5);
    if (mark.size() > 1 && mark.starts_with('"') && mark.ends_with('"'))
        mark = mark.substr(1, mark.size() - 2);
    const bool isWeb = mark.starts_with("https://") || mark.starts_with("http://");
    const bool isPlain = std::ranges::all_of(
        mark, [](unsigned char c) { return c > ' ' && c != '"' && c != '\'' && c != '<'; });
    return isWeb && isPlain ? mark : std::string_view();
}

Mark MarkAt(std::string_view text) {
    if (!text.starts_with('<')) return {};
    const size_t end = text.find('>');
    if (end == text.npos) return {};
    const std::string_view mark = text.substr(1, end - 1);
    if (mark == "b" || mark == "/b" || mark == "i" || mark == "/i")
        return {end + 1, std::string(text.substr(0, end + 1))};
    if (mark == "/color") return {end + 1, "</font>"};
    if (mark == "/link") return {end + 1, "</a>"};
    if (const std::string_view address = AddressOf(mark); !address.empty())
        return {end + 1, "<a href=\"" + std::string(address) + "\">"};
    if (mark == "/size") return {end + 1, "</span>"};
    if (const std::string_view color = ValueOf(mark, "color="); !color.empty()) {
        // The last two digits of #rrggbbaa are left out, since Qt would expect the opacity first.
        const bool hasOpacity = color.starts_with('#') && color.size() == 9;
        return {
            end + 1, "<font color=\"" + std::string(color.substr(0, hasOpacity ? 7 : color.npos)) + "\">"};
    }
    if (const std::string_view size = ValueOf(mark, "size="); !size.empty())
        return {end + 1, "<span style=\"font-size:" + std::string(size) + "px\">"};
    return {};
}

}  // namespace

bool HasMarks(std::string_view text) {
    for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1))
        if (MarkAt(text.substr(at)).length) return true;
    return false;
}

std::string MarksToHtml(std::string_view text) {
    std::string html;
    while (!text.empty()) {
        const Mark mark = MarkAt(text);
        const char first = text.front();
        if (mark.length)
            html += mark.html;
        else if (first == '<')
            html += "&lt;";
        else if (first == '>')
            html += "&gt;";
        else if (first == '&')
            html += "&amp;";
        else if (first == '\n')
            html += "<br>";
        else
            html += first;
        text.remove_prefix(std::max<size_t>(mark.length, 1));
    }
    return html;
}

}  // namespace Orvanta
