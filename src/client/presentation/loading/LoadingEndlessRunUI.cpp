/*
 * Shows the current room's map, creator and remaining lives whenever the screen is enabled. The
 * texts are set at once, while a coroutine fills in the thumbnail later.
 */
#include "presentation/loading/LoadingEndlessRunUI.h"

#include "core/Log.h"
#include "core/Text.h"
#include "data/maps/MapTitle.h"
#include "interfaces/Account.h"
#include "level/storage/MapDownloadManager.h"
#include "match/GameManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingEndlessRunUI)

void LoadingEndlessRunUI::OnEnabled() {
    const NetworkRoomInfo room = GameManager::Room();
    _txtMapName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    _txtCreatorTag.SetPlainText(std::string(room.MapCreatorTag));
    _txtRemainsLives.Set(Format("{0}", Account->Lives(room.MatchType)));
    _imgLife.Set(AtlasManager::GetSprite("icon/life"));
    _imgMapThumbnail.Set({});  // removes the picture of the last map until the new one has loaded
    UpdateThumbnail(room.MapCreatorId, room.MapName);
}

// Takes the strings by value, because the coroutine can outlive the caller's `room` while it waits
// for the download. OnEnabled doesn't await it, so failures are caught and logged here.
Routine LoadingEndlessRunUI::UpdateThumbnail(std::string creatorId, std::string mapName) {
    try {
        const auto download = MapDownloadManager::Instance().GetMap(creatorId, mapName, "png");
        const std::optional<std::string> picture = co_await download;
        // Without a picture, the thumbnail stays empty.
        if (picture) _imgMapThumbnail.SetBytes(*picture);
    } catch (const std::exception&) {
        LogCurrentException("Can't load the map's thumbnail");
    }
}

}  // namespace Orvanta
