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

// The paths that were found. They are valid until the list of content folders changes.
struct KnownPictures {
    std::vector<std::string> Folders;
    std::map<std::string, std::string, std::less<>> Paths;
};
const PerGame<KnownPictures> pictures;

}  // namespace

std::string FindPicture(std::string_view name) {
    if (name.empty()) return {};
    if (std::vector<std::string> folders = AddedContentFolders(); folders != pictures->Folders)
        *pictures = {std::move(folders), {}};
    const auto known = pictures->Paths.find(name);
    if (known != pictures->Paths.end()) return known->second;
    std::string& path = pictures->Paths[std::string(name)];
    try {
        path = Assets().Load<PictureFile>("pictures/" + std::string(name))->Path;
    } catch (...) {
        LogCurrentException("A picture is missing");
    }
    return path;
}

}  // namespace Orvanta
