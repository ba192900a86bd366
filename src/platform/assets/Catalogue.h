#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <string_view>

namespace Orvanta {

// What there is of content that others can fetch: its files, by the path that they have in a content folder. Who knows a
// catalogue finds out whether a file is the right one, whoever has brought it.
struct Catalogue {
    struct File {
        size_t Size = 0;
        std::string Checksum;  // SHA-256, in 64 hexadecimal digits
    };
    std::map<std::string, File> Files;  // "tables/Heroes.tsv"

    size_t Bytes() const;
    std::string ToText() const;
    // Throws for one that a game wouldn't write: with a file that may not come from strangers, for example.
    static Catalogue FromText(std::string_view text);
};

// Only what is data, and in its place: tables, templates, scenes, themes, maps, pictures, sounds. Nothing that is run,
// and nothing that says where content comes from.
bool CanBeFetched(std::string_view path);

std::string HexOfSha256(std::string_view content);

}  // namespace Orvanta
