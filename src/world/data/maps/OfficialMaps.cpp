#include "data/maps/OfficialMaps.h"

#include "assets/ContentFolders.h"
#include "core/FilesByName.h"
#include "core/Text.h"

namespace Orvanta {

// Returns the folder with the game's own official maps, which the build makes from the drawings in
// content/maps.
static std::string FolderOfBuiltMaps() {
    return FolderNearProgram("official-maps");
}

static bool HasMap(const std::string& folder, std::string_view name) {
    return FileExists(PathIn(folder, name) + ".lm");
}

std::set<std::string> OfficialMaps() {
    std::vector<std::string> folders{FolderOfBuiltMaps()};
    for (const std::string& content : AddedContentFolders()) folders.push_back(content + "/official-maps");
    std::set<std::string> names;
    for (const std::string& folder : folders)
        for (const std::string& file : ListFiles(folder))
            if (file.ends_with(".lm")) names.emplace(NameOfFile(file));
    return names;
}

std::string OfficialMapDocId(std::string_view name) {
    return Format("{0}-{1}", OfficialCreatorId, name);
}

std::string PathOfOfficialMap(std::string_view name) {
    for (const std::string& content : AddedContentFolders()) {
        const std::string folder = content + "/official-maps";
        if (HasMap(folder, name)) return PathIn(folder, name);
    }
    return PathIn(FolderOfBuiltMaps(), name);
}

bool IsAddedMap(std::string_view name) {
    return PathOfOfficialMap(name) != PathIn(FolderOfBuiltMaps(), name);
}

std::string PathOfRecordedRun(std::string_view mapName, std::string_view suffix) {
    const std::string fileName = Format("{0}{1}.txt", mapName, suffix);  // "Belt Line with coins.txt"
    const auto runPathIn = [&](const std::string& folder) { return PathIn(folder + "/maps/runs", fileName); };
    for (const std::string& content : AddedContentFolders()) {
        if (FileExists(runPathIn(content))) return runPathIn(content);
        // If this folder replaces the map, the recorded runs in other folders don't fit the new map. So
        // return the path in this folder, although the file doesn't exist.
        const bool replacesMap = HasMap(content + "/official-maps", mapName);
        if (replacesMap) return runPathIn(content);
    }
    const std::string contentOfGame = FolderNearProgram("content");
    return runPathIn(contentOfGame);
}

}  // namespace Orvanta
