#include "assets/OfferedContent.h"

#include <algorithm>
#include <set>

#include "assets/Catalogue.h"
#include "core/Files.h"
#include "core/Text.h"

namespace Orvanta {

std::string OfferedContent::PlaceOf(std::string_view checksum) {
    return Format("files/{0}", checksum);
}

OfferedContent::OfferedContent(const std::vector<std::string>& folders) {
    Catalogue assets, tables;
    for (const std::string& folder : folders)
        for (const std::string& path : ListFilesBelow(folder)) {
            Catalogue& catalogue = path.starts_with("tables/") ? tables : assets;
            if (!CanBeFetched(path) || catalogue.Files.contains(path)) continue;
            std::string content = ReadFile(PathBelow(folder, path));
            const std::string checksum = HexOfSha256(content);
            catalogue.Files[path] = {content.size(), checksum};
            _files[PlaceOf(checksum)] = std::move(content);
        }
    _files[std::string(Catalogues[0])] = assets.ToText();
    _files[std::string(Catalogues[1])] = tables.ToText();
}

static std::set<std::string> PlacesIn(const std::string& catalogue) {
    std::set<std::string> places;
    try {
        for (const auto& [path, file] : Catalogue::FromText(catalogue).Files)
            places.insert(OfferedContent::PlaceOf(file.Checksum));
    } catch (const std::exception&) {  // missing or damaged, so no client is using it
    }
    return places;
}

void OfferedContent::WriteTo(const std::string& folder) const {
    const auto write = [&folder](const std::string& place, const std::string& content) {
        const std::string file = PathBelow(folder, place), before = FileExists(file) ? ReadFile(file) : "";
        if (content != before) ReplaceFile(file, content);
        return before;
    };
    for (const auto& [place, content] : _files)
        if (std::ranges::count(Catalogues, place) == 0) write(place, content);

    bool isNew = false;
    std::set<std::string> used;
    for (const std::string_view catalogue : Catalogues) {
        const std::string &now = _files.find(catalogue)->second, before = write(std::string(catalogue), now);
        isNew = isNew || now != before;
        used.merge(PlacesIn(now));
        used.merge(PlacesIn(before));
    }
    if (!isNew) return;
    for (const std::string& file : ListFiles(folder + "/files"))
        if (!used.contains(PlaceOf(file))) DeleteFile(PathIn(folder + "/files", file));
}

}  // namespace Orvanta
