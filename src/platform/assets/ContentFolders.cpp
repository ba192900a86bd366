#include "assets/ContentFolders.h"

#include <cstdlib>

#include "core/Files.h"
#include "core/Text.h"

namespace Orvanta {

std::vector<std::string> ContentFolders() {
    const char* others = std::getenv("ORVANTA_CONTENT");
    std::vector<std::string> folders = Split(others ? others : "", ":", EmptyPieces::Drop);
    folders.push_back(FolderNearProgram("content"));
    return folders;
}

std::set<std::string> ContentKeys() {
    std::set<std::string> keys;
    for (const std::string& folder : ContentFolders())
        for (const std::string& file : ListFilesBelow(folder)) keys.insert(file.substr(0, file.find('.')));
    return keys;
}

}  // namespace Orvanta
