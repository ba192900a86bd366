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

// These functions split a path such as "maps/harbour.lm.txt" below a content folder.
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

// Loads the assets of one kind from the added content folders, and collects their errors. Skips the assets of
// the game itself, because its tests cover them and loading them takes long.
template <class T>
void LoadAdded(std::string_view kind, Problems& problems) {
    std::set<std::string> keys;  // the key of an asset is the path of its file without the extension
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder))
            if (FolderOf(file) == kind) {
                const size_t keyLength = file.size() - ExtensionOf(file).size();
                keys.insert(file.substr(0, keyLength));
            }
    for (const std::string& key : Assets().Keys<T>(kind)) {
        if (!keys.contains(key)) continue;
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
    LoadAdded<Template>("tutorials", problems);
    LoadAdded<AudioClip>("sounds", problems);
    LoadAdded<AudioClip>("music", problems);
    return problems.empty() ? CheckModels(isForOthers) : problems;  // CheckModels needs valid templates
}

Problems FindUnusedFiles() {
    ExtensionsByFolder extensionsByFolder = FindKnownExtensions();
    Problems problems;
    for (const std::string& contentFolder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(contentFolder)) {
            const std::string folder(FolderOf(file));
            const bool isInNoFolder = folder == file;  // such as a README
            const bool isHiddenOrBackup = NameOf(file).starts_with('.') || file.ends_with('~');
            if (isInNoFolder || isHiddenOrBackup) continue;
            const std::set<std::string>& knownExtensions = extensionsByFolder[folder];
            const bool isRead =
                CanBeFetched(file) || knownExtensions.contains(std::string(ExtensionOf(file)));
            if (!isRead)
                problems.push_back(Format("{0}/{1}: nothing reads it; {2}", contentFolder, file,
                    DescribeMistake(folder, knownExtensions)));
        }
    return problems;
}

}  // namespace Orvanta
