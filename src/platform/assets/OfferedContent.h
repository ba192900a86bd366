#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// What others can fetch of some content folders, of which the first counts most. It is laid out as on a web server, and as it
// was when this was made:
//
//     asset/catalog_asset.json           the catalogue of templates, maps, pictures, sounds
//     gamedata/catalog_gamedata.json     and that of tables with their texts
//     files/5feceb66ffc8…                each file by its checksum, so that old and new never mix
class OfferedContent {
public:
    static constexpr std::string_view Catalogues[] = {
        "asset/catalog_asset.json", "gamedata/catalog_gamedata.json"};
    static std::string PlaceOf(std::string_view checksum);  // "files/5feceb66ffc8…"

    explicit OfferedContent(const std::vector<std::string>& folders);

    // Content by place.
    const std::map<std::string, std::string, std::less<>>& Files() const { return _files; }

    // For a web server. Others may be fetching there meanwhile: they never find half of it, and what they have begun with
    // stays until the next time.
    void WriteTo(const std::string& folder) const;

private:
    std::map<std::string, std::string, std::less<>> _files;
};

}  // namespace Orvanta
