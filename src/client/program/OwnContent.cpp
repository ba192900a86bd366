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

std::string_view FolderOf(std::string_view file) {
    return file.substr(0, std::min(file.find('/'), file.size()));
}
std::string_view ExtensionOf(std::string_view file) {
    const size_t name = file.rfind('/') + 1;
    return file.substr(std::min(file.find('.', name), file.size()));
}

// Loads the assets of one kind from the added content folders, and collects their errors. Skips the assets of
// the game itself, because its tests cover them and loading them takes long.
template <class T>
void LoadAdded(std::string_view kind, Problems& problems) {
    std::set<std::string> keys;
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder))
            if (FolderOf(file) == kind) keys.insert(file.substr(0, file.size() - ExtensionOf(file).size()));
    for (const std::string& key : Assets().Keys<T>(kind))
        if (keys.contains(key)) try {
                Assets().Load<T>(key);
            } catch (const std::exception& error) {
                problems.push_back(error.what());
            }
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
    std::map<std::string_view, std::set<std::string_view>> extensions;
    const std::vector<std::string> gameFiles = ListFilesBelow(FolderNearProgram("content"));
    for (const std::string& file : gameFiles) extensions[FolderOf(file)].insert(ExtensionOf(file));
    Problems problems;
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder)) {
            const std::string_view kind = FolderOf(file), extension = ExtensionOf(file);
            const bool isIgnored = kind == file || file[file.rfind('/') + 1] == '.' || file.ends_with('~');
            if (isIgnored || CanBeFetched(file) || extensions[kind].contains(extension)) continue;
            const std::vector<std::string> known(extensions[kind].begin(), extensions[kind].end());
            problems.push_back(Format("{0}/{1}: nothing reads it; {2}", folder, file,
                known.empty() ? Format("the game's content has no folder '{0}'", kind)
                              : Format("what stands in {0} ends in {1}", kind, Join(known, " or "))));
        }
    return problems;
}

}  // namespace Orvanta
