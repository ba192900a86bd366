#include "show/Picture.h"

#include <map>

#include "assets/Assets.h"
#include "core/Log.h"

namespace Orvanta {

namespace {

struct PictureFile {
    static constexpr AssetSource Source{.Extension = ".svg", .OtherExtensions = {".png", ".jpg"}};
    static PictureFile FromFile(const AssetFile& file) { return {file.Path}; }

    std::string Path;
};

const PerPeer<std::map<std::string, std::string, std::less<>>> pictures;

}  // namespace

std::string FindPicture(std::string_view name) {
    if (name.empty()) return {};
    const auto known = pictures->find(name);
    if (known != pictures->end()) return known->second;
    std::string& path = (*pictures)[std::string(name)];
    try {
        path = Assets().Load<PictureFile>("pictures/" + std::string(name))->Path;
    } catch (...) {
        LogCurrentException("A picture is missing");
    }
    return path;
}

}  // namespace Orvanta
