#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <string_view>

namespace Orvanta {

// The list of the content files that a server offers for download, by their path in a content folder. The
// client uses the checksums to verify the files.
struct Catalogue {
    struct File {
        size_t Size = 0;
        std::string Checksum;  // SHA-256, in 64 hexadecimal digits
    };
    std::map<std::string, File> Files;  // "tables/Heroes.tsv"

    size_t Bytes() const;
    std::string ToText() const;
    // Throws if the text is invalid, or if it lists a file for which IsDownloadAllowed is false.
    static Catalogue FromText(std::string_view text);
};

// Returns whether the game accepts a file from a server. It accepts data in the usual folders, such as
// tables, templates, maps, pictures and sounds. It accepts no code, and no table that says where content
// comes from or how much of it the game accepts.
bool IsDownloadAllowed(std::string_view path);

std::string HexOfSha256(std::string_view content);

}  // namespace Orvanta
