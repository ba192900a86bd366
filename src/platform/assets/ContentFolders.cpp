/*
 * Builds the ordered list of content folders from either the fetched folder or the environment
 * variable, then appends the game's own folder.
 */
#include "assets/ContentFolders.h"

#include <cstdlib>

#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"

namespace Orvanta {

static PerGameInstance<std::string> fetchedFolder;

std::vector<std::string> AddedContentFolders() {
    if (!fetchedFolder->empty()) return {*fetchedFolder};
    // An unset variable counts as an empty text. Empty pieces are dropped, so "a::b" gives just a
    // and b.
    const char* folders = std::getenv("ORVANTA_CONTENT");
    return Split(folders ? folders : "", ":", EmptyPieces::Drop);
}

std::vector<std::string> ContentFolders() {
    std::vector<std::string> folders = AddedContentFolders();
    folders.push_back(FolderNearProgram("content"));
    return folders;
}

void UseFetchedContent(std::string folder) {
    *fetchedFolder = std::move(folder);
}

std::set<std::string> ContentKeys() {
    std::set<std::string> keys;
    // Cuts at the first dot, so "pictures/bell.svg" and "pictures/bell.png" share one key in the
    // set.
    for (const std::string& folder : ContentFolders())
        for (const std::string& file : ListFilesBelow(folder)) keys.insert(file.substr(0, file.find('.')));
    return keys;
}

}  // namespace Orvanta
