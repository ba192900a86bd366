#include "assets/OfferedContent.h"

#include <algorithm>
#include <set>

#include "assets/Catalogue.h"
#include "core/Files.h"
#include "core/Text.h"

namespace Orvanta {

std::string OfferedContent::PathOnServer(std::string_view checksum) {
    return Format("files/{0}", checksum);
}

OfferedContent::OfferedContent(const std::vector<std::string>& folders) {
    Catalogue assets, tables;
    for (const std::string& folder : folders)
        for (const std::string& path : ListFilesBelow(folder)) {
            Catalogue& catalogue = path.starts_with("tables/") ? tables : assets;
            const bool isOverridden = catalogue.Files.contains(path);  // by this file in an earlier folder
            if (isOverridden || !IsDownloadAllowed(path)) continue;
            std::string content = ReadFile(PathBelow(folder, path));
            const std::string checksum = HexOfSha256(content);
            catalogue.Files[path] = {.Size = content.size(), .Checksum = checksum};
            _files[PathOnServer(checksum)] = std::move(content);
        }
    const auto& [assetCataloguePath, tableCataloguePath] = CataloguePaths;
    _files[std::string(assetCataloguePath)] = assets.ToText();
    _files[std::string(tableCataloguePath)] = tables.ToText();
}

// Returns the paths that the files listed in a catalogue have on the server.
static std::set<std::string> FilesListedIn(const std::string& catalogue) {
    std::set<std::string> paths;
    try {
        for (const auto& [path, file] : Catalogue::FromText(catalogue).Files)
            paths.insert(OfferedContent::PathOnServer(file.Checksum));
    } catch (const std::exception&) {
        // The catalogue is missing or damaged, so no client is using its files.
    }
    return paths;
}

static std::string ReadFileIfExists(const std::string& path) {
    return FileExists(path) ? ReadFile(path) : "";
}

void OfferedContent::WriteTo(const std::string& folder) const {
    const auto isCatalogue = [](const std::string& path) {
        return std::ranges::count(CataloguePaths, path) > 0;
    };
    for (const auto& [path, content] : _files) {
        if (isCatalogue(path)) continue;
        const std::string outputPath = PathBelow(folder, path);
        const bool isUnchanged = ReadFileIfExists(outputPath) == content;
        if (!isUnchanged) ReplaceFile(outputPath, content);
    }

    // Write the catalogues last, since clients read them first and then the files that they list.
    bool hasChanged = false;
    std::set<std::string> filesToKeep;
    for (const std::string_view path : CataloguePaths) {
        const std::string& current = _files.find(path)->second;
        const std::string outputPath = PathBelow(folder, path);
        const std::string previous = ReadFileIfExists(outputPath);
        if (current != previous) {
            ReplaceFile(outputPath, current);
            hasChanged = true;
        }
        // Clients that have read the previous catalogue may still download its files.
        filesToKeep.merge(FilesListedIn(current));
        filesToKeep.merge(FilesListedIn(previous));
    }
    // If the folder already had these catalogues, it isn't known which files the previous ones listed.
    // Clients may still download these files, so delete nothing.
    if (!hasChanged) return;
    const std::string filesFolder = folder + "/files";
    for (const std::string& checksum : ListFiles(filesFolder))  // the files are named by their checksums
        if (!filesToKeep.contains(PathOnServer(checksum))) DeleteFile(PathIn(filesFolder, checksum));
}

}  // namespace Orvanta
