/*
 * Converts between a map of named values and its URL-encoded text, with curl escaping each name
 * and value by itself.
 */
#include "web/WebForm.h"

#include <curl/curl.h>

#include <algorithm>
#include <memory>

#include "core/Text.h"

namespace Orvanta {

static std::string UrlEncoded(const std::string& value) {
    const std::unique_ptr<char, decltype(&curl_free)> text(
        curl_easy_escape(nullptr, value.data(), int(value.size())), curl_free);
    return text.get();
}

static std::string UrlDecoded(std::string text) {
    // Comes before the unescaping, so that a plus written as %2B isn't turned into a space.
    std::ranges::replace(text, '+', ' ');
    int size = 0;
    const std::unique_ptr<char, decltype(&curl_free)> value(
        curl_easy_unescape(nullptr, text.data(), int(text.size()), &size), curl_free);
    // The size is passed on because a decoded value can contain zero bytes.
    return {value.get(), size_t(size)};
}

WebForm::WebForm(std::string_view text) {
    for (const std::string& field : Split(text, "&", EmptyPieces::Drop)) {
        const size_t equalsSign = field.find('=');
        // "a=b=c" gives the name "a" and the value "b=c". A field without "=" is a name with an
        // empty value.
        const bool hasValue = equalsSign != field.npos;
        const std::string name = field.substr(0, equalsSign);
        const std::string value = hasValue ? field.substr(equalsSign + 1) : "";
        // Decoding follows the splitting, so an encoded & or = stays part of its name or value.
        // emplace leaves an existing entry as it is.
        emplace(UrlDecoded(name), UrlDecoded(value));
    }
}

const std::string& WebForm::Get(std::string_view name) const {
    static const std::string none;
    const auto found = find(name);
    return found == end() ? none : found->second;
}

std::string ToText(const WebForm& form) {
    std::vector<std::string> fields;
    for (const auto& [name, value] : form) fields.push_back(UrlEncoded(name) + "=" + UrlEncoded(value));
    return Join(fields, "&");
}

}  // namespace Orvanta
