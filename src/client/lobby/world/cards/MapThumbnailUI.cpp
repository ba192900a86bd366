#include "lobby/world/cards/MapThumbnailUI.h"

#include "account/UserDataManager.h"
#include "core/Files.h"
#include "level/storage/MapDownloadManager.h"
#include "level/storage/MapUtils.h"
#include "lobby/world/cards/MapSlotData.h"
#include "online/EditorFiles.h"

namespace Orvanta {

REGISTER_COMPONENT(MapThumbnailUI)

void MapThumbnailUI::Show(const commons::MapEntry& map) {
    _loading.Stop();
    if (MapSlotData{map}.IsUnsaved()) return _image.Set("");
    _loading = Load(map.creatorid(), map.mapname());
}

// Returns the path for the map's picture on this device. Empty if there can't be such a file, for example
// because the map's name isn't a valid file name.
static std::string PicturePath(const std::string& creatorId, const std::string& mapName) try {
    return MapUtils::MapLocalPath(creatorId, mapName) + ".png";
} catch (const std::exception&) {
    return {};
}

// Shows the map's picture. If this device has a copy, shows the copy at once; otherwise, downloads the
// picture first. For the player's own maps, also looks for a newer picture, which another device may have
// saved.
Routine MapThumbnailUI::Load(std::string creatorId, std::string mapName) {
    const std::string path = PicturePath(creatorId, mapName);
    _image.ShowLatestVersionOf(path);  // shows an empty card if there is no such file
    if (path.empty()) co_return;       // there can't be a picture for this map
    try {
        const bool isOwnMap = creatorId == UserDataManager::Instance().UserData.UserId;
        if (isOwnMap) {
            const Task<> update = EditorFiles::UpdateLocalCopy(mapName);
            co_await update;
        }
        if (!FileExists(path)) {
            const auto download = MapDownloadManager::Instance().GetMap(creatorId, mapName, "png");
            co_await download;
        }
    } catch (const std::exception&) {
        // The error is ignored: the picture on this device stays, or the empty card if there is none.
    }
    _image.ShowLatestVersionOf(path);  // shows the downloaded picture
}

}  // namespace Orvanta
