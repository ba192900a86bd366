#include "show/Picture.h"

#include <map>

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "core/Log.h"
#include "show/CheckPicture.h"

namespace Orvanta {

namespace {

struct PictureFile {
    static constexpr AssetSource Source{.Extension = ".svg", .OtherExtensions = {".png", ".jpg"}};
    static PictureFile FromFile(const AssetFile& file) {
        CheckPicture(file.Content);
        return {file.Path};
    }

    std::string Path;
};

// The paths of the pictures for which FindPicturePath was called. They are valid until the list of content
// folders changes.
struct PathCache {
    std::vector<std::string> Folders;
    std::map<std::string, std::string, std::less<>> Paths;
};
PerGameInstance<PathCache> cache;

}  // namespace

std::string FindPicturePath(std::string_view name) {
    if (name.empty()) return {};
    std::vector<std::string> folders = AddedContentFolders();
    const bool haveFoldersChanged = folders != cache->Folders;
    if (haveFoldersChanged) {
        cache->Folders = std::move(folders);
        cache->Paths.clear();
    }
    const auto known = cache->Paths.find(name);
    if (known != cache->Paths.end()) return known->second;
    std::string& path = cache->Paths[std::string(name)];  // stays empty if the picture can't be loaded
    try {
        path = Assets().Load<PictureFile>("pictures/" + std::string(name))->Path;
    } catch (...) {
        LogCurrentException("Can't load a picture");
    }
    return path;
}

}  // namespace Orvanta
