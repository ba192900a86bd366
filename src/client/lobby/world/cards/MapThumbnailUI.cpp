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

// Updates the picture of the player's own maps first, since another device may have saved a newer one.
Routine MapThumbnailUI::Load(std::string creatorId, std::string mapName) {
    std::string file;
    try {
        file = MapUtils::MapLocalPath(creatorId, mapName) + ".png";
        _image.SetUncached(file);
        const bool isOwn = creatorId == UserDataManager::Instance().UserData.UserId;
        const Task<> renewed = isOwn ? EditorFiles::UpdateLocalCopy(mapName) : Task<>();
        co_await renewed;
        if (!FileExists(file)) {
            const auto fetched = MapDownloadManager::Instance().GetMap(creatorId, mapName, "png");
            co_await fetched;
        }
    } catch (const std::exception&) {
        // Then the picture that is on this device is shown, or the empty card.
    }
    _image.SetUncached(file);
}

}  // namespace Orvanta
