#include "data/RulesChecksum.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "assets/ContentFolders.h"
#include "core/Checksum.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/maps/OfficialMaps.h"

namespace Orvanta {

// Returns false for texts, models, pictures and sound files, so that players with a translated or repainted
// game can still race with others.
static bool AffectsRaces(std::string_view path) {
    static constexpr std::string_view prefixes[] = {
        "tables/", "templates/", "scenes/", "collision_layers.json"};
    const auto matches = [path](std::string_view prefix) { return path.starts_with(prefix); };
    return std::ranges::any_of(prefixes, matches) && path != "tables/LocalizationData.tsv";
}

std::string RulesChecksum() {
    // The full path of each file, by its path in the content folder. If several folders have a file, only the
    // first one counts, because the game reads that one.
    std::map<std::string, std::string> fullPaths;
    for (const std::string& folder : ContentFolders())
        for (const std::string& path : ListFilesBelow(folder))
            if (AffectsRaces(path)) fullPaths.try_emplace(path, PathBelow(folder, path));
    // Official maps also affect races. Add them separately, because the maps that come with the game aren't
    // in a content folder.
    for (const std::string& mapName : OfficialMaps())
        fullPaths.try_emplace("official-maps/" + mapName, PathOfOfficialMap(mapName) + ".lm");

    std::string checksums;
    for (const auto& [path, fullPath] : fullPaths)
        checksums += Format("{0}\n{1}\n", path, Sha256(ReadFile(fullPath)));
    return Sha256(checksums);
}

}  // namespace Orvanta
