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

// Shows the picture that is on this device at once, and then the newest picture. For the player's own maps,
// another device may have saved a newer one. For other maps, a picture is only downloaded if this device has
// none.
Routine MapThumbnailUI::Load(std::string creatorId, std::string mapName) {
    std::string file;
    try {
        file = MapUtils::MapLocalPath(creatorId, mapName) + ".png";
        _image.SetUncached(file);
        const bool isOwnMap = creatorId == UserDataManager::Instance().UserData.UserId;
        if (isOwnMap) {
            const Task<> update = EditorFiles::UpdateLocalCopy(mapName);
            co_await update;
        }
        if (!FileExists(file)) {
            const auto download = MapDownloadManager::Instance().GetMap(creatorId, mapName, "png");
            co_await download;
        }
    } catch (const std::exception&) {
        // The error is ignored: the picture on this device stays, or the empty card if there is none.
    }
    _image.SetUncached(file);
}

}  // namespace Orvanta
