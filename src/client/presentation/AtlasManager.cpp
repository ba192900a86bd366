/*
 * Resolves picture names to file paths and remembers each result, so that a name is loaded at most
 * once per map of sprites.
 */
#include "presentation/AtlasManager.h"

#include <map>

#include "assets/Assets.h"
#include "core/Log.h"

namespace Orvanta {

namespace {

struct Sprite {
    static constexpr AssetSource Source{.Extension = ".svg", .OtherExtensions = {".png", ".jpg"}};
    static Sprite FromFile(const AssetFile& file) { return {file.Path}; }

    std::string Path;
};

const PerPeer<std::map<std::string, std::string, std::less<>>> sprites;

}  // namespace

std::string AtlasManager::GetSprite(std::string_view name) {
    if (name.empty()) return {};
    const auto known = sprites->find(name);
    if (known != sprites->end()) return known->second;
    // The entry exists before the load starts. If loading throws, it stays empty, and later calls
    // find it without trying or logging again.
    std::string& path = (*sprites)[std::string(name)];
    try {
        path = Assets().Load<Sprite>("pictures/" + std::string(name))->Path;
    } catch (...) {
        LogCurrentException("A picture is missing");
    }
    return path;
}

}  // namespace Orvanta
