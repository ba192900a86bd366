#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// The files of some content folders that clients can download, read into memory by the constructor. If
// several folders have the same file, the first one counts. The files have these paths on the server:
//
//     asset/catalog_asset.json           a Catalogue of all files but the tables
//     gamedata/catalog_gamedata.json     a Catalogue of the tables
//     files/5feceb66ffc8…                each file, named by its checksum, so that versions never mix
class OfferedContent {
public:
    static constexpr std::string_view CataloguePaths[] = {
        "asset/catalog_asset.json", "gamedata/catalog_gamedata.json"};
    static std::string PathOnServer(std::string_view checksum);  // "files/5feceb66ffc8…"

    explicit OfferedContent(const std::vector<std::string>& folders);

    // The content of each file, by its path on the server.
    const std::map<std::string, std::string, std::less<>>& Files() const { return _files; }

    // Writes the files into a folder that a web server publishes. Clients can download meanwhile: each file
    // is replaced atomically, and the files of the previous catalogues stay until the next change.
    void WriteTo(const std::string& folder) const;

private:
    std::map<std::string, std::string, std::less<>> _files;
};

}  // namespace Orvanta
