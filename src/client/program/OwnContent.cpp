#include "program/OwnContent.h"

#include <algorithm>
#include <map>
#include <set>

#include "assets/Assets.h"
#include "assets/Catalogue.h"
#include "assets/ContentFolders.h"
#include "content/CheckContent.h"
#include "content/CheckModels.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "objects/templates/Template.h"
#include "sound/AudioClip.h"

namespace Orvanta {

namespace {

using Problems = std::vector<std::string>;

// These functions split a path such as "maps/harbour.lm.txt", which is relative to a content folder.
std::string_view FolderOf(std::string_view file) {  // "maps"; the whole path if it contains no folder
    return file.substr(0, file.find('/'));
}
std::string_view NameOf(std::string_view file) {  // "harbour.lm.txt"
    return file.substr(file.rfind('/') + 1);
}
std::string_view ExtensionOf(std::string_view file) {  // ".lm.txt"
    const std::string_view name = NameOf(file);
    return name.substr(std::min(name.find('.'), name.size()));
}

// Returns the asset keys of the files that the user has added to a folder such as "sounds" with
// ORVANTA_CONTENT. The key of an asset is the path of its file without the extension.
std::set<std::string> KeysOfUserFiles(std::string_view folder) {
    std::set<std::string> keys;
    for (const std::string& contentFolder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(contentFolder))
            if (FolderOf(file) == folder) {
                const size_t keyLength = file.size() - ExtensionOf(file).size();
                keys.insert(file.substr(0, keyLength));
            }
    return keys;
}

// Loads the assets of type T in a folder, such as "sounds", only to find their errors. Loads only those that
// the user has added with ORVANTA_CONTENT. The game's own assets are covered by its tests, and loading them
// takes long.
template <class T>
void CheckAssetsOfUser(std::string_view folder, Problems& problems) {
    const std::set<std::string> userKeys = KeysOfUserFiles(folder);
    for (const std::string& key : Assets().Keys<T>(folder)) {
        if (!userKeys.contains(key)) continue;
        try {
            Assets().Load<T>(key);
        } catch (const std::exception& error) {
            problems.push_back(error.what());
        }
    }
}

using ExtensionsByFolder = std::map<std::string, std::set<std::string>>;  // such as "tables": {".tsv"}

// Returns the extensions of the files in each folder of the game's own content.
ExtensionsByFolder FindKnownExtensions() {
    ExtensionsByFolder extensions;
    for (const std::string& file : ListFilesBelow(FolderNearProgram("content")))
        extensions[std::string(FolderOf(file))].emplace(ExtensionOf(file));
    return extensions;
}

// Explains why the game doesn't read a file in this folder. `knownExtensions` contains the extensions that
// files in the folder can have. It is empty if the game has no such folder.
std::string DescribeMistake(const std::string& folder, const std::set<std::string>& knownExtensions) {
    if (knownExtensions.empty()) return Format("the game's content has no folder '{0}'", folder);
    const std::vector<std::string> extensions(knownExtensions.begin(), knownExtensions.end());
    return Format("what stands in {0} ends in {1}", folder, Join(extensions, " or "));
}

}  // namespace

Problems ProblemsOfContent(bool isForOthers) {
    Problems problems = DataManager::Problems();
    std::ranges::move(CheckContent(), std::back_inserter(problems));
    CheckAssetsOfUser<Template>("tutorials", problems);
    CheckAssetsOfUser<AudioClip>("sounds", problems);
    CheckAssetsOfUser<AudioClip>("music", problems);
    return problems.empty() ? CheckModels(isForOthers) : problems;  // CheckModels needs valid templates
}

// Checks the files that the user has added with ORVANTA_CONTENT. The folders and extensions of the game's own
// content show which files the game reads.
Problems FindUnusedFiles() {
    ExtensionsByFolder extensionsByFolder = FindKnownExtensions();
    Problems problems;
    for (const std::string& contentFolder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(contentFolder)) {
            const bool isInFolder = file.find('/') != file.npos;  // unlike a README, for example
            const bool isHiddenOrBackup = NameOf(file).starts_with('.') || file.ends_with('~');
            if (!isInFolder || isHiddenOrBackup) continue;
            const std::string folder(FolderOf(file));
            const std::set<std::string>& knownExtensions = extensionsByFolder[folder];
            const bool hasKnownExtension = knownExtensions.contains(std::string(ExtensionOf(file)));
            // The game also reads all kinds of files that it can download from a server, such as fonts, even
            // if its own content has no file of this kind.
            const bool isRead = hasKnownExtension || IsDownloadAllowed(file);
            if (!isRead)
                problems.push_back(Format("{0}/{1}: nothing reads it; {2}", contentFolder, file,
                    DescribeMistake(folder, knownExtensions)));
        }
    return problems;
}

}  // namespace Orvanta
