#include "assets/OfferedContent.h"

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

}  // namespace Orvanta
