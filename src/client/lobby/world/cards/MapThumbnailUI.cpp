#include "lobby/world/cards/MapThumbnailUI.h"

#include "core/Files.h"
#include "level/storage/MapDownloadManager.h"
#include "level/storage/MapUtils.h"
#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

REGISTER_COMPONENT(MapThumbnailUI)

void MapThumbnailUI::Show(const commons::MapEntry& map) {
    _loading.Stop();
    if (MapSlotData{map}.IsUnsaved()) return _image.Set("");
    _loading = Load(map.creatorid(), map.mapname());
}

Routine MapThumbnailUI::Load(std::string creatorId, std::string mapName) {
    try {
        const std::string file = MapUtils::MapLocalPath(creatorId, mapName) + ".png";
        if (!FileExists(file)) {
            _image.Set("");
            const auto fetched = MapDownloadManager::Instance().GetMap(creatorId, mapName, "png");
            co_await fetched;
        }
        _image.Set(file);
    } catch (const std::exception&) {
        _image.Set("");  // it has none, or it can't be fetched: what lies behind it will do
    }
}

}  // namespace Orvanta
