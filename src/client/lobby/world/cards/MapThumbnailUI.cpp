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

// Shows the picture that is stored on this device at once. If there is none, downloads it and then shows it.
// A picture of the player's own map is also updated, because another device may have saved a newer one.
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
