#include "screens/Markup.h"

#include "core/Text.h"

namespace Orvanta {

namespace {

struct Tag {
    size_t length = 0;  // of the tag in the game's text; 0 if there is no valid tag
    std::string html;
};

// Returns the value of a tag: "red" for the tag "color=red" and the name "color=". Returns an empty text if
// the tag has another name, or if the value contains anything but letters, digits and #.
std::string_view SafeValueOf(std::string_view tag, std::string_view name) {
    if (!tag.starts_with(name)) return {};
    tag.remove_prefix(name.size());
    const bool isValid =
        std::ranges::all_of(tag, [](unsigned char c) { return std::isalnum(c) || c == '#'; });
    return isValid ? tag : std::string_view();
}

// Returns the address in a link tag, or an empty text if the address isn't safe. It must be http or https,
// since other addresses could start programs. It must not contain characters that could end the HTML
// attribute.
std::string_view SafeAddressOfLink(std::string_view tag) {
    constexpr std::string_view name = "link=";
    if (!tag.starts_with(name)) return {};
    std::string_view address = tag.substr(name.size());
    const bool isQuoted = address.size() > 1 && address.starts_with('"') && address.ends_with('"');
    if (isQuoted) address = address.substr(1, address.size() - 2);
    const bool isWeb = address.starts_with("https://") || address.starts_with("http://");
    const bool isSafe = std::ranges::all_of(
        address, [](unsigned char c) { return c > ' ' && c != '"' && c != '\'' && c != '<'; });
    return isWeb && isSafe ? address : std::string_view();
}

// Removes the opacity from a colour such as #rrggbbaa, since Qt would read it as #aarrggbb.
std::string_view WithoutOpacity(std::string_view color) {
    const bool hasOpacity = color.starts_with('#') && color.size() == std::string_view("#rrggbbaa").size();
    return hasOpacity ? color.substr(0, std::string_view("#rrggbb").size()) : color;
}

// Returns the HTML for the text between "<" and ">", or an empty text if this isn't a valid tag.
std::string HtmlOf(std::string_view tag) {
    if (tag == "b" || tag == "/b" || tag == "i" || tag == "/i") return Format("<{0}>", tag);
    if (tag == "/color") return "</font>";
    if (tag == "/link") return "</a>";
    if (tag == "/size") return "</span>";
    if (const std::string_view address = SafeAddressOfLink(tag); !address.empty())
        return Format("<a href=\"{0}\">", address);
    if (const std::string_view color = SafeValueOf(tag, "color="); !color.empty())
        return Format("<font color=\"{0}\">", WithoutOpacity(color));
    if (const std::string_view size = SafeValueOf(tag, "size="); !size.empty())
        return Format("<span style=\"font-size:{0}px\">", size);
    return {};
}

// Returns the tag with which a text begins. Its length is 0 if there is none.
Tag ReadTag(std::string_view text) {
    if (!text.starts_with('<')) return {};
    const size_t end = text.find('>');
    if (end == text.npos) return {};
    std::string html = HtmlOf(text.substr(1, end - 1));
    if (html.empty()) return {};
    return {.length = end + 1, .html = std::move(html)};
}

}  // namespace

bool HasTags(std::string_view text) {
    for (size_t start = text.find('<'); start != text.npos; start = text.find('<', start + 1))
        if (ReadTag(text.substr(start)).length) return true;
    return false;
}

std::string TagsToHtml(std::string_view text) {
    std::string html;
    while (!text.empty()) {
        const Tag tag = ReadTag(text);
        const char first = text.front();
        if (tag.length)
            html += tag.html;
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
        const size_t readLength = tag.length ? tag.length : 1;
        text.remove_prefix(readLength);
    }
    return html;
}

}  // namespace Orvanta
